namespace MorvellanUI;

/// <summary>A choice on a page: a picture, a description and, if disabled, the reason.</summary>
public class ChoiceButton : StiffButton
{
    public static readonly SKColor WarningColour = Rgb(0xa8382a);

    static readonly ButtonPaper plain =
            new(Rgb(0xfffaf0), Rgb(0xf6e3bf), Rgb(0xa57c4c), Colours.Text),
        chosen = new(Rgb(0xfff3c8), Rgb(0xffd587), LampEdge, Colours.Text) { Glows = true },
        disabled = new(Rgb(0xd9c8a8), Rgb(0xd9c8a8), Rgb(0xd9c8a8), Rgb(0x85775f));

    public ChoiceButton()
    {
        Size = (928, 112);
        Paper = plain;
        foreach (Node node in (Node[])[Picture, Text, Detail, Note, Help])
            Face.Add(node);
    }

    public Picture Picture { get; } = new() { IsOnPage = true, Size = (78, 78) };
    public Label Text { get; } =
        new()
        {
            TextSize = 32,
            MinSize = 28,
            LineHeight = 1.276f,
            Align = (0, .5f),
        };

    /// <summary>What comes of the choice.</summary>
    public Label Detail { get; } = new() { TextSize = 32, LineHeight = 1.276f };

    /// <summary>A warning, or the reason why the choice is disabled.</summary>
    public Label Note { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            Colour = WarningColour,
        };

    public bool IsChosen
    {
        get => Paper == chosen;
        set => Paper = value ? chosen : plain;
    }

    /// <summary>The small button that explains the terms in the description.</summary>
    public RoundButton Help { get; } =
        new()
        {
            Size = (54, 54),
            Text = "?",
            TextSize = 36,
            Anchor = (1, .5f),
            At = (-46, 0),
            Active = false,
        };

    protected override float Round => 20;

    protected override ButtonPaper OffPaper => disabled;

    protected override void OnStateChange()
    {
        base.OnStateChange();
        Picture.Lit = Interactable;
        Text.Colour = Detail.Colour = CurrentPaper.Text;
    }

    /// <summary>Makes the button as high as its texts need, and returns that height.</summary>
    public float FitHeight()
    {
        Size = (Size.X, MathF.Max(112, MeasureLines() + 44));
        return Size.Y;
    }

    protected override void Arrange()
    {
        base.Arrange();
        Picture.At = (57, Face.Height / 2);
        float y = (Face.Height - MeasureLines()) / 2;
        foreach (var line in Lines)
        {
            line.At = (116, y) + line.Size / 2;
            y += line.Height;
        }
    }

    Label[] Lines => [Text, Detail, Note];

    /// <summary>Sizes each text to its content, and returns their total height.</summary>
    float MeasureLines()
    {
        float width = Size.X - 128 - (Help.Active ? 76 : 18);
        foreach (var line in Lines)
        {
            line.Size = (width, line.Height);
            line.Size = (width, line.Text == "" ? 0 : line.Preferred.Y);
        }
        return Lines.Sum(line => line.Height);
    }
}
