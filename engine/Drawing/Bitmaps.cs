using SkiaSharp;

namespace MorvellanEngine;

/// <summary>A picture that was drawn once, in the size in which it is shown.</summary>
public sealed class Bitmap(SKImage image, SKRect bounds, object? key = null)
{
    public SKImage Image => image;

    /// <summary>the area that it covers, in units</summary>
    public SKRect Bounds => bounds;

    public bool IsDropped { get; internal set; }

    internal object? Key => key;
    internal long LastUsed = Clock.Frame;
    internal long Bytes => 4L * image.Width * image.Height;
}

/// <summary>
/// Keeps drawn pictures and shares them between all who ask for the same one. Over its limit, those
/// not shown for longest go.
/// </summary>
public static class Bitmaps
{
    static readonly Dictionary<object, Bitmap> kept = [];

    public static long Limit { get; set; } = 96 << 20;

    public static long Bytes { get; private set; }

    /// <summary>Equal looks with equal bounds share one picture; records make good looks.</summary>
    public static Bitmap Get(object look, SKRect bounds, Action<SKCanvas> paint)
    {
        var key = (look, bounds, Screen.PixelScale);
        if (!kept.TryGetValue(key, out var bitmap))
        {
            kept[key] = bitmap = Paint(bounds, Screen.PixelScale, paint, key);
            Bytes += bitmap.Bytes;
        }
        bitmap.LastUsed = Clock.Frame;
        return bitmap;
    }

    /// <summary>a picture of its own, which nobody keeps</summary>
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
    /// Lets go of what has not been shown for longest until the rest is within the limit. What this
    /// frame shows stays.
    /// </summary>
    public static void Trim()
    {
        if (Bytes <= Limit)
            return;
        foreach (var bitmap in kept.Values.OrderBy(bitmap => bitmap.LastUsed).ToArray())
        {
            if (Bytes <= Limit || bitmap.LastUsed >= Clock.Frame)
                return;
            Drop(bitmap);
        }
    }

    internal static void Reset()
    {
        foreach (var bitmap in kept.Values.ToArray())
            Drop(bitmap);
    }

    public static void Drop(Bitmap bitmap)
    {
        if (bitmap.Key == null || !kept.Remove(bitmap.Key))
            return;
        Bytes -= bitmap.Bytes;
        bitmap.IsDropped = true;
        bitmap.Image.Dispose();
    }
}
