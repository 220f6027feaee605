namespace MorvellanUI;

/// <summary>A story's still picture, cropped to fill the node.</summary>
public sealed class StoryStill(VideoAndCaption story) : Cutout
{
    static long lastPainted = -1;

    public VideoAndCaption Story
    {
        get;
        set => Change(ref field, value);
    } = story;

    /// <summary>The radius of the corners.</summary>
    public float Round { get; init; }

    protected override object Look => (Story.screenshotTex, Round);

    protected override void Paint(SKCanvas canvas)
    {
        lastPainted = Clock.Frame;
        canvas.ClipPath(Box(Bounds, Round), antialias: true);
        Story.screenshotTex?.Paint(canvas, Size);
    }

    /// <summary>A still is a whole scene and slow to paint, so one is painted per frame.</summary>
    protected override void Draw(Canvas canvas)
    {
        if (!IsReady && lastPainted == Clock.Frame)
            return;
        base.Draw(canvas);
    }
}
