namespace MorvellanUI;

/// <summary>
/// A panel of a <see cref="TabbedPage"/>, which fills the page. The keyword names and explains it.
/// </summary>
public sealed record LobbyTab(string Icon, string Keyword, Node Panel, Func<bool> IsOpen);

/// <summary>
/// A page with inner tabs at its upper left. Only the open tab's panel is active.
/// </summary>
public abstract class TabbedPage : LobbyPage
{
    /// <summary>Read once.</summary>
    protected abstract LobbyTab[] Tabs { get; }

    LobbyTab[] AllTabs => field ??= Tabs;

    public int CurrentTab
    {
        get;
        set
        {
            field = value;
            foreach (var tab in AllTabs.Where((_, index) => index != value))
                tab.Panel.Active = false;
            AllTabs[value].Panel.Active = true;
        }
    }

    protected override Node[] Nodes => [.. AllTabs.Select(tab => tab.Panel)];

    protected override void OnCreate()
    {
        foreach (var tab in AllTabs)
            tab.Panel.Fill();
        CurrentTab = CurrentTab;
    }
}
