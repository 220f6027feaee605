using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A cutout that a function paints within the node's bounds. Drawings of one static function and
/// size share a bitmap.
/// </summary>
public sealed class Drawing(Action<SKCanvas, SKRect> paint, float margin = 24) : Cutout
{
    protected override float Margin => margin;

    protected override object BitmapKey => paint;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas) => paint(canvas, Bounds);
}

/// <summary>
/// A <see cref="Drawing"/> that depends on a value, with a bitmap for each value.
/// </summary>
public sealed class Drawing<T>(Action<SKCanvas, SKRect, T> paint, T initial, float margin = 24)
    : Cutout
{
    public T Value
    {
        get;
        set => Change(ref field, value);
    } = initial;

    protected override float Margin => margin;

    protected override object BitmapKey => (paint, Value);

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas) => paint(canvas, Bounds, Value);
}
