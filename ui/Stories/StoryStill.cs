namespace MorvellanUI;

/// <summary>A story's still picture, cropped to fill the node.</summary>
public sealed class StoryStill(VideoAndCaption story) : Cutout
{
    public VideoAndCaption Story
    {
        get;
        set => Change(ref field, value);
    } = story;

    /// <summary>The radius of the corners.</summary>
    public float Round { get; init; }

    protected override object BitmapKey => (Story.screenshotTex, Round);

    protected override Painting Painting => Painting.InBackground;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.ClipPath(Box(Bounds, Round), antialias: true);
        Story.screenshotTex?.Paint(canvas, Size);
    }
}
