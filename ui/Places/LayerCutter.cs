namespace MorvellanUI;

/// <summary>Records drawing into separate still and moving layers.</summary>
public sealed class LayerCutter
{
    readonly SKRect frame;
    readonly List<SceneryLayer> layers = [];
    SKPictureRecorder recorder = new();
    int stillIndex;

    public LayerCutter(SKRect frame)
    {
        this.frame = frame;
        Still = Begin(recorder, frame);
    }

    /// <summary>The canvas of the current still layer.</summary>
    public SKCanvas Still { get; private set; }

    public void Move(LayerMotion motion, SKBlendMode blend, Action<SKCanvas> draw)
    {
        // A layer that changes position can bring in content from outside the frame.
        int margin = motion.Kind is MotionKind.Breathe or MotionKind.Blink ? 0 : 300;
        using var moving = new SKPictureRecorder();
        var canvas = Begin(moving, SKRect.Inflate(frame, margin, margin));
        var from = Still.TotalMatrix;
        canvas.SetMatrix(from);
        draw(canvas);
        Add(layers.Count, moving, motion.Transformed(from), blend);
    }

    /// <summary>Starts a new still layer above all moving layers so far.</summary>
    public void Cover()
    {
        Finish();
        stillIndex = layers.Count;
        recorder = new();
        Still = Begin(recorder, frame);
    }

    public List<SceneryLayer> Finish()
    {
        Add(stillIndex, recorder);
        recorder.Dispose();
        return layers;
    }

    /// <summary>
    /// Starts recording with an R-tree, which gives the finished picture tight bounds.
    /// </summary>
    static SKCanvas Begin(SKPictureRecorder recorder, SKRect area)
    {
        var canvas = recorder.BeginRecording(area, useRTree: true);
        canvas.ClipRect(area);
        return canvas;
    }

    void Add(
        int at,
        SKPictureRecorder drawn,
        LayerMotion? motion = null,
        SKBlendMode blend = SKBlendMode.SrcOver
    )
    {
        var picture = drawn.EndRecording();
        if (!picture.CullRect.IsEmpty)
            layers.Insert(at, new(picture, motion, blend));
    }
}
