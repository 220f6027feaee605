namespace MorvellanUI;

public enum EListOrder
{
    Name,
    BestFirst,
    BestLast,
    Kind,
}

/// <summary>
/// A leaf with the whole catalogue of something that the account collects in grades, and the
/// controls that filter, search and sort it. It fills the screen from its top down.
/// </summary>
public abstract class HoldingsList<T> : Node
    where T : class
{
    enum EMainFilter
    {
        All,
        Owned,
        Starred,
    }

    const float LineHeight = 92;

    readonly string category;
    readonly float top;
    readonly FilterChoice mainFilterDropdown,
        sortDropdown = new(Enum.GetValues<EListOrder>().Select(order => $"Holdings/#Sort_{order}"));
    readonly List<(FilterChoice Choice, Func<T, string> TermOf)> termFilters = [];
    readonly SearchField search = new();
    readonly EmptyState emptyState;
    bool applyFilterAndSortingRequested;

    /// <summary>
    /// The category holds the terms "All", "Empty", "Empty_Owned" and "Empty_Starred".
    /// </summary>
    protected HoldingsList(
        string category,
        float top,
        IEnumerable<T> items,
        Func<Cell<T>> makeRow,
        EListOrder order
    )
    {
        (this.category, this.top) = (category, top);
        Fill();
        Rows = new(makeRow)
        {
            Items = [.. items],
            Spacing = 12,
            PaddingStart = 12,
            PaddingEnd = 48,
            Pivot = (.5f, 0),
        };
        Rows.Add(new ScrollThumb());
        mainFilterDropdown = new($"{category}/#All", "Holdings/#Owned", "Holdings/#Starred");
        sortDropdown.SetQuietly((int)order);
        emptyState = new($"{category}/#Empty", "Holdings/#NoMatch") { Active = false };
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), AsyncApplyFilterAndSorting);
    }

    /// <summary>Raised after each requested pass.</summary>
    public event Action? Applied;

    public ListView<T> Rows { get; }

    /// <summary>Whether the search tells capitals from small letters.</summary>
    public bool SearchesExactly { get; init; }

    protected override Node[] Nodes
    {
        get
        {
            Node[] controls =
            [
                mainFilterDropdown,
                .. termFilters.Select(filter => filter.Choice),
                sortDropdown,
                search,
            ];
            Filters[] lines =
            [
                .. controls
                    .Chunk(controls.Length > 4 ? 3 : 4)
                    .Select((line, i) => new Filters(top + 80 + i * LineHeight, line)),
            ];
            foreach (var line in lines)
                line.Changed += ApplyFromTop;
            float rowsTop = lines[^1].At.Y + 48;
            (Rows.At, Rows.Size) = ((540, rowsTop), (1016, 1800 - rowsTop));
            emptyState.At = (540, rowsTop + Rows.Height / 2);
            return [new PageLeaf(top), Rows, emptyState, .. lines];
        }
    }

    /// <summary>Shows the rows' current state without filtering them again.</summary>
    public void Refresh() => Rows.Refresh();

    /// <summary>
    /// All requests of one frame lead to one pass. The pass waits while a box is being opened,
    /// because it would give the prizes away.
    /// </summary>
    public void AsyncApplyFilterAndSorting()
    {
        if (applyFilterAndSortingRequested)
            Log.Info("pass");
        applyFilterAndSortingRequested = true;
    }

    /// <summary>
    /// Adds a drop-down that lets through the entries with one value of a property.
    /// </summary>
    protected void AddFilter<TKey>(string allTerm, Func<T, TKey> order, Func<T, string> termOf) =>
        termFilters.Add(
            (new([allTerm, .. Rows.Items.OrderBy(order).Select(termOf).Distinct()]), termOf)
        );

    protected abstract string NameTerm(T item);

    protected abstract string KindTerm(T item);

    protected abstract string Description(T item);

    protected abstract bool IsOwned(T item);

    protected abstract bool IsFavorite(T item);

    /// <summary>Puts the entries of which the account owns the least first.</summary>
    protected abstract Comparison<T> ByOwnedGrades();

    protected override void OnEnable() => ApplyFilterAndSorting();

    protected override void OnUpdate()
    {
        if (!applyFilterAndSortingRequested || ViewManager.Instance?.IsRandomDrawRunning == true)
            return;
        ApplyFilterAndSorting();
        Applied?.Invoke();
    }

    void ApplyFromTop()
    {
        Rows.ScrollTo(Vec2.Zero);
        AsyncApplyFilterAndSorting();
    }

    void ApplyFilterAndSorting()
    {
        applyFilterAndSortingRequested = false;
        var byOwned = ByOwnedGrades();
        var byName = ByText(NameTerm);
        Rows.Filter = Passes;
        Rows.Orders = (EListOrder)sortDropdown.Value switch
        {
            EListOrder.BestFirst => [(a, b) => byOwned(b, a), byName],
            EListOrder.BestLast => [byOwned, byName],
            EListOrder.Kind => [ByText(KindTerm), byName],
            _ => [byName],
        };
        emptyState.Active = Rows.Shown.Count == 0;
        emptyState.Hint.Term = Rows.Items.Any(PassesMainFilter)
            ? "Holdings/#NoMatch"
            : $"{category}/#Empty_{(EMainFilter)mainFilterDropdown.Value}";
    }

    bool Passes(T item) =>
        PassesMainFilter(item)
        && termFilters.TrueForAll(filter =>
            filter.Choice.Value == 0 || filter.Choice.Chosen!.Term == filter.TermOf(item)
        )
        && (
            SearchesExactly
                ? search.MatchesExactly(SearchedTexts(item))
                : search.Matches(SearchedTexts(item))
        );

    bool PassesMainFilter(T item) =>
        (EMainFilter)mainFilterDropdown.Value switch
        {
            EMainFilter.Owned => IsOwned(item),
            EMainFilter.Starred => IsFavorite(item),
            _ => true,
        };

    IEnumerable<string> SearchedTexts(T item)
    {
        yield return Terms.Translate(NameTerm(item));
        yield return Terms.Translate(KindTerm(item));
        yield return Markup.Plain(Description(item));
    }

    Comparison<T> ByText(Func<T, string> termOf)
    {
        var texts = Rows.Items.ToDictionary(item => item, item => Terms.Translate(termOf(item)));
        var alphabetical = Terms.Alphabetical;
        return (a, b) => alphabetical.Compare(texts[a], texts[b]);
    }
}

