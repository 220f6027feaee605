namespace MorvellanUI;

/// <summary>A rune in full colour on its stone, with a small stone for each added option.</summary>
public sealed class RuneStone(float side = 124) : GradeIcon(side, PaintFrame)
{
    readonly RuneHexagon stone = new RuneHexagon(isLit: true) { IsTouchable = false }.Filling();

    /// <summary>Null while the icon is empty.</summary>
    public string? Id { get; private set; }
    public int Rank { get; private set; } = -1;

    /// <summary>The entry of the rune's head option.</summary>
    public SRune? Info => RuneManager.GetHeadInfo(Id);

    public Rune.EState State
    {
        get;
        set
        {
            field = value;
            stone.IsFaded = value is Rune.EState.Locked or Rune.EState.Invalid;
            stone.Alpha = stone.IsFaded ? .55f : 1;
            CornerMark = value switch
            {
                Rune.EState.Locked => Mark.Locked,
                Rune.EState.Equipped => Mark.Equipped,
                Rune.EState.InStock => Mark.InStock,
                _ => Mark.None,
            };
        }
    }

    protected override Node Body => stone;

    /// <summary>Does nothing without an id. The count shows from 2 on.</summary>
    public void Init(string? id, int rank, Rune.EState state = Rune.EState.Normal, int count = 1)
    {
        if (id == null)
            return;
        if (id != Id)
            stone.Rune = Id = id;
        (Rank, stone.Rank, State, Active) = (rank, rank, state, true);
        amount.Text = count > 1 ? $"x{count}" : "";
        // Added options take the lower edge.
        amount.Anchor = (1, RuneDef.GetLiveAdditionalOptionsCount(id) > 1 ? .62f : 1);
    }

    /// <summary>Hides the icon until the next <see cref="Init"/>.</summary>
    public void SetEmpty() => (Id, Rank, Active) = (null, -1, false);

    public override void Explain(STooltip info)
    {
        if (Id != null)
            info.runes.Add((Id, Rank));
    }

    static void PaintFrame(SKCanvas canvas, SKRect box) =>
        canvas.LampFrame(PagePaper.Hexagon(box, box.Width * .7f));
}
