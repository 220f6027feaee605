namespace MorvellanUI;

/// <summary>
/// The large icon of a rune or a snack: lit in the colour of its grade, or faded while it is not
/// owned.
/// </summary>
public abstract class GradeIcon : Button, IExplained
{
    protected enum Mark
    {
        None,
        Locked,
        Equipped,
        InStock,
        Checked,
        GradeUp,
    }

    protected readonly Label amount = Labels.Amount((2, -6));
    readonly Drawing frame;
    readonly Drawing<Mark> mark;

    protected GradeIcon(float side, Action<SKCanvas, SKRect> paintFrame)
    {
        frame = new Drawing(paintFrame, 56) { Active = false }.Filling();
        mark = MarkAt((.9f, .1f), Mark.None, side);
        (Size, amount.Anchor) = ((side, side), Vec2.One);
    }

    public bool IsSelected
    {
        get => frame.Active;
        set => frame.Active = value;
    }

    /// <summary>The small disc on the upper right corner.</summary>
    protected Mark CornerMark
    {
        set => (mark.Value, mark.Active) = (value, value != Mark.None);
    }

    protected abstract Node Body { get; }

    protected override Node[] Nodes => [frame, Body, amount, mark];

    public abstract void Explain(STooltip info);

    public void ShowTooltip() => TooltipManager.Instance?.ShowTooltipGameObject(this);

    /// <summary>Drops the icon into its slot.</summary>
    public void PlayEquip()
    {
        SoundPlayer.Instance?.PlayUISound(Sounds.Star);
        Scale = (1.4f, 1.4f);
        this.ScaleTo(1, .25f, Ease.BackOut).InRealTime();
    }

    /// <summary>A small disc on the edge of an icon, hidden at first.</summary>
    protected static Drawing<Mark> MarkAt(Vec2 anchor, Mark mark, float side) =>
        new(PaintMark, mark, 10)
        {
            Anchor = anchor,
            Size = Vec2.One * side * .36f,
            Active = false,
        };

    static void PaintMark(SKCanvas canvas, SKRect box, Mark mark)
    {
        if (mark == Mark.Locked)
        {
            canvas.Sticker("padlock", box.Width * .1f, box.Width * .1f, box.Width * .8f, Haze, Ink);
            return;
        }
        bool isGreen = mark is Mark.Equipped or Mark.GradeUp;
        var (high, low) = isGreen ? (Gain, GainLow) : (Lamp, LampLow);
        canvas.Lay(Box(box, box.MidX), high, low, Cream, 2, 2, 3, .5f);
        if (mark == Mark.InStock)
            return;
        string icon = mark == Mark.GradeUp ? "upgrade" : "check-mark";
        canvas.Sticker(
            icon,
            box.Width * .19f,
            box.Width * .19f,
            box.Width * .62f,
            isGreen ? Cream : LampText
        );
    }
}
