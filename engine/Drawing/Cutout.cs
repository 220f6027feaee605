using SkiaSharp;

namespace MorvellanEngine;

/// A node that is drawn once and kept as a bitmap until its look changes.
public abstract class Cutout : Node
{
    readonly Pose pose = new();
    Bitmap? bitmap;
    float scale;
    object ownLook = new();

    /// room around it for shadow and glow
    protected virtual float Margin => 0;

    /// all that it covers
    protected virtual SKRect Area => SKRect.Inflate(Bounds, Margin, Margin);

    /// What it looks like, as a value: cutouts of one class with equal looks and sizes share one bitmap.
    protected virtual object Look => ownLook;

    /// draws it, with its upper left at (0, 0)
    protected abstract void Paint(SKCanvas canvas);

    /// to be called when something that Paint uses has changed
    protected void Repaint()
    {
        if (bitmap != null && Look == ownLook)
            Bitmaps.Drop(bitmap);
        bitmap = null;
        ownLook = new();
        Unsettle();
    }

    /// for setters of what Paint uses: `set => Change(ref field, value);`
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Repaint();
    }

    protected override void OnResize() => Repaint();

    /// whether it can be shown without being painted
    public bool IsReady => bitmap is { IsDropped: false } && scale == Screen.PixelScale;

    /// Paints it before it is shown, so that no frame has to wait for it. False when nothing was to do.
    public bool Prepare()
    {
        if (IsReady)
            return false;
        scale = Screen.PixelScale;
        bitmap = Bitmaps.Get((GetType(), Look), Area, Paint);
        return true;
    }

    protected override void Draw(Canvas canvas)
    {
        Prepare();
        bitmap!.LastUsed = Clock.Frame;
        canvas.Draw(bitmap, pose);
    }
}
