using SkiaSharp;

namespace MorvellanEngine.Paper;

/// A stiff card on a foot, onto which it sinks when pressed.
public class PaperButton : Button
{
    const float Sinking = .08f,
        Breath = 1.8f;

    readonly ButtonGlow glow = new();
    readonly ButtonFoot foot = new();
    readonly ButtonFace face = new();
    float sunk;

    public ButtonPaper Paper
    {
        get;
        set
        {
            field = value;
            OnStateChange();
        }
    } = ButtonPaper.Page;

    protected override Node[] Nodes => [glow, foot, face];

    /// how far the foot shows below the face
    protected virtual float Depth => Interactable ? MathF.Max(6, Height * .085f) : 0;

    protected virtual float Round => MathF.Min(26, Height * .32f);

    protected override void OnStateChange()
    {
        foot.Paper = face.Paper = Interactable ? Paper : ButtonPaper.Off;
        glow.Active = Interactable && Paper == ButtonPaper.Lamp;
        Unsettle();
    }

    protected override void OnStart() => OnStateChange();

    protected override void OnUpdate()
    {
        sunk = Math.Clamp(sunk + Clock.RealDelta / Sinking * (IsPressed ? 1 : -1), 0, 1);
        face.At = (0, sunk * Depth - Depth / 2);
        glow.Alpha = .85f + .15f * MathF.Sin((float)(Clock.RealNow % Breath / Breath) * MathF.Tau);
    }

    protected override void Arrange()
    {
        glow.Fill();
        foot.Fill(top: 4);
        face.Fill(bottom: Depth);
        glow.Round = foot.Round = face.Round = Round;
    }
}
