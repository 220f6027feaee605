using SkiaSharp;

namespace MorvellanEngine;

/// <summary>An image rendered once at the size at which it is shown.</summary>
public sealed class Bitmap(SKImage image, SKRect bounds, object? key = null)
{
    public SKImage Image => image;

    /// <summary>The area that the bitmap covers, in units.</summary>
    public SKRect Bounds => bounds;

    public bool IsDropped { get; internal set; }

    internal object? Key => key;
    internal long LastUsed = Clock.Frame;
    internal long Bytes => 4L * image.Width * image.Height;
}

/// <summary>
/// A cache of rendered bitmaps. Above the limit, the least recently used ones are evicted.
/// </summary>
public static class Bitmaps
{
    static readonly Dictionary<object, Bitmap> cache = [];

    public static long Limit { get; set; } = 96 << 20;

    public static long Bytes { get; private set; }

    /// <summary>
    /// Returns the cached bitmap for this look and these bounds, painting it if needed. Looks are
    /// compared by equality, so records and tuples work well.
    /// </summary>
    public static Bitmap Get(object look, SKRect bounds, Action<SKCanvas> paint)
    {
        var key = (look, bounds, Screen.PixelScale);
        if (!cache.TryGetValue(key, out var bitmap))
        {
            cache[key] = bitmap = Paint(bounds, Screen.PixelScale, paint, key);
            Bytes += bitmap.Bytes;
        }
        bitmap.LastUsed = Clock.Frame;
        return bitmap;
    }

    /// <summary>Renders a bitmap without adding it to the cache.</summary>
    public static Bitmap Paint(
        SKRect bounds,
        float scale,
        Action<SKCanvas> paint,
        object? key = null
    )
    {
        int width = Math.Max(1, (int)MathF.Ceiling(bounds.Width * scale)),
            height = Math.Max(1, (int)MathF.Ceiling(bounds.Height * scale));
        using var surface = SKSurface.Create(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)
        );
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-bounds.Left, -bounds.Top);
        try
        {
            paint(surface.Canvas);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        var covered = SKRect.Create(bounds.Left, bounds.Top, width / scale, height / scale);
        return new(surface.Snapshot(), covered, key);
    }

    /// <summary>
    /// Evicts the least recently used bitmaps until the cache is within its limit. Bitmaps used in
    /// the current frame are never evicted.
    /// </summary>
    public static void Trim()
    {
        if (Bytes <= Limit)
            return;
        foreach (var bitmap in cache.Values.OrderBy(bitmap => bitmap.LastUsed).ToArray())
        {
            if (Bytes <= Limit || bitmap.LastUsed >= Clock.Frame)
                return;
            Drop(bitmap);
        }
    }

    internal static void Reset()
    {
        foreach (var bitmap in cache.Values.ToArray())
            Drop(bitmap);
    }

    public static void Drop(Bitmap bitmap)
    {
        if (bitmap.Key == null || !cache.Remove(bitmap.Key))
            return;
        Bytes -= bitmap.Bytes;
        bitmap.IsDropped = true;
        bitmap.Image.Dispose();
    }
}
