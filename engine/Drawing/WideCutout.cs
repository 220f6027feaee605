using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A cutout that looks the same in every column between its two ends. Only a narrow version is
/// painted and kept, which all widths share.
/// </summary>
[Paper]
public abstract class WideCutout : Cutout
{
    /// <summary>How far the corners and their shadows reach inwards from each side.</summary>
    protected abstract float EndWidth { get; }

    protected sealed override SKRect Area => SKRect.Inflate(Narrow, Margin, Margin);

    private protected override SKRect Covered => SKRect.Inflate(Bounds, Margin, Margin);

    SKRect Narrow => SKRect.Create(MathF.Min(Width, 2 * EndWidth), Height);

    /// <summary>Paints the cutout as if these were its bounds.</summary>
    protected abstract void Paint(SKCanvas canvas, SKRect box);

    protected sealed override void Paint(SKCanvas canvas) => Paint(canvas, Narrow);

    private protected override void Draw(Canvas canvas, Bitmap bitmap, float fade)
    {
        if (Width > Narrow.Width)
            canvas.DrawWidened(bitmap, Width - Narrow.Width, fade);
        else
            base.Draw(canvas, bitmap, fade);
    }
}
