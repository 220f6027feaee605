using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A picture under a path. It is drawn from its recipe at the size in which it is shown.
/// </summary>
public sealed class Texture(string path, Action<SKCanvas, Vec2, bool> paint)
{
    /// <summary>one that looks the same with its light out</summary>
    public Texture(string path, Action<SKCanvas, Vec2> paint)
        : this(path, (canvas, size, _) => paint(canvas, size)) { }

    public string Path => path;

    /// <summary>its width for a height of 1</summary>
    public float Proportion { get; init; } = 1;

    /// <summary>the icon that it is cut from, if it is cut from one</summary>
    public string? Icon { get; init; }

    /// <summary>the colour of its paper</summary>
    public SKColor Paper { get; init; } = SKColors.White;

    /// <summary>the colour of the light that it can stand in</summary>
    public SKColor Light { get; init; } = ColourMath.Rgb(0xfff3c8);

    /// <summary>
    /// Draws it into a box of this size, whose upper left is (0, 0); unlit without the light behind
    /// its holes.
    /// </summary>
    public void Paint(SKCanvas canvas, Vec2 size, bool isLit = true) => paint(canvas, size, isLit);

    public override string ToString() => path;
}
