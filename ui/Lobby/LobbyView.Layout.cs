namespace MorvellanUI;

partial class LobbyView
{
    static readonly string[] icons =
    [
        "envelope",
        "shop",
        "rune-stone",
        "spell-book",
        "card-pick",
        "trophy",
        "bookshelf",
    ];

    readonly PageSwiper lobbyScroll = new PageSwiper().CoveringPage();
    readonly TabBar toggles = new([.. Enum.GetValues<ELobbyPage>().Select(NewTab)]);

    protected override Node[] Nodes =>
        [
            new SceneryView(CastleBook.Picture) { FillsWindow = true, ShowsLayers = false },
            lobbyScroll,
            toggles,
        ];

    static BarTab NewTab(ELobbyPage page) => new(icons[(int)page], TermOf(page));

    static string TermOf(ELobbyPage page) =>
        page != ELobbyPage.RuneSnack ? $"ViewLobby/#Tab_{page}"
        : ClientData.IsSnackUnlocked ? "Common/룬-스낵"
        : "Goods/rune";

    /// <summary>An enlarged copy of a page's tab, for a notice.</summary>
    static Node TabPicture(ELobbyPage page)
    {
        var tab = NewTab(page);
        (tab.IsOn, tab.Anchor, tab.At) = (true, Vec2.Half, (0, 22));
        return new NightSheet { Size = (320, 250), Children = [tab] };
    }
}
