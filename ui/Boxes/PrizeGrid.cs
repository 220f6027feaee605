namespace MorvellanUI;

/// <summary>
/// Arranges cards of one size in centred rows, as many across as a popup holds, and fits its height
/// to them.
/// </summary>
public sealed class PrizeGrid : Node
{
    const float Gap = 14;

    public PrizeGrid() => Size = (984, 0);

    public IEnumerable<BoxCard> Cards => Children.OfType<BoxCard>();

    protected override void Arrange()
    {
        if (Cards.FirstOrDefault() is not { } first)
            return;
        var step = first.Size + (Gap, Gap);
        var rows = Cards.Chunk((int)(Width / step.X)).ToArray();
        foreach (var (y, row) in rows.Index())
        foreach (var (x, card) in row.Index())
            card.At = (Width / 2, 0) + step * new Vec2(x - (row.Length - 1) / 2f, y + .5f);
        Size = (Width, step.Y * rows.Length);
    }
}
