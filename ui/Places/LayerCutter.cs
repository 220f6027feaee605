namespace MorvellanUI;

/// <summary>Cuts a picture into layers while it is being drawn.</summary>
public sealed class LayerCutter
{
    readonly SKRect frame;
    readonly List<Layer> layers = [];
    SKPictureRecorder recorder = new();
    int place;

    public LayerCutter(SKRect frame)
    {
        this.frame = frame;
        Still = Begin(recorder, frame);
    }

    /// <summary>where everything is drawn that stands still</summary>
    public SKCanvas Still { get; private set; }

    public void Move(Motion motion, SKBlendMode blend, Action<SKCanvas> draw)
    {
        // what changes its place may come from beyond the frame
        int beyond = motion.Move is MorvellanUI.Move.Breathe or MorvellanUI.Move.Blink ? 0 : 300;
        using var moving = new SKPictureRecorder();
        var canvas = Begin(moving, SKRect.Inflate(frame, beyond, beyond));
        var from = Still.TotalMatrix;
        canvas.SetMatrix(from);
        draw(canvas);
        Add(layers.Count, moving, motion.Seen(from), blend);
    }

    /// <summary>begins a new still layer, above all that move so far</summary>
    public void Cover()
    {
        Finish();
        place = layers.Count;
        recorder = new();
        Still = Begin(recorder, frame);
    }

    public List<Layer> Finish()
    {
        Add(place, recorder);
        recorder.Dispose();
        return layers;
    }

    /// <summary>with a tree of what is drawn, the finished picture knows its own bounds</summary>
    static SKCanvas Begin(SKPictureRecorder recorder, SKRect area)
    {
        var canvas = recorder.BeginRecording(area, useRTree: true);
        canvas.ClipRect(area);
        return canvas;
    }

    void Add(
        int at,
        SKPictureRecorder drawn,
        Motion? motion = null,
        SKBlendMode blend = SKBlendMode.SrcOver
    )
    {
        var picture = drawn.EndRecording();
        if (!picture.CullRect.IsEmpty)
            layers.Insert(at, new(picture, motion, blend));
    }
}
