namespace MorvellanUI;

partial class LibraryGrid<T>
{
    const int ChoicesInLine = 3;

    const float RowWidth = 984,
        Gap = 18;

    readonly FilterChoice[] choices;
    readonly SearchField search = new();
    readonly ListView<T[]> list;
    readonly EmptyState empty;

    public LibraryGrid(ELibraryTab tab, IEnumerable<T> items, params LibraryFilter<T>[] filters)
    {
        (this.items, this.filters) = ([.. items], filters);
        choices = [.. filters.Select(static filter => new FilterChoice(filter.Terms))];
        list = LibraryLayout.List<T[]>(() => new Line(Columns), Gap);
        empty = LibraryLayout.Empty($"Library/#No{tab}", "Loadout/#NoMatch");
        // A choice that the line has no room for stands above the page.
        foreach (var extra in choices.Skip(ChoicesInLine))
            (extra.At, extra.Size) = ((208, LobbyLibrary.LeafTop - 62), (320, 80));
    }

    public int Columns { get; init; } = 3;

    protected override Node[] Nodes =>
        [
            list,
            empty,
            LibraryLayout.Filters([.. choices.Take(ChoicesInLine), search]),
            .. choices.Skip(ChoicesInLine),
        ];

    sealed class Line : Cell<T[]>
    {
        readonly LibraryCell[] cells;

        public Line(int columns)
        {
            float step = (RowWidth + Gap) / columns;
            cells =
            [
                .. Enumerable
                    .Range(0, columns)
                    .Select(i => new LibraryCell(step - Gap)
                    {
                        Pivot = Vec2.Zero,
                        At = (i * step, 0),
                    }),
            ];
            Size = (RowWidth, cells[0].Height);
        }

        protected override Node[] Nodes => cells;

        protected override void Show()
        {
            foreach (var (i, cell) in cells.Index())
                if (cell.Active = i < Item.Length)
                    cell.Init(Item[i]);
            Size = (RowWidth, cells.Take(Item.Length).Max(static cell => cell.NeededHeight));
            foreach (var cell in cells)
                cell.Size = (cell.Width, Height);
        }
    }
}

/// <summary>Where the filters, the list and the empty state of a tab stand.</summary>
static class LibraryLayout
{
    public static Filters Filters(params Node[] controls) =>
        new(LobbyLibrary.LeafTop + 82, controls);

    public static ListView<T> List<T>(Func<Cell<T>> makeCell, float spacing)
        where T : notnull
    {
        var list = new ListView<T>(makeCell)
        {
            Spacing = spacing,
            PaddingStart = 14,
            PaddingEnd = 60,
            Children = [new ScrollThumb()],
        };
        list.Fill(left: 24, top: LobbyLibrary.LeafTop + 134, right: 24, bottom: 130);
        return list;
    }

    public static EmptyState Empty(string titleTerm, string hintTerm) =>
        new(titleTerm, hintTerm) { At = (540, 1170), Active = false };
}
