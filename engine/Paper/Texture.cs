using SkiaSharp;

namespace MorvellanEngine.Paper;

/// A picture under a path. It is drawn from its recipe at the size in which it is shown.
public sealed class Texture(string path, Action<SKCanvas, Vec2> paint)
{
    public string Path => path;

    /// its width for a height of 1
    public float Proportion { get; init; } = 1;

    /// the colour of the light that it can stand in
    public SKColor Light { get; init; } = Colours.Rgb(0xfff3c8);

    /// draws it into a box of this size, whose upper left is (0, 0)
    public void Paint(SKCanvas canvas, Vec2 size) => paint(canvas, size);

    public override string ToString() => path;
}
