namespace MorvellanUI;

/// <summary>The shop: the categories of the layout, with a shortcut to each.</summary>
public sealed partial class CashshopV2 : LobbyPage
{
    /// <summary>The places in the layout that other screens lead to.</summary>
    public const string Stones = "Category-Stone",
        ExpTickets = "Category-ExpBooster",
        Passes = "Category-Playpass";

    const float ScrollSeconds = .3f;

    /// <summary>How far above its top a category already counts as the one in view.</summary>
    const float offset = 400;

    /// <summary>The last category is in view once less than this share of it lies below.</summary>
    const float endRatio = .5f;

    string pendingShortcut = "";

    /// <summary>
    /// The category that was last asked for, until the player scrolls. The last ones share the end of
    /// the page.
    /// </summary>
    string? wanted;

    public IReadOnlyList<ShopNode> Layout { get; init; } = IAPManager.iapLayoutJ;

    /// <summary>The categories that have something to offer, in page order.</summary>
    public CashshopCategory[] Categories { get; private set; } = [];

    /// <summary>The category whose shortcut is highlighted.</summary>
    public CashshopCategory? InView { get; private set; }

    public void Reload()
    {
        contentPanel.Clear();
        ShopWidgets.AddAll(
            contentPanel,
            Layout.Where(node => ClientData.IsSnackUnlocked || !node.Name.Contains("Snack"))
        );
        MoveBoughtPackages();
        foreach (var block in contentPanel.All<ShopBlock>().ToArray())
            block.Active = ShopWidgets.HasButtons(block);
        Categories = [.. contentPanel.Children.OfType<CashshopCategory>().Where(it => it.Active)];
        ShowShortcuts();
        Settle();
        OnScrollChanged();
    }

    public override void OnArrived() => LowerTabs(shortcutPanel);

    protected override Node[] Hanging => [shortcutPanel];

    /// <summary>Scrolls the widget of this name to the top. False if there is none.</summary>
    public bool OnClickShortcut(string goTo, float duration)
    {
        if (MorvellanCoreUtil.FindDeepChild(contentPanel, goTo) is not { } target)
            return false;
        var category = target.FindAbove<CashshopCategory>();
        wanted = category?.Name;
        scrollRect.ScrollTo(
            category?.Children.ElementAtOrDefault(1) == target ? category : target,
            viewport: HeadRoom / scrollRect.Height,
            seconds: duration
        );
        OnScrollChanged();
        return true;
    }

    /// <summary>Scrolls there now, or starts there if the page is not in view yet.</summary>
    public void ScrollWhenShown(string goTo)
    {
        if (IsActive)
            OnClickShortcut(
                goTo,
                FindAbove<PopupBase>()?.Visibility == EVisibility.Showing ? 0 : ScrollSeconds
            );
        else
            pendingShortcut = goTo;
    }

    protected override void OnCreate()
    {
        scrollRect.Scrolled += OnScrollChanged;
        scrollRect.ScrolledByHand += () => wanted = null;
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnUpdateFixedTermProducts), Reload);
        Watch(account, nameof(ClientData.OnChangedPassOwnership), (string _) => Reload());
        Watch(account, nameof(ClientData.OnUpdateDaily), Reload);
        Watch(typeof(Purchases), nameof(Purchases.Completed), Reload);
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), Reload);
    }

    protected override void OnEnable()
    {
        Reload();
        OnClickShortcut(pendingShortcut, 0);
        pendingShortcut = "";
    }

    void MoveBoughtPackages()
    {
        var others = contentPanel
            .All<CashshopCategory>()
            .FirstOrDefault(it => it.Name == "Category-Etc");
        foreach (var tile in contentPanel.All<CashshopProductButton>().ToArray())
            if (tile.IsBoughtPackage)
                others?.Add(tile);
    }

    void OnScrollChanged()
    {
        InView = Array.Find(Categories, it => it.Name == wanted) ?? CategoryAt(scrollRect.Offset.Y);
        if (InView != null)
            shortcuts?.SetQuietly(Array.IndexOf(Categories, InView));
    }

    CashshopCategory? CategoryAt(float scrolled)
    {
        float below = contentPanel.Height - scrolled - scrollRect.Height;
        if (Categories is [.., var last] && last.Height * endRatio > below)
            return last;
        return Array.Find(
            Categories,
            block => scrolled + offset <= block.At.Y + block.Height / 2 + contentPanel.Spacing.Y
        );
    }
}
