namespace MorvellanUI;

/// <summary>
/// The background of a tooltip, with an optional pointer. It is dark so that it never looks like
/// part of the page.
/// </summary>
[Paper]
[Allows(LayoutFault.Hanging, "Its pointer sticks out")]
public sealed class TooltipPaper : Cutout
{
    /// <summary>The pointer's distance from the left edge, or null for no pointer.</summary>
    public float? PointerX
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>How far the pointer's tip is shifted to the right.</summary>
    public float Lean
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// Whether the pointer is on the upper edge, for a tooltip below its subject.
    /// </summary>
    public bool PointsUp
    {
        get;
        set => Change(ref field, value);
    } = true;

    protected override float Margin => 56;

    protected override object BitmapKey => (PointerX, Lean, PointsUp);

    protected override void Paint(SKCanvas canvas)
    {
        var note = Shapes.Box(Bounds, 22);
        var (root, tip) = PointsUp ? (2, -24f) : (Height - 2, Height + 24);
        if (PointerX is { } x)
            note = note.Join(Shapes.Poly((x - 24, root), (x + 24, root), (x + Lean, tip)));
        canvas.Lay(note, Rgb(0x21506a), Rgb(0x12344a), LampHigh.Fade(.75f), 2.5f, 10, 18, .7f);
    }
}
