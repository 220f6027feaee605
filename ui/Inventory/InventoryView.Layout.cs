/*
 * Places the inventory bar's paper, grid, fold buttons and relic count. Fill later puts cells in
 * the grid, and ShowRelics resizes the paper to the number of rows.
 */
namespace MorvellanUI;

partial class InventoryView
{
    /// <summary>
    /// One row needs 96 + 66 + 14.5 + 13 = 189.5, so BarHeight only counts as the least height when
    /// there are no rows.
    /// </summary>
    const float BarHeight = 182,
        RowsTop = 96,
        CellSide = 66,
        Gap = 14.5f,
        Foot = 13,
        OneRowHeight = RowsTop + CellSide + Gap + Foot;

    readonly Valance paper = new()
    {
        At = (540, 0),
        Pivot = (.5f, 0),
        Size = (Screen.Width, BarHeight),
    };
    readonly Grid things = new()
    {
        At = (24, RowsTop),
        Pivot = Vec2.Zero,
        Size = (952, CellSide),
    };
    readonly RoundButton openRelic = FoldButton("openRelic", "Icon/stack"),
        closeRelic = FoldButton("closeRelic", "Icon/contract");

    [Allows(LayoutFault.OverEdge, "The number stands on the button's corner")]
    [Allows(LayoutFault.Overlap, "The number stands on the button's corner")]
    readonly Label relicCount = new()
    {
        At = (1054, 166),
        Size = (80, 40),
        Pivot = (1, 1),
        Face = Fonts.Title,
        TextSize = 28,
        Outline = 4,
        Align = (1, 1),
    };

    protected override Node[] Nodes => [paper, things, openRelic, closeRelic, relicCount];

    /// <summary>
    /// Both buttons get the same place, since ShowRelics makes one active exactly when the other is
    /// not.
    /// </summary>
    static RoundButton FoldButton(string name, string icon) =>
        new()
        {
            Name = name,
            At = (1020, 129),
            Size = (54, 54),
            Icon = icon,
        };
}
