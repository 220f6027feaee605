namespace MorvellanUI;

/// <summary>
/// The cover of the title's book with its little world. It stands still while it is being turned.
/// </summary>
sealed class BookCover : Node
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SceneryView view = new(OpenCover.Cover);
    Bitmap? still;

    /// <summary>from 0, ajar, to 1</summary>
    public float Opening
    {
        get;
        set
        {
            field = value;
            still = value > 0 ? still ?? view.Photograph(OpenCover.Cover.Frame) : null;
            view.Active = still == null;
        }
    }

    protected override Node[] Nodes => [view];

    protected override void Draw(Canvas canvas)
    {
        if (still == null)
            return;
        var target = canvas.Live;
        target.Concat(OpenCover.Opened(Opening));
        target.DrawImage(still.Image, still.Bounds, smooth);
    }
}
