using MorvellanEngine.Paper;
using SkiaSharp;
using Topten.RichTextKit;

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

    /// what is longer ends in "…"; 0 for no limit
    public int MaxLines { get; init; }

    /// down to this size a text shrinks until it fits its box; 0 keeps its size
    public float MinSize { get; init; }

    /// distance of the lines as a multiple of the text size; 0 for that of the face
    public float LineHeight { get; init; }
}

/// the look of a part of a text: letters, or one picture in their place
sealed class Pen : Style
{
    /// Pictures are set as a letter of no size that keeps their width free.
    const float Nothing = .01f;

    public Pen(SKTypeface typeface, float size, SKColor colour, string? sprite = null)
    {
        (Typeface, Size, Sprite, TextColor) = (typeface, size, sprite, colour);
        FontSize = sprite == null ? size : Nothing;
        LetterSpacing = sprite == null ? 0 : size * 1.1f;
    }

    public SKTypeface Typeface { get; }
    public float Size { get; }
    public string? Sprite { get; }
}

/// gives the text library the typeface that a pen already knows
sealed class PenFonts : FontMapper
{
    public static readonly PenFonts Instance = new();

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        ((Pen)style).Typeface;
}
