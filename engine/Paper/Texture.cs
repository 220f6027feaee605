using SkiaSharp;

namespace MorvellanEngine;

/// A picture under a path. It is drawn from its recipe at the size in which it is shown.
public sealed class Texture(string path, Action<SKCanvas, Vec2, bool> paint)
{
    /// one that looks the same with its light out
    public Texture(string path, Action<SKCanvas, Vec2> paint)
        : this(path, (canvas, size, _) => paint(canvas, size)) { }

    public string Path => path;

    /// its width for a height of 1
    public float Proportion { get; init; } = 1;

    /// the icon that it is cut from, if it is cut from one
    public string? Icon { get; init; }

    /// the colour of its paper
    public SKColor Paper { get; init; } = SKColors.White;

    /// the colour of the light that it can stand in
    public SKColor Light { get; init; } = Colours.Rgb(0xfff3c8);

    /// Draws it into a box of this size, whose upper left is (0, 0); unlit without the light behind its holes.
    public void Paint(SKCanvas canvas, Vec2 size, bool isLit = true) => paint(canvas, size, isLit);

    public override string ToString() => path;
}
