using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Caches a rotated or scaled copy of a node's bitmap once its transform stops changing. Copying
/// pixels is many times faster than transforming them in every frame.
/// </summary>
sealed class TransformCache
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Making a copy is slow, so at most one is made per frame.</summary>
    static long lastCopyFrame = -1;

    Bitmap? source,
        copy;
    SKMatrix transform;

    /// <summary>
    /// Returns the transformed copy, positioned relative to the node's corner, or null while the
    /// transform is changing or the copy is being made on another thread.
    /// </summary>
    public Bitmap? GetCopy(Bitmap bitmap, SKMatrix toPixels, bool inBackground)
    {
        var now = toPixels with { TransX = 0, TransY = 0 };
        if (source != bitmap || transform != now)
        {
            (source, transform, copy) = (bitmap, now, null);
            return null;
        }
        if (copy is not { IsDropped: false })
        {
            if (lastCopyFrame == Clock.Frame)
                return null;
            lastCopyFrame = Clock.Frame;
            copy = RenderCopy(inBackground);
        }
        copy?.LastUsed = Clock.Frame;
        return copy;
    }

    Bitmap? RenderCopy(bool inBackground)
    {
        var (image, bounds, scale) = (source!.Image, source.Bounds, Screen.PixelScale);
        var pixels = transform.MapRect(bounds);
        var covered = new SKRect(
            MathF.Floor(pixels.Left) / scale,
            MathF.Floor(pixels.Top) / scale,
            MathF.Ceiling(pixels.Right) / scale,
            MathF.Ceiling(pixels.Bottom) / scale
        );
        object look = (source, transform);
        if (inBackground && !Bitmaps.Contains(look, covered))
        {
            Bitmaps.PaintInBackground(look, covered, Paint);
            return null;
        }
        return Bitmaps.Get(look, covered, Paint);

        void Paint(SKCanvas canvas)
        {
            canvas.Scale(1 / scale);
            canvas.Concat(transform);
            canvas.DrawImage(image, bounds, smooth);
        }
    }
}