/// <summary>
/// A row of a <see cref="HoldingsList{T}"/>: star and texts left, one icon a grade right.
/// </summary>
public abstract class HoldingsRow<T> : Cell<T>
{
    protected const float RowWidth = 984,
        HeadHeight = 176,
        IconStep = 112;

    readonly ListRow backPanel = new ListRow().Filling();
    protected readonly FavouriteStar favoriteToggle = new() { At = (46, 42) };
    protected readonly Label title = Labels.Title((80, 42), 314, 36, Colours.Text, 0),
        property = Labels.Words((28, 84), 364, 28, LampEdge, 0),
        desc =
            new()
            {
                Pivot = Vec2.Zero,
                At = (28, 102),
                Size = (364, 70),
                TextSize = 28,
                LineHeight = 1.1f,
                Colour = TextQuiet,
            };

    /// <summary>Stands in place of the lowest grade where that does not exist.</summary>
    protected readonly Drawing dummy = new(PaintDummy, 0) { At = IconPlace(0), Size = (30, 30) };

    protected HoldingsRow()
    {
        Size = (RowWidth, HeadHeight);
        backPanel.Clicked += SelectBest;
    }

    protected override Node[] Nodes => [backPanel, favoriteToggle, title, property, desc, dummy];

    /// <summary>Icons beyond the five grades continue on further lines.</summary>
    protected static Vec2 IconPlace(int index) =>
        (464 + index % Kinds.Grades * IconStep, 86 + index / Kinds.Grades * (IconStep + 22));

    /// <summary>
    /// A click beside the icons selects the highest grade that the account owns, or else the
    /// lowest.
    /// </summary>
    protected abstract void SelectBest();

    protected void ShowPaper(bool isSelected) =>
        (backPanel.IsOdd, backPanel.IsLit, backPanel.IsTouchable) = (
            Index % 2 == 1,
            isSelected,
            !isSelected
        );

    static void PaintDummy(SKCanvas canvas, SKRect box) =>
        canvas.Tint(Star(15, 15, 14, 4), PageEdge);
}
