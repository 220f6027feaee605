namespace MorvellanUI;

/// <summary>
/// A column of tooltip cards, split in two when too tall, and drawn as one cached picture.
/// </summary>
[Allows(LayoutFault.Untouchable, "Its cards are touched")]
public sealed class TooltipStrip : Collage, IPointerClick
{
    /// <summary>The room above and below the cards, which only a pointer fills.</summary>
    public const float PointerRoom = 32;

    /// <summary>From here on, something else can lie between a card and its subject.</summary>
    const float FarGap = 80;

    const float Gap = 14;

    bool isSplit;
    float parting;

    /// <summary>
    /// Whether the strip is above its focus, in which case the columns are bottom-aligned.
    /// </summary>
    public bool IsAbove { get; set; }

    /// <summary>The height from which on the cards stand in two columns.</summary>
    public float ColumnHeight { get; init; } = 900;

    /// <summary>
    /// Chooses two columns also for cards that would fit into one, and how much more than the usual
    /// gap lies between them.
    /// </summary>
    public void Split(bool isSplit, float parting = 0)
    {
        (this.isSplit, this.parting) = (isSplit, parting);
        Unsettle();
        Settle();
    }

    /// <summary>
    /// Aims the pointer of the nearest card at the focus, unless the card is beside it or far away.
    /// </summary>
    public void PointAt(SKRect focus)
    {
        var cards = Children.OfType<TooltipCard>();
        foreach (var card in cards)
            card.PointAtNothing();
        var nearest = IsAbove
            ? cards.LastOrDefault(card => card.At.X == 0)
            : cards.FirstOrDefault();
        if (nearest == null)
            return;
        var box = ToParent.MapRect(nearest.ToParent.MapRect(nearest.Bounds));
        float gap = IsAbove ? focus.Top - box.Bottom : box.Top - focus.Bottom;
        if (gap is >= 0 and < FarGap)
        {
            float scale = box.Width / nearest.Width;
            nearest.PointAt(
                (focus.Left - box.Left) / scale,
                (focus.Right - box.Left) / scale,
                !IsAbove
            );
        }
    }

    protected override void Arrange()
    {
        base.Arrange();
        float total = Children.Sum(card => card.Height + Gap),
            most = isSplit || total > ColumnHeight ? total / 2 : total;
        var columns = new List<List<Node>> { new() };
        float filled = 0;
        foreach (var card in Children)
        {
            if (filled + card.Height / 2 > most && columns.Count == 1)
            {
                columns.Add([]);
                filled = 0;
            }
            columns[^1].Add(card);
            filled += card.Height + Gap;
        }
        float height = columns.Max(HeightOf),
            x = 0;
        foreach (var column in columns)
        {
            float y = PointerRoom + (IsAbove ? height - HeightOf(column) : 0);
            foreach (var card in column)
            {
                (card.Pivot, card.At) = (Vec2.Zero, (x, y));
                y += card.Height + Gap;
            }
            x += column.Max(static card => card.Width) + Gap + parting;
        }
        Size = (x - Gap - parting, height + 2 * PointerRoom);
    }

    public bool InvitesClick => false;

    /// <summary>A click on a card that takes none itself closes what was asked for.</summary>
    public void OnPointerClick(PointerEvent touch)
    {
        if (TooltipManager.Instance is { HasOverlay: true })
            TooltipManager.ClearTooltips();
    }

    static float HeightOf(List<Node> column) => column.Sum(static card => card.Height + Gap) - Gap;
}
