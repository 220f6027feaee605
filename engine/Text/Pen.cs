using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// <summary>the look of a part of a text: letters, or one picture in their place</summary>
sealed class Pen : Style
{
    /// <summary>Pictures are set as a letter of no size that keeps their width free.</summary>
    const float Nothing = .01f;

    public Pen(SKTypeface typeface, float size, SKColor colour, string? sprite = null)
    {
        (Typeface, Size, Sprite, TextColor) = (typeface, size, sprite, colour);
        FontSize = sprite == null ? size : Nothing;
        Width = sprite == null ? 0 : size * 1.1f;
        LetterSpacing = Width;
    }

    public SKTypeface Typeface { get; }
    public float Size { get; }
    public string? Sprite { get; }

    /// <summary>width and height of its picture</summary>
    public float Width { get; }
}

/// <summary>gives the text library the typeface that a pen already knows</summary>
sealed class PenFonts : FontMapper
{
    public static readonly PenFonts Instance = new();

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        ((Pen)style).Typeface;
}
