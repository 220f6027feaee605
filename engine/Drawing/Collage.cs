using SkiaSharp;

namespace MorvellanEngine;

/// Glues everything on it into one bitmap, which is cheaper to move and fade than many. The bitmap is made
/// anew after a change of size, layout or look below it; after anything else, call Refresh. Where the
/// collage comes to rest turned or scaled, its bitmap is made so, too: sharper, and copied at full speed.
public class Collage : Node
{
    Bitmap? bitmap;

    // how the node lay on the screen when its bitmap was made, and in the last frame
    SKMatrix glued,
        last;

    /// room around it for what stands over its edge
    public float Margin { get; set; } = 40;

    public void Refresh()
    {
        if (bitmap != null)
            Bitmaps.Drop(bitmap);
        bitmap = null;
    }

    /// a filter for the whole, such as the one of unlit paper
    protected virtual SKColorFilter? Filter => null;

    /// cuts all that lies on it to this shape
    protected virtual SKPath? Outline => null;

    protected override void Arrange() => Refresh();

    protected override void OnDestroy() => Refresh();

    private protected override void DrawChildren(Canvas canvas)
    {
        var place = canvas.Matrix;
        var lying = place with { TransX = 0, TransY = 0 };
        float scale = Screen.PixelScale;
        if (bitmap is not { IsDropped: false })
            Glue(SKMatrix.CreateScale(scale, scale));
        else if (lying == last && lying != glued && lying.IsInvertible)
            Glue(lying);
        last = lying;
        bitmap!.LastUsed = Clock.Frame;
        canvas.Matrix =
            lying == glued
                ? new(scale, 0, place.TransX, 0, scale, place.TransY, 0, 0, 1)
                : place.PreConcat(glued.Invert()).PreConcat(SKMatrix.CreateScale(scale, scale));
        canvas.Draw(bitmap);
        canvas.Matrix = place;
    }

    void Glue(SKMatrix lying)
    {
        Refresh();
        glued = lying;
        float scale = Screen.PixelScale;
        var pixels = lying.MapRect(SKRect.Inflate(Bounds, Margin, Margin));
        var covered = new SKRect(
            MathF.Floor(pixels.Left) / scale,
            MathF.Floor(pixels.Top) / scale,
            MathF.Ceiling(pixels.Right) / scale,
            MathF.Ceiling(pixels.Bottom) / scale
        );
        bitmap = Bitmaps.Get(new object(), covered, Paint);
    }

    void Paint(SKCanvas target)
    {
        using var filter = Filter;
        using var layer = new SKPaint { ColorFilter = filter };
        if (filter != null)
            target.SaveLayer(layer);
        float scale = 1 / Screen.PixelScale;
        target.Concat(SKMatrix.CreateScale(scale, scale));
        target.Concat(glued);
        if (Outline is { } outline)
            target.ClipPath(outline, antialias: true);
        base.DrawChildren(new(target, target.TotalMatrix, target.DeviceClipBounds));
        if (filter != null)
            target.Restore();
    }
}
