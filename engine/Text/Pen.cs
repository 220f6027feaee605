using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// <summary>The style of a run of text, or of one inline picture.</summary>
sealed class Pen : Style
{
    /// <summary>
    /// A picture is laid out as a tiny letter whose spacing reserves the picture's width.
    /// </summary>
    const float PlaceholderFontSize = .01f;

    public Pen(SKTypeface typeface, float size, SKColor colour, string? sprite = null)
    {
        (Typeface, Size, Sprite, TextColor) = (typeface, size, sprite, colour);
        FontSize = sprite == null ? size : PlaceholderFontSize;
        Width = sprite == null ? 0 : size * 1.1f;
        LetterSpacing = Width;
    }

    public SKTypeface Typeface { get; }
    public float Size { get; }
    public string? Sprite { get; }

    /// <summary>The width and height of the inline picture.</summary>
    public float Width { get; }
}

/// <summary>Gives the text library the typeface that is stored in a pen.</summary>
sealed class PenFonts : FontMapper
{
    public static readonly PenFonts Instance = new();

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        ((Pen)style).Typeface;
}
