namespace MorvellanUI;

/// <summary>
/// The book cover on the title screen. While it opens, a snapshot replaces the animated scenery.
/// </summary>
sealed class BookCover : Node
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SceneryView view = new(OpenCover.Cover);
    Bitmap? snapshot;

    /// <summary>From 0 (ajar) to 1 (fully open).</summary>
    public float Opening
    {
        get;
        set
        {
            field = value;
            snapshot = value > 0 ? snapshot ?? view.Photograph(OpenCover.Cover.Frame) : null;
            view.Active = snapshot == null;
        }
    }

    protected override Node[] Nodes => [view];

    protected override void Draw(Canvas canvas)
    {
        // The light hides the open cover, which must not reappear while the title fades out.
        if (snapshot == null || Opening >= 1)
            return;
        var target = canvas.Live;
        target.Concat(OpenCover.Opened(Opening));
        target.DrawImage(snapshot.Image, snapshot.Bounds, smooth);
    }
}
