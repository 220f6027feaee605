namespace MorvellanUI;

/// <summary>
/// The paper of a row in a list, and the parent of the row's content. Only a row that is given
/// IsTouchable takes clicks.
/// </summary>
public class ListRow : Button
{
    readonly Drawing<(bool IsOdd, bool IsLit)> paper = new Drawing<(bool, bool)>(
        Paint,
        default,
        20
    ).Filling();

    public ListRow() => (Size, IsTouchable) = ((984, 104), false);

    /// <summary>Rows take two papers in turn.</summary>
    public bool IsOdd
    {
        get;
        set => paper.Value = ((field = value) && !IsLit, IsLit);
    }

    /// <summary>Whether the row is chosen or has something ready.</summary>
    public bool IsLit
    {
        get => paper.Value.IsLit;
        set => paper.Value = (IsOdd && !value, value);
    }

    protected override Node[] Nodes => [paper];

    static void Paint(SKCanvas canvas, SKRect box, (bool IsOdd, bool IsLit) look)
    {
        var slip = Bitten(box, 12);
        var (high, low) =
            look.IsLit ? (Rgb(0xfff6d8), Rgb(0xffdc94))
            : look.IsOdd ? (Rgb(0xf6e6c4), Rgb(0xefd9b0))
            : (Rgb(0xfffbf0), Rgb(0xfcf0d8));
        if (look.IsLit)
            canvas.Glow(slip, LampLow.Fade(.7f), 8);
        canvas.Lay(slip, high, low, SKColors.White, 2.5f, 3, 4, .3f);
        canvas.Rim(slip, look.IsLit ? LampLow : PageEdge.Fade(.5f), look.IsLit ? 3.5f : 2);
    }
}

/// <summary>The stitched outline of a row that is still empty.</summary>
public class FreeRow : Cutout
{
    public FreeRow() => Size = (920, 104);

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Tint(Box(Bounds, 18), PageEdge.Fade(.16f));
        canvas.Stitch(Box(SKRect.Inflate(Bounds, -2, -2), 18), PageEdge);
    }
}
