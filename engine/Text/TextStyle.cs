using SkiaSharp;

namespace MorvellanEngine;

/// How a text is set in its box.
public sealed record TextStyle
{
    public Face Face { get; init; } = Fonts.Reading;
    public float Size { get; init; } = 31;
    public SKColor Colour { get; init; } = Colours.Cream;

    /// width of the line around the letters, outside of them
    public float Outline { get; init; }
    public SKColor OutlineColour { get; init; } = Colours.Ink;

    /// where the text lies in its box, from (0, 0) at the upper left to (1, 1)
    public Vec2 Align { get; init; }

    /// whether lines end at the width of the box
    public bool Wraps { get; init; } = true;

    /// What is longer ends in "…", a single line at the width of the box. 0 for no limit.
    public int MaxLines { get; init; }

    /// down to this size a text shrinks until it fits its box; 0 keeps its size
    public float MinSize { get; init; }

    /// distance of the lines as a multiple of the text size; 0 for that of the face
    public float LineHeight { get; init; }
}
