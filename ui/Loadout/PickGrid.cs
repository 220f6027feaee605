namespace MorvellanUI;

/// <summary>
/// The page of spells or relics from which the player selects one, with filters, search and stars.
/// Its owner decides what is offered and in which order. Filters and selection outlast a refill.
/// </summary>
public sealed partial class PickGrid : Node, ISelecting
{
    /// <summary>Raised when <see cref="Selected"/> has changed.</summary>
    public event Action? onSelectionChanged;

    /// <summary>Raised after a key has been added to the favourites or removed from them.</summary>
    public event Action? onFavoriteChanged;

    /// <summary>Returns the account's list of favourite keys, which the stars edit.</summary>
    public required Func<List<int>> Favorites { get; init; }

    /// <summary>
    /// Returns how many copies of a key are left. Without it the cells show no count.
    /// </summary>
    public Func<int, int>? CountOf { get; init; }

    /// <summary>Returns whether a key is excluded, which marks and dims its cell.</summary>
    public Func<int, bool>? IsExcluded { get; init; }

    public PickItem? Selected { get; private set; }

    public IReadOnlyList<PickItem> filteredSortedData => grid.Shown;

    public void Init(List<PickItem> items)
    {
        grid.Items = items;
        UpdateFilteredSortedData();
    }

    /// <summary>
    /// Redraws the cells in view. An unstarred item stays until the filters change.
    /// </summary>
    public void Refresh() => grid.Refresh();

    public bool Deselect()
    {
        bool isSelected = Selected != null;
        if (isSelected)
            Select(null);
        return isSelected;
    }

    protected override void OnCreate()
    {
        filters.Changed += UpdateFilteredSortedData;
        grid.Scrolled += () =>
        {
            if (Selected != null)
                TooltipManager.ClearTooltips();
        };
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), UpdateFilteredSortedData);
    }

    void UpdateFilteredSortedData()
    {
        grid.Filter = IsShown;
        grid.ScrollTo(Vec2.Zero);
        empty.Active = grid.Shown.Count == 0;
    }

    bool IsShown(PickItem item) =>
        (mainFilter.Value == 0 || mainFilter.Value == item.type)
        && (subFilter.Value == 0 || Favorites().Contains(item.key))
        && Terms.Find(item.name) is { Length: > 0 } name
        && search.Matches(name);

    void Select(PickItem? item)
    {
        Selected = item;
        Refresh();
        onSelectionChanged?.Invoke();
    }

    void ToggleFavorite(int key)
    {
        if (Favorites().RemoveAll(favorite => favorite == key) == 0)
            Favorites().Add(key);
        onFavoriteChanged?.Invoke();
    }

    sealed class CellView : Cell<PickItem>
    {
        const float FadedAlpha = .45f;

        readonly PickGrid owner;
        readonly PickFrame face;

        public CellView(PickGrid owner, PickFrame face)
        {
            (this.owner, this.face) = (owner, face);
            (Size, face.Anchor) = (face.Size, Vec2.Half);
            face.Clicked += OnClick;
            face.Add(new LongPress(() => TooltipManager.Explain(Item.Tooltip, face)));
            face.Star.Changed += _ => owner.ToggleFavorite(Item.key);
        }

        protected override Node[] Nodes => [face];

        protected override void Show()
        {
            face.IsChosen = Item == owner.Selected;
            face.Star.SetQuietly(owner.Favorites().Contains(Item.key));
            bool isExcluded = owner.IsExcluded?.Invoke(Item.key) == true;
            face.ExcludedMark.Active = isExcluded;
            if (face is SpellCellView spell)
            {
                int? count = owner.CountOf?.Invoke(Item.key);
                (spell.Tile.Id, spell.Tile.Alpha) = (
                    Item.id,
                    isExcluded || count == 0 ? FadedAlpha : 1
                );
                (spell.Count.Active, spell.Count.Text) = (count > 0, $"x{count}");
            }
            else if (face is RelicCellView relic)
                (relic.Picture.Path, relic.Picture.Alpha, relic.Wrapping) = (
                    Item.PicturePath,
                    isExcluded ? FadedAlpha : 1,
                    RewardWrapping.OfRelic((EDropType)Item.type)
                );
        }

        /// <summary>
        /// A second click deselects. The tooltip lets the next click reach a slot.
        /// </summary>
        void OnClick()
        {
            TooltipManager.ClearTooltips();
            owner.Select(face.IsChosen ? null : Item);
            if (owner.Selected is { } item)
                TooltipManager.Instance?.ShowBeside(item.Tooltip, face);
        }
    }
}

static class PickItemLooks
{
    extension(PickItem item)
    {
        public string PicturePath =>
            item.kind == PickKind.Spells
                ? SpellManager.GetInfo(item.id).PicturePath
                : $"Relic/{item.id}";

        public STooltip Tooltip =>
            item.kind == PickKind.Spells
                ? new() { spells = { item.id } }
                : new() { relics = { [item.id] = (-1, false) } };
    }
}
