namespace MorvellanUI;

public enum ELibraryTab
{
    Spells,
    Relics,
    Buffs,
    Events,
    Monsters,
    Stories,
    History,
}

/// <summary>
/// The page of all that the player has met and done. A tab is built anew whenever it is opened.
/// </summary>
public sealed class LobbyLibrary : LobbyPage
{
    /// <summary>Where the page that every tab lies on begins.</summary>
    public const float LeafTop = 486;

    /// <summary>Indexed by <see cref="ELibraryTab"/>.</summary>
    static readonly (string Icon, Template Create)[] tabs =
    [
        ("spell-book", LibraryPageItem.Tab),
        ("gem-pendant", LibraryRelicItem.Tab),
        ("sparkles", LibraryBuffItem.Tab),
        ("uncertainty", LibraryEventItem.Tab),
        ("frog-prince", LibraryMonsterItem.Tab),
        ("quill-ink", static () => new LibraryTabStory()),
        ("boot-prints", static () => new LibraryRecordScrollView()),
    ];

    readonly Node panel = new Node().Filling();
    readonly InnerTabs bookmarks = new(
        204,
        [
            .. tabs.Select(
                static (tab, i) => new Bookmark(tab.Icon, $"Library/#Tab_{(ELibraryTab)i}")
            ),
        ]
    );

    public int current { get; private set; }

    protected override Node[] Nodes =>
        [new PageStage(ReadingDesk.Sceneries.Behind, 50), new PageLeaf(LeafTop), panel, bookmarks];

    public void OnClickToggle(int index)
    {
        bookmarks.SetQuietly(current = index);
        panel.Clear();
        panel.Add(tabs[index].Create().Filling());
    }

    public void Refresh() => OnClickToggle(current);

    public override void OnArrived() => LowerTabs(bookmarks);

    protected override Node[] Hanging => [bookmarks];

    protected override void OnCreate() => bookmarks.Changed += OnClickToggle;

    protected override void OnEnable()
    {
        if (UnlockManager.NeedRefreshLibrary() || panel.Children.Count == 0)
            Refresh();
    }
}
