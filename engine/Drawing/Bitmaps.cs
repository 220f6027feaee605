using SkiaSharp;

namespace MorvellanEngine;

/// <summary>An image rendered once at the size at which it is shown.</summary>
public sealed class Bitmap(SKImage image, SKRect bounds, object? key = null)
{
    public SKImage Image => image;

    /// <summary>The area that the bitmap covers, in units.</summary>
    public SKRect Bounds => bounds;

    public bool IsDropped { get; internal set; }

    /// <summary>Turned or scaled copies, which are of no use without this bitmap.</summary>
    internal HashSet<Bitmap> Copies => field ??= [];

    internal object? Key => key;
    internal long LastUsed = Clock.Frame;
    internal long Bytes => 4L * Size.Width * Size.Height;
    internal SKSizeI Size { get; } = new(image.Width, image.Height);

    /// <summary>Null once the image has been disposed of.</summary>
    internal Pixels? Pixels
    {
        get => image.Handle == 0 ? null : field;
    } = MorvellanEngine.Pixels.Of(image.PeekPixels());
}

/// <summary>
/// A cache of rendered bitmaps. Above the limit, the least recently used ones are evicted.
/// </summary>
public static class Bitmaps
{
    const int BandPixels = 140_000;

    /// <summary>
    /// Freed memory is kept for reuse until nothing large has been painted for this long.
    /// </summary>
    const double QuietSeconds = .7;

    const long LargeBytes = 256 << 10,
        ShrinkAfterBytes = 4 << 20;

    static readonly Dictionary<object, Bitmap> cache = [];
    static readonly Dictionary<object, Task<Bitmap>> inBackground = [];
    static long droppedBytes;
    static double lastLargeAdded;

    static Bitmaps()
    {
        NativeHeap.Configure();
        // Skia's own cache holds blurs and mipmaps of what is painted only once.
        SKGraphics.SetResourceCacheTotalByteLimit(8 << 20);
    }

    public static long Limit { get; set; } = 64 << 20;

    public static long Bytes { get; private set; }

    /// <summary>
    /// Returns the cached bitmap for this look and these bounds, painting it if needed. Looks are
    /// compared by equality, so records and tuples work well.
    /// </summary>
    public static Bitmap Get(object look, SKRect bounds, Action<SKCanvas> paint)
    {
        var key = (look, bounds, Screen.PixelScale);
        if (!cache.TryGetValue(key, out var bitmap))
            bitmap = Add(Paint(bounds, Screen.PixelScale, paint, key));
        bitmap.LastUsed = Clock.Frame;
        return bitmap;
    }

    /// <summary>
    /// Like <see cref="Get"/>, but where the canvas can do without the bitmap, returns null until
    /// another thread has painted it.
    /// </summary>
    public static Bitmap? GetLater(
        Canvas canvas,
        object look,
        SKRect bounds,
        Action<SKCanvas> paint
    )
    {
        if (!canvas.CanPostpone || Contains(look, bounds))
            return Get(look, bounds, paint);
        PaintInBackground(look, bounds, paint);
        return null;
    }

    internal static bool Contains(object look, SKRect bounds) =>
        cache.ContainsKey((look, bounds, Screen.PixelScale));

    internal static bool IsBeingPainted(object look, SKRect bounds) =>
        inBackground.ContainsKey((look, bounds, Screen.PixelScale));

    /// <summary>Renders a bitmap without adding it to the cache.</summary>
    public static Bitmap Paint(
        SKRect bounds,
        float scale,
        Action<SKCanvas> paint,
        object? key = null
    )
    {
        using var surface = Begin(bounds, scale);
        Log.Guard(() => paint(surface.Canvas));
        return Finish(surface, bounds, scale, key);
    }

