using SkiaSharp;

namespace MorvellanEngine;

/// <summary>A node that is drawn once and kept as a bitmap until its look changes.</summary>
public abstract class Cutout : Node
{
    readonly Pose pose = new();
    Bitmap? bitmap;
    float scale;
    object ownLook = new();

    /// <summary>room around it for shadow and glow</summary>
    protected virtual float Margin => 0;

    /// <summary>all that it covers</summary>
    protected virtual SKRect Area => SKRect.Inflate(Bounds, Margin, Margin);

    /// <summary>
    /// What it looks like, as a value: cutouts of one class with equal looks and sizes share one
    /// bitmap.
    /// </summary>
    protected virtual object Look => ownLook;

    /// <summary>draws it, with its upper left at (0, 0)</summary>
    protected abstract void Paint(SKCanvas canvas);

    /// <summary>to be called when something that Paint uses has changed</summary>
    protected void Repaint()
    {
        if (bitmap != null && Look == ownLook)
            Bitmaps.Drop(bitmap);
        bitmap = null;
        ownLook = new();
        Unsettle();
    }

    /// <summary>for setters of what Paint uses: `set =&gt; Change(ref field, value);`</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Repaint();
    }

    protected override void OnResize() => Repaint();

    /// <summary>whether it can be shown without being painted</summary>
    public bool IsReady => bitmap is { IsDropped: false } && scale == Screen.PixelScale;

    /// <summary>
    /// Paints it before it is shown, so that no frame has to wait for it. False when nothing was to
    /// do.
    /// </summary>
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
