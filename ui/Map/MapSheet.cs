namespace MorvellanUI;

/// <summary>
/// The background and everything that rests on it, flattened into one opaque bitmap. Scaling a
/// hundred translucent pictures in every frame would be far too slow in software.
/// </summary>
sealed class MapSheet(Scenery background, int resolution) : IDisposable
{
    readonly float pixelScale = Screen.PixelScale;
    SKSurface? surface;
    MapStamp[] painted = [];
    Bitmap? bitmap;

    public bool FitsScreen => pixelScale == Screen.PixelScale;

    /// <summary>Returns the sheet with these stamps, repainting only where they differ.</summary>
    public Bitmap With(MapStamp[] stamps)
    {
        if (bitmap != null && stamps == painted)
            return bitmap;
        var changed = bitmap == null ? background.Frame : Difference(painted, stamps);
        painted = stamps;
        if (changed.IsEmpty)
            return bitmap!;
        bitmap?.Image.Dispose();
        float scale = pixelScale * resolution;
        int width = (int)MathF.Ceiling(Scenery.Width * scale),
            height = (int)MathF.Ceiling(Scenery.Height * scale);
        surface ??= SKSurface.Create(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque)
        );
        Repaint(surface.Canvas, changed, scale);
        var bounds = SKRect.Create(width / pixelScale, height / pixelScale);
        return bitmap = new(surface.Snapshot(), bounds);
    }

    void Repaint(SKCanvas canvas, SKRect changed, float scale)
    {
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(MapStamp.Place(changed, scale, Vec2.Zero), 2, 2));
        var picture = Bitmaps.Get(background, background.Frame, background.Draw).Image;
        canvas.DrawImage(
            picture,
            SKRect.Create(picture.Width * resolution, picture.Height * resolution),
            new SKSamplingOptions(SKFilterMode.Linear)
        );
        foreach (var stamp in painted)
            if (stamp.Covered.IntersectsWith(SKRect.Inflate(changed, 8, 8)))
            {
                var corner = MapStamp.Place(stamp.Covered, scale, Vec2.Zero);
                var image = stamp.Render(resolution).Image;
                canvas.DrawImage(
                    image,
                    MathF.Round(corner.Left),
                    MathF.Round(corner.Top),
                    SKSamplingOptions.Default
                );
            }
        canvas.Restore();
    }

    static SKRect Difference(MapStamp[] before, MapStamp[] after)
    {
        var changed = MapStamp.Missing(before, after).Concat(MapStamp.Missing(after, before));
        return changed
            .Select(stamp => stamp.Covered)
            .DefaultIfEmpty(SKRect.Empty)
            .Aggregate(SKRect.Union);
    }

    public void Dispose()
    {
        bitmap?.Image.Dispose();
        surface?.Dispose();
    }
}
