using SkiaSharp;

namespace MorvellanEngine;

/// <summary>When a cutout is painted that the screen needs and the cache lacks.</summary>
public enum Painting
{
    AtOnce,

    /// <summary>In a later frame, if this one is over its <see cref="Canvas.Budget"/>.</summary>
    WhenThereIsTime,

    /// <summary>On another thread, for large ornaments. The cutout then fades in.</summary>
    InBackground,
}

/// <summary>A node that is painted once and cached as a bitmap until its look changes.</summary>
public abstract class Cutout : Node
{
    readonly TransformCache transformCache = new();
    Bitmap? bitmap;
    float scale;
    LateFade fade = new();
    object ownKey = new();

    /// <summary>Extra space around the bounds for shadow and glow.</summary>
    protected virtual float Margin => 0;

    /// <summary>The area that Paint may cover.</summary>
    protected virtual SKRect Area => SKRect.Inflate(Bounds, Margin, Margin);

    /// <summary>The area that the bitmap is drawn over.</summary>
    private protected virtual SKRect Covered => Area;

    /// <summary>
    /// What the picture depends on, besides the size. Cutouts of one class with equal keys and sizes
    /// share a bitmap.
    /// </summary>
    protected virtual object BitmapKey => ownKey;

    protected virtual Painting Painting => Painting.AtOnce;

    /// <summary>
    /// Whether the last look is shown until there is time to paint the new one, as in an animation.
    /// </summary>
    protected virtual bool KeepsLastLook => false;

    /// <summary>Paints the node with its upper left at (0, 0).</summary>
    protected abstract void Paint(SKCanvas canvas);

    /// <summary>Call this when a value that Paint uses has changed.</summary>
    protected void Repaint()
    {
        if (KeepsLastLook)
            scale = 0;
        else
            DropOwnBitmap();
        ownKey = new();
        Unsettle();
    }

    internal override void DestroyNow()
    {
        base.DestroyNow();
        DropOwnBitmap();
    }

    /// <summary>Frees a bitmap that no other node can use.</summary>
    void DropOwnBitmap()
    {
        if (bitmap != null && BitmapKey == ownKey)
            Bitmaps.Drop(bitmap);
        bitmap = null;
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

    /// <summary>
    /// Whether there is a bitmap, which may be for the window's former size. It is shown stretched
    /// where the cutout can wait for the new one.
    /// </summary>
    public bool IsPainted => bitmap is { IsDropped: false };

    /// <summary>Whether the cached bitmap is up to date.</summary>
    public bool IsReady => IsPainted && scale == Screen.PixelScale;

    /// <summary>Whether the cutout is painted and has finished fading in.</summary>
    protected bool IsFullyDrawn => IsReady && fade.Alpha == 1;

    object CacheKey => (GetType(), BitmapKey);

    /// <summary>
    /// Paints the bitmap ahead of time, so that no frame has to wait for it. Returns false if it
    /// was already up to date.
    /// </summary>
    public bool Prepare()
    {
        if (IsReady)
            return false;
        scale = Screen.PixelScale;
        bitmap = Bitmaps.Get(CacheKey, Area, Paint);
        return true;
    }

    /// <summary>Frees the cached bitmap of a look that will not be shown again soon.</summary>
    public void Release() => Bitmaps.Drop(CacheKey, Area);

    /// <inheritdoc cref="Bitmaps.PaintInBands"/>
    public IEnumerable<int> PrepareInBands() => Bitmaps.PaintInBands(CacheKey, Area, Paint);

    protected override void Draw(Canvas canvas)
    {
        if (!IsReady)
        {
            if (!canvas.Shows(Covered))
                return;
            if (!Postpone(canvas))
                Prepare();
            else if (!IsPainted)
                return;
        }
        bitmap!.LastUsed = Clock.Frame;
        Draw(canvas, bitmap, fade.AlphaOn(canvas));
    }

    private protected virtual void Draw(Canvas canvas, Bitmap bitmap, float fade) =>
        canvas.Draw(bitmap, transformCache, fade);

    /// <summary>Starts painting on another thread where the cutout asks for that.</summary>
    internal bool IsAwaited(Canvas canvas) =>
        Painting == Painting.InBackground && !IsReady && Postpone(canvas);

    /// <summary>Returns whether this frame has to do without the cutout.</summary>
    bool Postpone(Canvas canvas)
    {
        if (Painting == Painting.AtOnce || !canvas.CanPostpone || Bitmaps.Contains(CacheKey, Area))
            return false;
        if (Painting == Painting.InBackground)
        {
            if (!Bitmaps.IsBeingPainted(CacheKey, Area) && canvas.MayPaint())
                Bitmaps.PaintInBackground(CacheKey, Area, Paint);
            if (!IsPainted)
                fade.Restart();
        }
        else if (canvas.MayPaint())
            return false;
        canvas.IsIncomplete = true;
        return true;
    }
}

/// <summary>Fades a picture in that earlier frames had to do without.</summary>
struct LateFade()
{
    const float Seconds = .15f;

    double missedAt = double.MinValue;

    public readonly float Alpha => (float)Math.Min(1, (Clock.RealNow - missedAt) / Seconds);

    /// <summary>Off screen there is no fading.</summary>
    public readonly float AlphaOn(Canvas canvas)
    {
        if (!canvas.CanPostpone)
            return 1;
        canvas.IsIncomplete |= Alpha < 1;
        return Alpha;
    }

    public void Restart() => missedAt = Clock.RealNow;
}
