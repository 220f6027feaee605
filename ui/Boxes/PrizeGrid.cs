namespace MorvellanUI;

/// <summary>
/// Arranges cards of one size in as few centred and even rows as a popup allows, and fits its
/// height to them.
/// </summary>
[Allows(LayoutFault.Gap, "Any number of prizes can come")]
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
        float count = Cards.Count(),
            rowCount = MathF.Ceiling(count / MathF.Floor(Width / step.X));
        var rows = Cards.Chunk((int)MathF.Ceiling(count / rowCount)).ToArray();
        foreach (var (y, row) in rows.Index())
        foreach (var (x, card) in row.Index())
            card.At = (Width / 2, 0) + step * new Vec2(x - (row.Length - 1) / 2f, y + .5f);
        Size = (Width, step.Y * rows.Length);
    }
}
