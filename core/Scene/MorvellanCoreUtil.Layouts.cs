namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// If the children no longer fit, shrinks the cells so that a row holds one more.
    /// </summary>
    public static void FitCells(Grid container, int minSize)
    {
        var (width, height) = container.Extent;
        if (width <= 0 || height <= 0)
            return;
        var (cell, spacing) = (container.CellSize, container.Spacing);
        int columns = container.Room,
            rows = (int)((height + spacing.Y) / (spacing.Y + cell.Y));
        if (container.Children.Count <= columns * rows)
            return;
        float side = MathF.Min(MathF.Truncate(cell.X), MathF.Floor(width / (columns + 1))),
            free = width - side * (columns + 1),
            gap = columns > 0 ? MathF.Max(0, free / columns) : 0,
            size = MathF.Max(side, minSize);
        container.Spacing = (gap, gap);
        container.CellSize = (size, size);
    }

    /// <summary>Scrolls vertically until the node is at the top of the view.</summary>
    public static void AnimateToGameObjectY(ScrollArea scrollRect, Node GO, float duration) =>
        scrollRect.ScrollTo((scrollRect.Offset.X, PlaceIn(scrollRect, GO).Y), duration);

    /// <summary>
    /// Scrolls horizontally to ratio times the offset that puts the node at the left of the view.
    /// </summary>
    public static void AnimateToGameObjectX(
        ScrollArea scrollRect,
        Node GO,
        float ratio,
        float duration
    ) => scrollRect.ScrollTo((PlaceIn(scrollRect, GO).X * ratio, scrollRect.Offset.Y), duration);

    static Vec2 PlaceIn(ScrollArea area, Node node) =>
        node.PointIn(area.Content, Vec2.Zero) * area.Content.Scale;
}

public static partial class MorvellanGameUtil
{
    /// <summary>Lays out a node and its descendants immediately, innermost first.</summary>
    public static void RefreshContentFitter(Node? rect) => rect?.Settle();
}
