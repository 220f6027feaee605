namespace MorvellanUI;

partial class PickGrid
{
    static readonly string[] colours = ["AllColours", "Red", "Blue", "Yellow", "Passive"];

    readonly PageLeaf leaf;
    readonly FilterChoice mainFilter,
        subFilter;
    readonly SearchField search = new();
    readonly Filters filters;
    readonly GridView<PickItem> grid;
    readonly EmptyState empty;

    /// <summary>The page reaches from this height down to the bottom of the screen.</summary>
    public PickGrid(PickKind kind, float top)
    {
        Fill();
        bool isSpells = kind == PickKind.Spells;
        leaf = new(top);
        mainFilter = isSpells
            ? new(colours.Select(name => "Loadout/#" + name))
            : new(
                "Loadout/#AllTiers",
                "Common/#Droptype_Low",
                "Common/#Droptype_Mid",
                "Common/#Droptype_Top"
            );
        subFilter = new($"Loadout/#All{kind}", "Loadout/#Starred");
        filters = new(top + 78, mainFilter, subFilter, search);
        grid = new(() => new CellView(this, isSpells ? new SpellCellView() : new RelicCellView()))
        {
            Columns = isSpells ? 4 : 6,
            Gap = isSpells ? 18 : 16,
            Spacing = 20,
            PaddingStart = 18,
            PaddingEnd = 44,
            Children = [new ScrollThumb()],
        };
        grid.Fill(left: 24, top: top + 124, right: 24, bottom: 130);
        empty = new($"Loadout/#No{kind}", "Loadout/#NoMatch")
        {
            At = (540, top / 2 + 960),
            Active = false,
        };
    }

    protected override Node[] Nodes => [leaf, grid, empty, filters];
}