    /// <summary>
    /// Puts a bitmap into the cache, painting one horizontal band per enumeration step. A large
    /// picture can so be spread over several frames. There are no steps if it is cached already.
    /// </summary>
    public static IEnumerable<int> PaintInBands(object look, SKRect bounds, Action<SKCanvas> paint)
    {
        float scale = Screen.PixelScale;
        var key = (look, bounds, scale);
        if (cache.ContainsKey(key))
            yield break;
        using var surface = Begin(bounds, scale);
        var (canvas, pixels) = (surface.Canvas, surface.Canvas.DeviceClipBounds);
        int rows = Math.Max(1, BandPixels / pixels.Width);
        for (int top = 0; top < pixels.Height; top += rows)
        {
            int saved = canvas.Save();
            using (var band = new SKRegion(SKRectI.Create(0, top, pixels.Width, rows)))
                canvas.ClipRegion(band);
            Log.Guard(() => paint(canvas));
            canvas.RestoreToCount(saved);
            yield return top;
        }
        if (!cache.ContainsKey(key))
            Add(Finish(surface, bounds, scale, key));
    }

    /// <summary>
    /// Records the painting now and renders it on another thread. A later frame finds the bitmap in
    /// the cache.
    /// </summary>
    internal static void PaintInBackground(object look, SKRect bounds, Action<SKCanvas> paint)
    {
        float scale = Screen.PixelScale;
        var key = (look, bounds, scale);
        if (inBackground.ContainsKey(key))
            return;
        using var recorder = new SKPictureRecorder();
        var recording = recorder.BeginRecording(bounds);
        Log.Guard(() => paint(recording));
        var picture = recorder.EndRecording();
        inBackground[key] = Task.Run(() =>
        {
            using (picture)
                return Paint(bounds, scale, canvas => canvas.DrawPicture(picture), key);
        });
    }

    static void CollectFinished()
    {
        foreach (var (key, painting) in inBackground)
            if (painting.IsCompleted && inBackground.Remove(key))
                if (cache.ContainsKey(key))
                    painting.Result.Image.Dispose();
                else
                    Add(painting.Result);
    }

    static Bitmap Add(Bitmap bitmap)
    {
        Bytes += bitmap.Bytes;
        if (bitmap.Bytes > LargeBytes)
            lastLargeAdded = Clock.RealNow;
        return cache[bitmap.Key!] = bitmap;
    }

    static SKSurface Begin(SKRect bounds, float scale)
    {
        int width = Math.Max(1, (int)MathF.Ceiling(bounds.Width * scale)),
            height = Math.Max(1, (int)MathF.Ceiling(bounds.Height * scale));
        var surface = SKSurface.Create(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)
        );
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-bounds.Left, -bounds.Top);
        return surface;
    }

    static Bitmap Finish(SKSurface surface, SKRect bounds, float scale, object? key)
    {
        var image = surface.Snapshot();
        var covered = SKRect.Create(
            bounds.Left,
            bounds.Top,
            image.Width / scale,
            image.Height / scale
        );
        return new(image, covered, key);
    }

    /// <summary>
    /// Evicts the least recently used bitmaps until the cache is within its limit. Bitmaps used in
    /// the current frame are never evicted.
    /// </summary>
    public static void Trim()
    {
        CollectFinished();
        if (droppedBytes > ShrinkAfterBytes && Clock.RealNow - lastLargeAdded > QuietSeconds)
        {
            droppedBytes = 0;
            Task.Run(NativeHeap.Shrink);
        }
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
        lastLargeAdded = 0;
        foreach (var bitmap in cache.Values.ToArray())
            Drop(bitmap);
    }

    public static void Drop(object look, SKRect bounds)
    {
        if (cache.TryGetValue((look, bounds, Screen.PixelScale), out var bitmap))
            Drop(bitmap);
    }

    public static void Drop(Bitmap bitmap)
    {
        if (bitmap.Key == null || !cache.Remove(bitmap.Key))
            return;
        Bytes -= bitmap.Bytes;
        droppedBytes += bitmap.Bytes;
        bitmap.IsDropped = true;
        bitmap.Image.Dispose();
        foreach (var copy in bitmap.Copies)
            Drop(copy);
    }
}
