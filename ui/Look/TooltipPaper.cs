namespace MorvellanUI;

/// <summary>
/// A note on night paper, which may point at what it explains, so that it never reads as part of
/// the page.
/// </summary>
public sealed class TooltipPaper : Cutout
{
    /// <summary>where its pointer stands, from its left edge</summary>
    public float? PointerX
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>how far its pointer leans to the right</summary>
    public float Lean
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>whether it lies below what it explains</summary>
    public bool PointsUp
    {
        get;
        set => Change(ref field, value);
    } = true;

    protected override float Margin => 56;

    protected override object Look => (PointerX, Lean, PointsUp);

    protected override void Paint(SKCanvas canvas)
    {
        var note = Scissors.Box(Bounds, 22);
        var (root, tip) = PointsUp ? (2, -24f) : (Height - 2, Height + 24);
        if (PointerX is { } x)
            note = note.Join(Scissors.Poly((x - 24, root), (x + 24, root), (x + Lean, tip)));
        canvas.Lay(note, Rgb(0x21506a), Rgb(0x12344a), LampHigh.Fade(.75f), 2.5f, 10, 18, .7f);
    }
}
