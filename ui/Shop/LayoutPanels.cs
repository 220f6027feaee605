namespace MorvellanUI;

/// <summary>Tiles in rows, each of which stands on a shelf.</summary>
public sealed class GridLayoutPanel : Node, IInitByJson
{
    readonly Node shelves = new() { At = ((ShopWidgets.Width - Screen.Width) / 2, 0) };
    readonly Grid grid = new()
    {
        Pivot = Vec2.Zero,
        Size = (ShopWidgets.Width, 0),
        Fit = Fit.Height,
        CellSize = (332, 384),
        Spacing = (18, 44),
        Padding = new(0, 0, 0, 30),
        Columns = 3,
        Align = (.5f, 0),
    };

    protected override Node[] Nodes => [shelves, grid];

    public void Initialize(ShopNode node)
    {
        if (node.Numbers("itemSize", 2) is [var width, var height])
            grid.CellSize = (width, height);
        if (node.Numbers("itemSpacing", 2) is [var across, var down])
            grid.Spacing = (across, down);
        if (node["columns"].Whole is > 0 and var columns)
            grid.Columns = (int)columns;
        LayoutPanels.Fill(grid, node);
        int tiles = grid.Children.Count(tile => tile.Active);
        for (int row = 0; row * grid.Columns < tiles; row++)
        {
            float foot =
                grid.Padding.Top + row * (grid.CellSize.Y + grid.Spacing.Y) + grid.CellSize.Y;
            shelves.Add(new Shelf(foot - 2));
        }
        Active = tiles > 0;
    }

    protected override void Arrange() => Size = grid.Size;
}

public sealed class VerticalLayoutPanel : Column, IInitByJson
{
    public VerticalLayoutPanel() => (Fit, Align, Spacing) = (Fit.Both, (.5f, 0), (0, 20));

    public void Initialize(ShopNode node)
    {
        if (node["itemSpacing"].Number is { } spacing)
            Spacing = (0, (float)spacing);
        LayoutPanels.Fill(this, node);
        Active = Shown.Any();
    }
}

static class LayoutPanels
{
    /// <summary>A panel shows the last node of its content first.</summary>
    public static void Fill(Group panel, ShopNode node)
    {
        if (node.Numbers("padding", 4) is [var left, var right, var top, var bottom])
            panel.Padding = new(left, top, right, bottom);
        ShopWidgets.AddAll(
            panel,
            node.Content.Reverse().Where(child => ClientData.IsSnackUnlocked || !HoldsSnacks(child))
        );
    }

    static bool HoldsSnacks(ShopNode node) =>
        NamesSnacks(node.Name)
        || node.Name.Contains("morvellan_daily_freebox", StringComparison.OrdinalIgnoreCase)
        || node["auxDescription"] is System.Text.Json.Nodes.JsonArray terms
            && terms.Any(term => NamesSnacks(term.Text));

    static bool NamesSnacks(string? text) =>
        text?.Contains("snack", StringComparison.OrdinalIgnoreCase) == true;
}
