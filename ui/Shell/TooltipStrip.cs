using MorvellanEngine;

namespace MorvellanUI;

/// Cards below each other, in two columns when they are many.
public sealed class TooltipStrip : Node
{
    const float Gap = 14,
        PointerRoom = 32,
        ColumnHeight = 900;

    /// it lies above what it explains, so its columns end at the same height
    public bool IsAbove { get; set; }

    /// points from its nearest card at a place, counted from its left edge
    public void PointAt(float x)
    {
        foreach (var card in Children.OfType<TooltipBox>())
            card.PointerX = null;
        var nearest = IsAbove
            ? Children.LastOrDefault(card => card.At.X == 0)
            : Children.FirstOrDefault();
        if (nearest is not TooltipBox box)
            return;
        box.PointsUp = !IsAbove;
        box.PointerX = Math.Clamp(x, 46, box.Width - 46);
    }

    protected override void Arrange()
    {
        float total = Children.Sum(card => card.Height + Gap),
            most = total > ColumnHeight ? total / 2 : total;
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
            x += column.Max(static card => card.Width) + Gap;
        }
        Size = (x - Gap, height + 2 * PointerRoom);
    }

    static float HeightOf(List<Node> column) =>
        column.Sum(static card => card.Height + Gap) - Gap;
}
