namespace MorvellanUI;

/// <summary>
/// Labels of one line, which shrink to fit their width. The alignment also tells which point of the
/// line stands at the given place: 0 is its left end and 1 its right.
/// </summary>
public static class Labels
{
    /// <summary>How much a name's letters can be narrowed, the widest first.</summary>
    static readonly float[] squeezes = [1, .94f, .88f, .82f, .77f, .62f];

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

    /// <summary>
    /// Narrows a name's letters until it fits this room without breaking a word.
    /// </summary>
    public static void FitLetters(this Label name, Vec2 room)
    {
        var style = name.Style with { Face = Fonts.Title };
        float squeeze = squeezes.FirstOrDefault(Fits, squeezes[^1]);
        (name.Style, name.Size, name.Scale) = (style, SizeAt(squeeze), (squeeze, 1));

        Vec2 SizeAt(float squeeze) => (room.X / squeeze, room.Y);

        bool Fits(float squeeze) =>
            !new Typeset(name.Text, style, SizeAt(squeeze)).IsCutOff
            && name.Text.Split(' ').All(word => new Typeset(word, style).Size.X * squeeze < room.X);
    }

    public static Label Saying(this Label label, string term)
    {
        label.Term = term;
        return label;
    }
}
