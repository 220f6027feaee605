namespace MorvellanUI;

/// <summary>A thread that runs upwards from the middle of its parent's top edge.</summary>
[Allows(LayoutFault.Outside, "It hangs from above the window")]
sealed class PaperThread : Cutout
{
    public PaperThread()
    {
        Anchor = (.5f, 0);
        Pivot = (.5f, 1);
        At = (0, 6);
        Length = 200;
    }

    public float Length
    {
        get => Height;
        set => Size = (3, value);
    }

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.DrawColor(Ink.Fade(.78f));
        using var light = Paints.Fill(LampHigh.Fade(.7f));
        canvas.DrawRect(0, 0, 1.2f, Height, light);
    }
}
