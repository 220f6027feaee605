namespace MorvellanUI;

/// <summary>
/// Labels of one line, which shrink to fit their width. The alignment also tells which point of the
/// line stands at the given place: 0 is its left end and 1 its right.
/// </summary>
public static class Labels
{
    /// <summary>The letters that a name can have, the widest first.</summary>
    static readonly (Face, float Squeeze)[] letters =
    [
        (Fonts.Title, 1),
        (Fonts.Label, 1),
        (Fonts.Label, .9f),
        (Fonts.Label, .84f),
        (Fonts.Label, .76f),
    ];

    public static Label Words(
        Vec2 at,
        float width,
        float size,
        SKColor colour,
        float align = .5f
    ) =>
        new()
        {
            At = at,
            Pivot = (align, .5f),
            Size = (width, size * 1.5f),
            Align = (align, .5f),
            Face = Fonts.Label,
            TextSize = size,
            MinSize = Fonts.MinSize,
            MaxLines = 1,
            Colour = colour,
        };

    public static Label Title(Vec2 at, float width, float size, SKColor colour, float align = .5f)
    {
        var title = Words(at, width, size, colour, align);
        title.Face = Fonts.Title;
        return title;
    }

    /// <summary>A count over the corner of a picture.</summary>
    public static Label Amount(Vec2 right) =>
        Title(right, 150, 34, SKColors.White, 1).Outlined(Ink);

    public static Label Outlined(this Label label, SKColor dark)
    {
        (label.Outline, label.OutlineColour) = (3.5f, Mix(dark, Ink, .4f));
        return label;
    }

    /// <summary>Gives a name the widest letters that fit this room.</summary>
    public static void FitLetters(this Label name, float room)
    {
        foreach (var (face, squeeze) in letters)
        {
            var style = name.Style with { Face = face };
            Vec2 size = (room / squeeze, name.Height);
            if ((face, squeeze) != letters[^1] && new Typeset(name.Text, style, size).IsCutOff)
                continue;
            (name.Style, name.Size, name.Scale) = (style, size, (squeeze, 1));
            return;
        }
    }

    public static Label Saying(this Label label, string term)
    {
        label.Term = term;
        return label;
    }
}
