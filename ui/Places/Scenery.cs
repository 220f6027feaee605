using SkiaSharp;

namespace MorvellanUI.Places;

/// A picture of a place, `top` to `bottom` on the screen. Drawing it takes a few hundred
/// milliseconds: let each layer be drawn once, into a bitmap of its bounds.
public sealed class Scenery(
    Palette colours,
    Action<Pile> lay,
    float top = 0,
    float bottom = Scenery.Height
)
{
    public const float Width = 1080,
        Height = 1920;

    public Palette Colours => colours;

    /// the part of the screen that the picture fills
    public SKRect Frame { get; } = new(0, top, Width, bottom);

    /// the whole picture at rest
    public void Draw(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(Frame);
        lay(new(canvas, colours, top, bottom));
        canvas.Restore();
    }

    /// the picture from back to front, what moves apart from what stands still
    public List<Layer> Layers()
    {
        var layers = new LayerCutter(Frame);
        lay(new(layers.Still, colours, top, bottom, layers));
        return layers.Finish();
    }
}

/// A part of a picture with its place on the screen. Without a motion it stands still. `Blend` is
/// for laying it over what is below: light that falls on things adds to them.
public sealed class Layer(
    SKPicture picture,
    Motion? motion = null,
    SKBlendMode blend = SKBlendMode.SrcOver
)
{
    public SKRectI Bounds { get; } = SKRectI.Ceiling(picture.CullRect, true);

    public Motion? Motion => motion;

    public SKBlendMode Blend => blend;

    public void Draw(SKCanvas canvas) => canvas.DrawPicture(picture);
}

/// Cuts a picture into layers while it is being drawn.
public sealed class LayerCutter
{
    readonly SKRect frame;
    readonly List<Layer> layers = [];
    SKPictureRecorder recorder = new();
    int place;

    public LayerCutter(SKRect frame)
    {
        this.frame = frame;
        Still = recorder.BeginRecording(frame, true);
    }

    /// where everything is drawn that stands still
    public SKCanvas Still { get; private set; }

    public void Move(Motion motion, SKBlendMode blend, Action<SKCanvas> draw)
    {
        // what changes its place may come from beyond the frame
        int beyond = motion.Move is Places.Move.Breathe or Places.Move.Blink ? 0 : 300;
        using var moving = new SKPictureRecorder();
        var canvas = moving.BeginRecording(SKRect.Inflate(frame, beyond, beyond), true);
        var from = Still.TotalMatrix;
        canvas.SetMatrix(from);
        draw(canvas);
        var picture = moving.EndRecording();
        if (!picture.CullRect.IsEmpty)
            layers.Add(new(picture, motion.Seen(from), blend));
    }

    /// begins a new still layer, above all that move so far
    public void Cover()
    {
        Finish();
        place = layers.Count;
        recorder = new();
        Still = recorder.BeginRecording(frame, true);
    }

    public List<Layer> Finish()
    {
        layers.Insert(place, new(recorder.EndRecording()));
        recorder.Dispose();
        return layers;
    }
}
