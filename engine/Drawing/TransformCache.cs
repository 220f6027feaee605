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
    public Bitmap? GetCopy(Canvas screen, Bitmap bitmap, SKMatrix toPixels)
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
            copy = RenderCopy(screen);
            if (copy != null)
            {
                // The bitmap can outlive thousands of its copies.
                bitmap.Copies.RemoveWhere(static it => it.IsDropped);
                bitmap.Copies.Add(copy);
            }
        }
        copy?.LastUsed = Clock.Frame;
        return copy;
    }

    Bitmap? RenderCopy(Canvas screen)
    {
        var (image, bounds, scale) = (source!.Image, source.Bounds, Screen.PixelScale);
        var pixels = transform.MapRect(bounds);
        var covered = new SKRect(
            MathF.Floor(pixels.Left) / scale,
            MathF.Floor(pixels.Top) / scale,
            MathF.Ceiling(pixels.Right) / scale,
            MathF.Ceiling(pixels.Bottom) / scale
        );
        return Bitmaps.GetLater(screen, (source, transform), covered, Paint);

        void Paint(SKCanvas canvas)
        {
            canvas.Scale(1 / scale);
            canvas.Concat(transform);
            canvas.DrawImage(image, bounds, smooth);
        }
    }
}
