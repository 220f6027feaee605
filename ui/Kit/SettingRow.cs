namespace MorvellanUI;

/// <summary>
/// A row of a page with a setting's name on the left and its control on the right.
/// </summary>
public sealed class SettingRow : Node
{
    public SettingRow(string term, Node control, float width, string picture = "")
    {
        Size = (width, 88);
        control.Anchor = control.Pivot = (1, .5f);
        Label.Term = term;
        Label.Fill(left: picture == "" ? 0 : 84, right: control.Width + 12);
        if (picture != "")
            Add(
                new Picture(picture)
                {
                    At = (34, 44),
                    Size = (64, 64),
                    IsOnPage = true,
                }
            );
        Add(Label);
        Add(control);
    }

    public Label Label { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 32,
            MinSize = 28,
            Colour = Text,
            Align = (0, .5f),
        };
}

/// <summary>The underlined name of a group of rows on a page.</summary>
public sealed class SectionHeading : Label
{
    public SectionHeading(string term, float width) =>
        (Term, Size, Face, TextSize, Colour, Align) = (
            term,
            (width, 56),
            Fonts.Title,
            36,
            TextQuiet,
            (0, .5f)
        );

    protected override void Draw(Canvas canvas)
    {
        base.Draw(canvas);
        using var line = Paints.Fill(PageEdge.Fade(.6f * canvas.Alpha));
        canvas.Live.DrawRect(0, Height - 3, Width, 3, line);
    }
}
