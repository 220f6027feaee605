using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Fits the portrait page of 1080 x 1920 units into a window of any size, centred and with free
/// space at the sides. Only a window taller than 16:9 makes the page itself taller.
/// </summary>
public static class Screen
{
    public const int Width = 1080,
        Height = 1920;

    public static int PixelWidth { get; private set; } = Width;
    public static int PixelHeight { get; private set; } = Height;

    /// <summary>Pixels per unit.</summary>
    public static float PixelScale { get; private set; } = 1;

    /// <summary>The size of the page in units.</summary>
    public static Vec2 Size { get; private set; } = (Width, Height);

    /// <summary>
    /// The whole window in page coordinates, where (0, 0) is the page's upper left.
    /// </summary>
    public static SKRect Window { get; private set; } = new(0, 0, Width, Height);

    public static SKMatrix ToPixels =>
        new(PixelScale, 0, MathF.Round(-Window.Left * PixelScale), 0, PixelScale, 0, 0, 0, 1);

    public static void Resize(int pixelWidth, int pixelHeight)
    {
        (PixelWidth, PixelHeight) = (Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        PixelScale = MathF.Min(PixelWidth / (float)Width, PixelHeight / (float)Height);
        Size = (Width, PixelHeight / PixelScale);
        float side = (PixelWidth / PixelScale - Width) / 2;
        Window = new(-side, 0, Width + side, Size.Y);
        foreach (var scene in Loop.Scenes)
            scene.Size = Size;
    }

    public static Vec2 FromPixels(Vec2 pixels) =>
        (pixels.X / PixelScale + Window.Left, pixels.Y / PixelScale);
}
