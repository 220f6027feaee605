using SkiaSharp;

namespace MorvellanEngine;

/// Glues everything on it into one bitmap, which is cheaper to move, turn and fade than many. It is made
/// anew after a change of size, layout or look below it; after anything else, call Refresh.
public class Collage : Node
{
    readonly Pose pose = new();
    Bitmap? bitmap;
    float scale;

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
        if (bitmap is not { IsDropped: false } || scale != Screen.PixelScale)
        {
            Refresh();
            scale = Screen.PixelScale;
            bitmap = Bitmaps.Get(new object(), SKRect.Inflate(Bounds, Margin, Margin), Glue);
        }
        bitmap.LastUsed = Clock.Frame;
        canvas.Draw(bitmap, pose);
    }

    void Glue(SKCanvas target)
    {
        using var filter = Filter;
        using var layer = new SKPaint { ColorFilter = filter };
        if (filter != null)
            target.SaveLayer(layer);
        if (Outline is { } outline)
            target.ClipPath(outline, antialias: true);
        base.DrawChildren(new(target, target.TotalMatrix, target.DeviceClipBounds));
        if (filter != null)
            target.Restore();
    }
}
