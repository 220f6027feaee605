using SkiaSharp;

namespace MorvellanEngine;

/// <summary>A named vector picture that is painted at the size at which it is shown.</summary>
public sealed class Texture(string path, Action<SKCanvas, Vec2, bool> paint)
{
    /// <summary>Creates a texture that looks the same lit and unlit.</summary>
    public Texture(string path, Action<SKCanvas, Vec2> paint)
        : this(path, (canvas, size, _) => paint(canvas, size)) { }

    public string Path => path;

    /// <summary>The ratio of width to height.</summary>
    public float Proportion { get; init; } = 1;

    /// <summary>The name of the icon that the texture is made from, if any.</summary>
    public string? Icon { get; init; }

    /// <summary>The texture's main colour.</summary>
    public SKColor Paper { get; init; } = SKColors.White;

    /// <summary>The colour of the texture's halo.</summary>
    public SKColor Light { get; init; } = ColourMath.Rgb(0xfff3c8);

    /// <summary>
    /// Paints the texture into a box of this size with its upper left at (0, 0). An unlit texture
    /// has no light behind its holes.
    /// </summary>
    public void Paint(SKCanvas canvas, Vec2 size, bool isLit = true) => paint(canvas, size, isLit);

    public override string ToString() => path;
}
