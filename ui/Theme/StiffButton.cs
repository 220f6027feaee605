namespace MorvellanUI;

/// <summary>
/// A button whose face sinks onto its foot when pressed. Add its content to Face.
/// </summary>
public abstract class StiffButton : Button
{
    const float PressSeconds = .08f;

    readonly ButtonGlow glow = new();

    [Allows(LayoutFault.Overlap, "The face covers all but its lower edge")]
    readonly ButtonFoot foot = new();

    readonly ButtonFace face = new();
    float pressProgress;

    public ButtonPaper Paper
    {
        get;
        set
        {
            field = value;
            OnStateChange();
        }
    } = ButtonPaper.Page;

    protected Node Face => face;

    protected override Node[] Nodes => [glow, foot, face];

    /// <summary>The colours while the button is disabled.</summary>
    protected virtual ButtonPaper OffPaper => ButtonPaper.Off;

    protected ButtonPaper CurrentPaper => Interactable ? Paper : OffPaper;

    /// <summary>How far the foot shows below the face.</summary>
    protected virtual float Depth => Interactable ? MathF.Max(6, Height * .085f) : 0;

    /// <summary>How far the foot extends below the button's bounds.</summary>
    protected virtual float Overhang => 0;

    protected virtual float Round => MathF.Min(26, Height * .32f);

    protected override void OnStateChange()
    {
        foot.Paper = face.Paper = CurrentPaper;
        foot.Active = Interactable;
        glow.Active = CurrentPaper.Glows;
        Unsettle();
    }

    protected override void OnStart() => OnStateChange();

    protected override void OnUpdate()
    {
        pressProgress = Math.Clamp(
            pressProgress + Clock.RealDelta / PressSeconds * (IsPressed ? 1 : -1),
            0,
            1
        );
        face.At = (0, pressProgress * (Depth + Overhang) - Depth / 2);
        glow.Alpha = Breath.Now;
    }

    protected override void Arrange()
    {
        glow.Fill();
        foot.Fill(top: 4, bottom: -Overhang);
        face.Fill(bottom: Depth);
        glow.Round = foot.Round = face.Round = Round;
    }
}
