using MorvellanEngine;

namespace MorvellanUI;

/// Cards below each other. Those that no longer fit begin a new column.
public sealed class TooltipStrip : Node
{
    const float Gap = 14,
        PointerRoom = 30,
        MaxHeight = 1300;

    protected override void Arrange()
    {
        float x = 0,
            y = PointerRoom,
            width = 0,
            height = 0;
        foreach (var card in Children)
        {
            if (y > PointerRoom && y + card.Height > MaxHeight)
                (x, y, width) = (x + width + Gap, PointerRoom, 0);
            card.Pivot = Vec2.Zero;
            card.At = (x, y);
            y += card.Height + Gap;
            width = MathF.Max(width, card.Width);
            height = MathF.Max(height, y - Gap);
        }
        Size = (x + width, height + PointerRoom);
    }
}
