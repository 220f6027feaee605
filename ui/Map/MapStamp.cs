namespace MorvellanUI;

/// <summary>
/// A picture at a place on the map. It is painted around (0, 0) within <see cref="Area"/>, once for
/// each key and resolution.
/// </summary>
sealed record MapStamp(object BitmapKey, SKRect Area, Action<SKCanvas> Paint)
{
    public Vec2 At { get; init; }
    public float Scale { get; init; } = 1;

    /// <summary>The part of the map that the picture may cover.</summary>
    public SKRect Covered => Place(Area, Scale, At);

    /// <summary>Equal for two stamps that draw the same pixels.</summary>
    public object Identity => (BitmapKey, At, Scale);

    /// <summary>The stamps of the first list that the second one lacks.</summary>
    public static IEnumerable<MapStamp> Missing(MapStamp[] stamps, MapStamp[] others) =>
        stamps.ExceptBy(others.Select(stamp => stamp.Identity), stamp => stamp.Identity);

    public Bitmap Render(int resolution)
    {
        float scale = Scale * resolution;
        return Bitmaps.Get(
            (BitmapKey, scale),
            Place(Area, scale, Vec2.Zero),
            canvas =>
            {
                canvas.Scale(scale);
                Paint(canvas);
            }
        );
    }

    /// <summary>Scales an area about (0, 0), then moves it.</summary>
    public static SKRect Place(SKRect area, float scale, Vec2 offset) =>
        SKMatrix.CreateScaleTranslation(scale, scale, offset.X, offset.Y).MapRect(area);
}
