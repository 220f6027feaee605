namespace MorvellanUI;

partial class InventoryView
{
    const float BarHeight = 182,
        CellSide = 66,
        Gap = 14.5f;
    const int MaxRows = 5;

    readonly Valance paper = new()
    {
        At = (540, 0),
        Pivot = (.5f, 0),
        Size = (Screen.Width, BarHeight),
    };
    readonly Grid things = new()
    {
        At = (24, 96),
        Pivot = Vec2.Zero,
        Size = (952, MaxRows * (CellSide + Gap) - Gap),
    };
    readonly RoundButton openRelics = new()
    {
        At = (1020, 129),
        Size = (54, 54),
        Icon = "Icon/stack",
        Active = false,
    };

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

    protected override Node[] Nodes => [paper, things, openRelics, relicCount];
}
