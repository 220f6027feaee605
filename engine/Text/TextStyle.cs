using SkiaSharp;

namespace MorvellanEngine;

/// <summary>How a text is laid out and drawn in its box.</summary>
public sealed record TextStyle
{
    public Face Face { get; init; } = Theme.Current.DefaultFace;
    public float Size { get; init; } = 31;
    public SKColor Colour { get; init; } = Theme.Current.DefaultTextColour;

    /// <summary>The width of the outline outside the letters.</summary>
    public float Outline { get; init; }
    public SKColor OutlineColour { get; init; } = Theme.Current.DefaultOutlineColour;

    /// <summary>The text's alignment in its box, from (0, 0) at the upper left to (1, 1).</summary>
    public Vec2 Align { get; init; }

    /// <summary>Whether lines wrap at the width of the box.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>
    /// The number of lines after which the text is truncated with "…", or 0 for no limit. A single
    /// line is truncated at the width of the box.
    /// </summary>
    public int MaxLines { get; init; }

    /// <summary>
    /// The size down to which the text may shrink to fit its box, or 0 for no shrinking.
    /// </summary>
    public float MinSize { get; init; }

    /// <summary>
    /// The line spacing as a multiple of the text size, or 0 for the face's default.
    /// </summary>
    public float LineHeight { get; init; }
}
