using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The directions in which a node takes its size from its content.</summary>
[Flags]
public enum Fit
{
    None = 0,
    Width = 1,
    Height = 2,
    Both = 3,
}

/// <summary>
/// Arranges its active children in a line or a grid, and optionally fits its own size to them.
/// </summary>
public abstract class Group : Node
{
    /// <summary>
    /// The space between the group's edges and its children: left, top, right, bottom.
    /// </summary>
    public SKRect Padding
    {
        get;
        set => Change(ref field, value);
    }

    public Vec2 Spacing
    {
        get;
        set => Change(ref field, value);
    }

    public Fit Fit { get; set; }

    /// <summary>
    /// How children are aligned in the free space, from (0, 0) at the upper left to (1, 1).
    /// </summary>
    public Vec2 Align { get; set; }

    protected IEnumerable<Node> Shown => Children.Where(static child => child.Active);

    protected Vec2 Inside =>
        (Width - Padding.Left - Padding.Right, Height - Padding.Top - Padding.Bottom);

    protected void FitTo(Vec2 content)
    {
        float width = content.X + Padding.Left + Padding.Right,
            height = content.Y + Padding.Top + Padding.Bottom;
        Size = (Fit.HasFlag(Fit.Width) ? width : Size.X, Fit.HasFlag(Fit.Height) ? height : Size.Y);
    }

    /// <summary>
    /// Requests a layout only if the value differs, because parents set these properties again
    /// every time they arrange themselves.
    /// </summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Unsettle();
    }

    /// <summary>Positions a child's upper left corner, relative to the padded area.</summary>
    protected void Place(Node child, float x, float y)
    {
        child.Anchor = Vec2.Zero;
        child.At = (Padding.Left + x, Padding.Top + y) + child.Pivot * child.Size;
    }
}

/// <summary>Arranges its children from left to right.</summary>
public class Row : Group
{
    protected override void Arrange()
    {
        Vec2 content = (-Spacing.X, 0);
        foreach (var child in Shown)
            content = (content.X + child.Size.X + Spacing.X, MathF.Max(content.Y, child.Size.Y));
        content = (MathF.Max(0, content.X), content.Y);
        FitTo(content);
        float x = (Inside.X - content.X) * Align.X;
        foreach (var child in Shown)
        {
            Place(child, x, (Inside.Y - child.Size.Y) * Align.Y);
            x += child.Size.X + Spacing.X;
        }
    }
}

/// <summary>Arranges its children from top to bottom.</summary>
public class Column : Group
{
    /// <summary>Whether every child is made as wide as the column.</summary>
    public bool Stretches { get; set; }

    protected override void Arrange()
    {
        Vec2 content = (0, -Spacing.Y);
        foreach (var child in Shown)
        {
            if (Stretches)
                child.Size = (Inside.X, child.Size.Y);
            content = (MathF.Max(content.X, child.Size.X), content.Y + child.Size.Y + Spacing.Y);
        }
        content = (content.X, MathF.Max(0, content.Y));
        FitTo(content);
        float y = (Inside.Y - content.Y) * Align.Y;
        foreach (var child in Shown)
        {
            Place(child, (Inside.X - child.Size.X) * Align.X, y);
            y += child.Size.Y + Spacing.Y;
        }
    }
}

/// <summary>Arranges its children in equal cells, row by row.</summary>
public class Grid : Group
{
    public Vec2 CellSize
    {
        get;
        set => Change(ref field, value);
    } = (100, 100);

    /// <summary>The number of cells per row, or 0 for as many as fit.</summary>
    public int Columns
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// The number of cells that the width has room for. Cells that fill it exactly may miss the last
    /// one by a rounding error.
    /// </summary>
    public int Room => (int)((Inside.X + Spacing.X) / (CellSize.X + Spacing.X) + .001f);

    /// <summary>The number of cells that stand in a row.</summary>
    public int PerRow => Columns > 0 ? Columns : Math.Max(1, Room);

    protected override void Arrange()
    {
        var shown = Shown.ToArray();
        var step = CellSize + Spacing;
        int columns = PerRow,
            used = Math.Min(columns, shown.Length),
            rows = (shown.Length + columns - 1) / columns;
        var content = shown.Length == 0 ? Vec2.Zero : new Vec2(used, rows) * step - Spacing;
        FitTo(content);
        var corner = (Inside - content) * Align;
        for (int i = 0; i < shown.Length; i++)
        {
            shown[i].Size = CellSize;
            Place(shown[i], corner.X + i % columns * step.X, corner.Y + i / columns * step.Y);
        }
    }
}
