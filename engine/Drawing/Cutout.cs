using SkiaSharp;

namespace MorvellanEngine;

/// <summary>A node that is painted once and cached as a bitmap until its look changes.</summary>
public abstract class Cutout : Node
{
    readonly TransformCache transformCache = new();
    Bitmap? bitmap;
    float scale;
    object ownLook = new();

    /// <summary>Extra space around the bounds for shadow and glow.</summary>
    protected virtual float Margin => 0;

    /// <summary>The area that Paint may cover.</summary>
    protected virtual SKRect Area => SKRect.Inflate(Bounds, Margin, Margin);

    /// <summary>
    /// The cache key for the node's appearance. Cutouts of one class with equal looks and sizes
    /// share a bitmap.
    /// </summary>
    protected virtual object Look => ownLook;

    /// <summary>Paints the node with its upper left at (0, 0).</summary>
    protected abstract void Paint(SKCanvas canvas);

    /// <summary>Call this when a value that Paint uses has changed.</summary>
    protected void Repaint()
    {
        if (bitmap != null && Look == ownLook)
            Bitmaps.Drop(bitmap);
        bitmap = null;
        ownLook = new();
        Unsettle();
    }

    /// <summary>
    /// For setters of properties that Paint uses: `set =&gt; Change(ref field, value);`
    /// </summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Repaint();
    }

    protected override void OnResize() => Repaint();

    /// <summary>Whether the cached bitmap is up to date.</summary>
    public bool IsReady => bitmap is { IsDropped: false } && scale == Screen.PixelScale;

    /// <summary>
    /// Paints the bitmap ahead of time, so that no frame has to wait for it. Returns false if it
    /// was already up to date.
    /// </summary>
    public bool Prepare()
    {
        if (IsReady)
            return false;
        scale = Screen.PixelScale;
        bitmap = Bitmaps.Get((GetType(), Look), Area, Paint);
        return true;
    }

    /// <summary>Frees the cached bitmap of a look that will not be shown again soon.</summary>
    public void Release() => Bitmaps.Drop((GetType(), Look), Area);

    /// <inheritdoc cref="Bitmaps.PaintInBands"/>
    public IEnumerable<int> PrepareInBands() =>
        Bitmaps.PaintInBands((GetType(), Look), Area, Paint);

    protected override void Draw(Canvas canvas)
    {
        Prepare();
        bitmap!.LastUsed = Clock.Frame;
        canvas.Draw(bitmap, transformCache);
    }
}
