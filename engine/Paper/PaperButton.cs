using SkiaSharp;

namespace MorvellanEngine.Paper;

/// A stiff card on a foot, onto which it sinks when pressed.
public class PaperButton : Button
{
    const float Sinking = .08f;

    readonly ButtonGlow glow = new();
    readonly ButtonFoot foot = new();
    readonly ButtonFace face;
    readonly Picture icon = new() { Active = false };
    readonly Label label = new()
    {
        Face = Fonts.Title,
        TextSize = 40,
        MinSize = 24,
        Align = Vec2.Half,
    };
    readonly Label note = new()
    {
        Face = Fonts.Label,
        MinSize = 20,
        Align = Vec2.Half,
        MaxLines = 1,
        Active = false,
    };
    float sunk;

    public PaperButton() => face = new() { Children = [icon, label, note] };

    public ButtonPaper Paper
    {
        get;
        set
        {
            field = value;
            OnStateChange();
        }
    } = ButtonPaper.Page;

    public string Text { get => label.Text; set => label.Text = value; }
    public string Term { get => label.Term; set => label.Term = value; }
    public float TextSize { get => label.TextSize; set => label.TextSize = value; }

    /// the picture before the label; icons take the colour of the text
    public string Icon
    {
        get => icon.Path;
        set
        {
            icon.Path = value;
            icon.Active = value != "";
        }
    }

    /// a smaller line below the label
    public string Note
    {
        get => note.Text;
        set
        {
            note.Text = value;
            note.Active = value != "";
        }
    }

    protected override Node[] Nodes => [glow, foot, face];

    /// how far the foot shows below the face
    protected virtual float Depth => Interactable ? MathF.Max(6, Height * .085f) : 0;

    /// how far the foot stands out below the button's own size
    protected virtual float Overhang => 0;

    protected virtual float Round => MathF.Min(26, Height * .32f);

    protected override void OnStateChange()
    {
        var paper = Interactable ? Paper : ButtonPaper.Off;
        foot.Paper = face.Paper = paper;
        glow.Active = paper == ButtonPaper.Lamp;
        label.Colour = paper.Text;
        note.Colour = paper.Text.Fade(.82f);
        icon.Colour = Icon.StartsWith("Icon/") ? paper.Text : SKColors.White;
        Unsettle();
    }

    protected override void OnStart() => OnStateChange();

    protected override void OnUpdate()
    {
        sunk = Math.Clamp(sunk + Clock.RealDelta / Sinking * (IsPressed ? 1 : -1), 0, 1);
        face.At = (0, sunk * (Depth + Overhang) - Depth / 2);
        glow.Alpha = Breath.Now;
    }

    protected override void Arrange()
    {
        glow.Fill();
        foot.Fill(top: 4, bottom: -Overhang);
        face.Fill(bottom: Depth);
        glow.Round = foot.Round = face.Round = Round;
        PrintFace();
    }

    /// icon and label side by side in the middle, the note below them
    void PrintFace()
    {
        float size = TextSize,
            side = icon.Active ? size * 1.15f : 0,
            gap = icon.Active && Text != "" ? 10 : 0,
            room = MathF.Max(0, face.Width - 32 - side - gap),
            width = MathF.Min(room, label.Preferred.X),
            left = (face.Width - side - gap - width) / 2,
            middle = face.Height / 2 - (note.Active ? size * .32f : 0);
        icon.Size = (side, side);
        icon.At = (left + side / 2, middle);
        label.Size = (width, note.Active ? size * 1.2f : face.Height - 12);
        label.At = (left + side + gap + width / 2, middle);
        note.TextSize = size * .62f;
        note.Size = (face.Width - 32, note.TextSize * 1.3f);
        note.At = (face.Width / 2, middle + size * .95f);
    }
}

/// A round one with an icon alone, for what stands in a corner of the screen.
public sealed class RoundButton : PaperButton
{
    public RoundButton()
    {
        Size = (64, 64);
        Paper = ButtonPaper.Night;
    }

    protected override float Depth => 0;

    protected override float Overhang => Height * .06f;

    protected override float Round => Height / 2;

    protected override void OnResize()
    {
        base.OnResize();
        TextSize = Height / 2;
    }
}
