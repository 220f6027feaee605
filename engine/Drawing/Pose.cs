using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// How a node's bitmap lies on the screen. Where it has come to rest turned or scaled, a copy is
/// made that lies just so: plain copying is many times faster than turning and scaling in every
/// frame.
/// </summary>
sealed class Pose
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Copies take long: one a frame is made.</summary>
    static long lastMade = -1;

    Bitmap? source,
        copy;
    SKMatrix lying;

    /// <summary>
    /// The copy and where it belongs, in pixels from the node's corner. None while the node moves.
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
