using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Caches a rotated or scaled copy of a node's bitmap once its transform stops changing. Copying
/// pixels is many times faster than transforming them in every frame.
/// </summary>
sealed class Pose
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Making a copy is slow, so at most one is made per frame.</summary>
    static long lastMade = -1;

    Bitmap? source,
        copy;
    SKMatrix lying;

    /// <summary>
    /// Returns the transformed copy, positioned relative to the node's corner, or null while the
    /// transform is changing.
    /// </summary>
    public Bitmap? Rest(Bitmap bitmap, SKMatrix toPixels)
    {
        var now = toPixels with { TransX = 0, TransY = 0 };
        if (source != bitmap || lying != now)
        {
            (source, lying, copy) = (bitmap, now, null);
            return null;
        }
        if (copy is not { IsDropped: false })
        {
            if (lastMade == Clock.Frame)
                return null;
            lastMade = Clock.Frame;
            copy = Lay();
        }
        copy.LastUsed = Clock.Frame;
        return copy;
    }

    Bitmap Lay()
    {
        var (image, bounds, scale) = (source!.Image, source.Bounds, Screen.PixelScale);
        var pixels = lying.MapRect(bounds);
        var covered = new SKRect(
            MathF.Floor(pixels.Left) / scale,
            MathF.Floor(pixels.Top) / scale,
            MathF.Ceiling(pixels.Right) / scale,
            MathF.Ceiling(pixels.Bottom) / scale
        );
        return Bitmaps.Get(
            (source, lying),
            covered,
            canvas =>
            {
                canvas.Scale(1 / scale);
                canvas.Concat(lying);
                canvas.DrawImage(image, bounds, smooth);
            }
        );
    }
}
