using System.Numerics;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Flattens its descendants into one bitmap, which is cheaper to move, rotate and fade. The bitmap
/// is rebuilt when a descendant's size, layout or look changes; call Refresh after any other
/// change.
/// </summary>
public class Collage : Node
{
    readonly TransformCache transformCache = new();
    Bitmap? bitmap;
    float scale;
    LateFade fade = new();

    /// <summary>Extra space for descendants that extend beyond the bounds.</summary>
    public float Margin { get; set; } = 40;

    SKRect Area => SKRect.Inflate(Bounds, Margin, Margin);

    public void Refresh()
    {
        if (bitmap != null)
            Bitmaps.Drop(bitmap);
        bitmap = null;
    }

    /// <summary>An optional colour matrix that is applied to the whole bitmap.</summary>
    protected virtual float[]? Filter => null;

    /// <summary>An optional path that the descendants are clipped to.</summary>
    protected virtual SKPath? Outline => null;

    protected override void Arrange() => Refresh();

    protected override void OnDestroy() => Refresh();

    private protected override void DrawChildren(Canvas canvas)
    {
        if (!IsPainted || scale != Screen.PixelScale)
        {
            if (!canvas.Shows(Area))
                return;
            if (!Postpone(canvas))
            {
                Refresh();
                scale = Screen.PixelScale;
                bitmap = Bitmaps.Get(new object(), Area, Flatten);
            }
            else if (!IsPainted)
                return;
        }
        bitmap!.LastUsed = Clock.Frame;
        canvas.Draw(bitmap, transformCache, fade.AlphaOn(canvas));
    }

    /// <summary>
    /// Whether there is a bitmap, which may be for the window's former size. It is shown stretched
    /// until the parts of the new one are painted.
    /// </summary>
    bool IsPainted => bitmap is { IsDropped: false };

    /// <summary>A collage that has been seen never vanishes for lack of time.</summary>
    bool Postpone(Canvas canvas)
    {
        if (!canvas.CanPostpone)
            return false;
        if (All<Cutout>().Any(part => part.IsAwaited(canvas)))
        {
            if (!IsPainted)
                fade.Restart();
        }
        else if (scale > 0 || canvas.MayPaint())
            return false;
        return canvas.IsIncomplete = true;
    }

    void Flatten(SKCanvas target)
    {
        if (Outline is { } outline)
            target.ClipPath(outline, antialias: true);
        base.DrawChildren(new(target, target.TotalMatrix, target.DeviceClipBounds));
        if (Filter is { } matrix)
            Recolour(target, matrix);
    }

    /// <summary>
    /// Applies a colour matrix in place, several times as fast as a layer with a colour filter.
    /// </summary>
    static void Recolour(SKCanvas target, float[] matrix)
    {
        using var pixels = target.Surface!.PeekPixels();
        var (first, third) = pixels.ColorType == SKColorType.Bgra8888 ? (10, 0) : (0, 10);
        Vector4 Column(int i) => new(matrix[first + i], matrix[5 + i], matrix[third + i], 0);
        var (one, two, three) = (Column(first / 5), Column(1), Column(third / 5));
        var added = Column(4);
        var half = new Vector4(.5f);
        var bytes = pixels.GetPixelSpan<byte>();
        for (int i = 0; i < bytes.Length; i += 4)
        {
            float alpha = bytes[i + 3];
            if (alpha == 0)
                continue;
            var mixed = one * bytes[i] + two * bytes[i + 1] + three * bytes[i + 2] + added * alpha;
            mixed = Vector4.Clamp(mixed, Vector4.Zero, new(alpha)) + half;
            (bytes[i], bytes[i + 1], bytes[i + 2]) = ((byte)mixed.X, (byte)mixed.Y, (byte)mixed.Z);
        }
    }
}
