/*
 * Lays out an icon, a label and a note on a button's face and colours them to suit its state. The
 * setters pass values to the three child nodes and hide the icon or note when its value is empty;
 * Arrange then reserves room only for what is active. OnStateChange takes the colours from
 * CurrentPaper. RoundButton reuses all this with measures based on its height.
 */
namespace MorvellanUI;

/// <summary>
/// A button with a label, an optional icon before the label and an optional note below it.
/// </summary>
public class PaperButton : StiffButton
{
    readonly Picture icon = new() { Active = false };
    readonly Label label = new()
    {
        Face = Fonts.Title,
        TextSize = 40,
        MinSize = 28,
        Align = Vec2.Half,
    };
    readonly Label note = new()
    {
        Face = Fonts.Label,
        MinSize = 28,
        MaxLines = 1,
        Align = Vec2.Half,
        Active = false,
    };

    public PaperButton()
    {
        Face.Add(icon);
        Face.Add(label);
        Face.Add(note);
    }

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }
    public string Term
    {
        get => label.Term;
        set => label.Term = value;
    }
    public float TextSize
    {
        get => label.TextSize;
        set => label.TextSize = value;
    }

    /// <summary>
    /// The path of the picture before the label. "Icon/..." pictures are tinted like the text.
    /// </summary>
    public string Icon
    {
        get => icon.Path;
        set
        {
            icon.Path = value;
            icon.Active = value != "";
            TintIcon();
        }
    }

    /// <summary>A smaller line of text below the label.</summary>
    public string Note
    {
        get => note.Text;
        set
        {
            note.Text = value;
            note.Active = value != "";
        }
    }

    /// <summary>
    /// Shares the note's Active flag with Note, so whichever of the two is set last decides whether
    /// the line shows.
    /// </summary>
    public string NoteTerm
    {
        get => note.Term;
        set => (note.Term, note.Active) = (value, value != "");
    }

    protected virtual float IconSize => TextSize * 1.15f;

    protected override void OnStateChange()
    {
        base.OnStateChange();
        var colour = CurrentPaper.Text;
        label.Colour = colour;
        note.Colour = colour.Fade(.82f);
        TintIcon();
    }

    /// <summary>
    /// Depends on both the path and the button's state, so it runs when either changes. A tinted
    /// icon stays lit because its colour already follows the state's paper; other pictures keep
    /// their own colours and are lit only while the button is interactable.
    /// </summary>
    void TintIcon()
    {
        bool isTinted = Icon.StartsWith("Icon/");
        icon.Colour = isTinted ? CurrentPaper.Text : SKColors.White;
        icon.Lit = Interactable || isTinted;
    }

    protected override void Arrange()
    {
        base.Arrange();
        // Centres icon, gap and label as one group. With a face 300 wide, a 46 icon and a label
        // preferring 120, room is 300 - 32 - 46 - 10 = 212, width is 120 and left is 62, so the
        // icon's centre is at 85 and the label's at 178.
        float size = TextSize,
            side = icon.Active ? IconSize : 0,
            gap = icon.Active && Text != "" ? 10 : 0,
            room = MathF.Max(0, Face.Width - MathF.Min(32, Face.Width / 4) - side - gap),
            width = MathF.Min(room, label.Preferred.X),
            left = (Face.Width - side - gap - width) / 2,
            middle = Face.Height / 2 - (note.Active ? size * .32f : 0);
        icon.Size = (side, side);
        icon.At = (left + side / 2, middle);
        label.Size = (width, note.Active ? size * 1.2f : Face.Height - 12);
        label.At = (left + side + gap + width / 2, middle);
        note.TextSize = MathF.Max(Fonts.MinSize, size * .62f);
        note.Size = (Face.Width - 32, note.TextSize * 1.3f);
        note.At = (Face.Width / 2, middle + size * .95f);
    }
}

/// <summary>A round button with only an icon, for the corners of a screen.</summary>
public class RoundButton : PaperButton
{
    public RoundButton()
    {
        Size = (64, 64);
        Paper = ButtonPaper.Night;
    }

    protected override float Depth => 0;

    protected override float Overhang => Height * .06f;

    protected override float Round => Height / 2;

    protected override float IconSize => Height * .58f;
}
