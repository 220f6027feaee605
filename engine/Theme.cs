using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The fonts, colours and pictures that the engine needs from a game.</summary>
public abstract class Theme
{
    /// <summary>Must be set before the first label or texture is created.</summary>
    public static Theme Current
    {
        get => field ?? throw new InvalidOperationException("Theme.Current has not been set");
        set;
    }

    public abstract Face DefaultFace { get; }

    public abstract SKColor DefaultTextColour { get; }

    public abstract SKColor DefaultOutlineColour { get; }

    /// <summary>The font to try before the system's when a face lacks a character.</summary>
    public abstract SKTypeface FallbackTypeface(bool isBold);

    /// <summary>Parses the value of a color tag. Returns null if it is not a colour.</summary>
    public abstract SKColor? ParseTagColour(string value);

    /// <summary>
    /// Returns the colour in which a tagged span of a text in this style is drawn.
    /// </summary>
    public abstract SKColor AdaptTagColour(TextStyle style, SKColor colour);

    /// <summary>Creates the filter for a picture that is not lit. The caller disposes it.</summary>
    public abstract SKColorFilter CreateUnlitFilter(bool isOnPage);

    /// <summary>Called once, when textures are first used.</summary>
    public abstract IEnumerable<Texture> LoadTextures();

    /// <summary>Creates a texture on demand for an unregistered path, or returns null.</summary>
    public abstract Texture? CreateTexture(string path);
}
