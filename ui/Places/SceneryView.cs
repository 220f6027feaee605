using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;

namespace MorvellanUI.Places;

/// Shows a picture of a place with all that moves in it. The lowest one on the screen also fills what a
/// wide window leaves free at its sides.
public sealed class SceneryView(Scenery scenery) : Node
{
    static readonly SKSamplingOptions copied = new(SKFilterMode.Nearest),
        moved = new(SKFilterMode.Linear);
    static readonly SKPaint paint = new();

    List<Layer> layers = [];

    public bool FillsWindow { get; init; }

    /// how it looks at this moment
    public Bitmap Photograph() =>
        Bitmaps.Paint(
            scenery.Frame,
            Screen.PixelScale,
            target => Draw(new(target, target.TotalMatrix, target.DeviceClipBounds))
        );

    protected override void OnCreate() => layers = scenery.Layers();

    protected override void Draw(Canvas canvas)
    {
        var (window, frame) = (Screen.Window, scenery.Frame);
        if (FillsWindow && window.Left < 0)
        {
            Surround(canvas, new(window.Left, window.Top, frame.Left, window.Bottom));
            Surround(canvas, new(frame.Right, window.Top, window.Right, window.Bottom));
        }
        foreach (var layer in layers)
            Show(canvas, layer, Bitmaps.Get(layer, layer.Bounds, layer.Draw));
    }

    void Surround(Canvas canvas, SKRect side) =>
        canvas.Draw(
            Bitmaps.Get((scenery, "side"), side, target => scenery.DrawSurround(target, Screen.Window))
        );

    static void Show(Canvas canvas, Layer layer, Bitmap bitmap)
    {
        if (layer.Motion is not { } motion)
        {
            canvas.Draw(bitmap);
            return;
        }
        var (place, opacity) = motion.At((float)Clock.Now);
        var live = canvas.Live;
        live.Concat(in place);
        paint.Color = SKColors.White.Fade(opacity * canvas.Alpha);
        paint.BlendMode = layer.Blend;
        live.DrawImage(bitmap.Image, bitmap.Bounds, place.IsIdentity ? copied : moved, paint);
    }
}
