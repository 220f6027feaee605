namespace MorvellanUI;

/// <summary>
/// A panel of a <see cref="TabbedPage"/>, which fills the page. The keyword names and explains it.
/// </summary>
public sealed record LobbyTab(string Icon, string Keyword, Node Panel, Func<bool> IsOpen);

/// <summary>
/// A page with inner tabs at its upper left. Tabs whose feature is closed are hidden, and only the
/// current tab's panel is active.
/// </summary>
public abstract class TabbedPage : LobbyPage
{
    /// <summary>Read once.</summary>
    protected abstract LobbyTab[] Tabs { get; }

    LobbyTab[] AllTabs => field ??= Tabs;

    protected InnerTabs Bookmarks =>
        field ??= new(
            216,
            [.. AllTabs.Select(tab => new Bookmark(tab.Icon, $"Keyword/{tab.Keyword}_Title"))]
        );

    public int CurrentTab
    {
        get;
        set
        {
            field = value;
            Bookmarks.SetQuietly(value);
            foreach (var tab in AllTabs.Where((_, index) => index != value))
                tab.Panel.Active = false;
            AllTabs[value].Panel.Active = true;
        }
    }

    public override void OnArrived() => LowerTabs(Bookmarks);

    protected override Node[] Hanging => [Bookmarks];

    protected override Node[] Nodes
    {
        get
        {
            CurrentTab = CurrentTab;
            return [.. AllTabs.Select(tab => tab.Panel.Filling()), Bookmarks];
        }
    }

    protected override void OnCreate()
    {
        Bookmarks.Changed += tab => CurrentTab = tab;
        foreach (var (i, bookmark) in Bookmarks.Tabs.Index())
            bookmark.Add(new LongPress(() => Explain(i)));
    }

    protected override void OnEnable()
    {
        foreach (var (tab, bookmark) in AllTabs.Zip(Bookmarks.Tabs))
            bookmark.Active = tab.IsOpen();
        if (!AllTabs[CurrentTab].IsOpen())
            CurrentTab = 0;
    }

    public void Explain(int tab) =>
        TooltipManager.Explain(new() { keywords = [AllTabs[tab].Keyword] }, Bookmarks.Tabs[tab]);
}
