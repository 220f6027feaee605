using SkiaSharp;

namespace MorvellanEngine;

/// <summary>How a text is set in its box.</summary>
public sealed record TextStyle
{
    public Face Face { get; init; } = Theme.Current.DefaultFace;
    public float Size { get; init; } = 31;
    public SKColor Colour { get; init; } = Theme.Current.DefaultTextColour;

    /// <summary>width of the line around the letters, outside of them</summary>
    public float Outline { get; init; }
    public SKColor OutlineColour { get; init; } = Theme.Current.DefaultOutlineColour;

    /// <summary>where the text lies in its box, from (0, 0) at the upper left to (1, 1)</summary>
    public Vec2 Align { get; init; }

    /// <summary>whether lines end at the width of the box</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>
    /// What is longer ends in "…", a single line at the width of the box. 0 for no limit.
    /// </summary>
    public int MaxLines { get; init; }

    /// <summary>down to this size a text shrinks until it fits its box; 0 keeps its size</summary>
    public float MinSize { get; init; }

    /// <summary>
    /// distance of the lines as a multiple of the text size; 0 for that of the face
    /// </summary>
    public float LineHeight { get; init; }
}
