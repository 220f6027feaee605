namespace MorvellanUI;

partial class TopView
{
    public static void OpenShop() => OpenShopPopupAndScroll("");

    /// <summary>
    /// Swipes to the lobby's shop page, or opens the shop as a popup anywhere else, and scrolls to
    /// the category if one is named.
    /// </summary>
    public static void OpenShopPopupAndScroll(string categoryToScroll)
    {
        if (ViewManager.Instance is not { } views)
            return;
        if (LobbyView.Instance is { IsShown: true } lobby)
        {
            views.HideAllPopups();
            lobby.GoToPage(ELobbyPage.Shop);
            lobby.lobbyShop.ScrollWhenShown(categoryToScroll);
            return;
        }
        var popup = views.GetPopup("CashShop") ?? OpenWithLobbyBar("CashShop");
        (popup as PopupCashShop)?.Shop.ScrollWhenShown(categoryToScroll);
    }

    /// <summary>
    /// Swipes to the rune page, or explains the shards where that is out of reach.
    /// </summary>
    void OpenRune()
    {
        if (LobbyView.Instance is not { IsShown: true } lobby || !ClientData.IsRuneUnlocked)
        {
            Explain(runePieces, "runePiece");
            return;
        }
        ViewManager.Instance?.HideAllPopups();
        lobby.GoToPage(ELobbyPage.RuneSnack);
        lobby.lobbyRuneSnack.CurrentTab = LobbyRuneSnack.RuneTab;
    }

    void OnClickIngameStone()
    {
        if (ClientData.IsNewUserFirstGame)
            Explain(stonesInGame, "stone");
        else
            OpenShopPopupAndScroll(CashshopV2.Stones);
    }

    static void OpenQuest() => OpenWithLobbyBar("Quest");

    static void OpenDifficulty() => ViewManager.Instance?.ShowPopup("Difficulty");

    /// <summary>Opens an account popup in a run. The bar shows the currencies meanwhile.</summary>
    static PopupBase? OpenWithLobbyBar(string name)
    {
        if (ViewManager.Instance is not { } views || views.GetPopup(name) != null)
            return null;
        var bar = Instance;
        var (wasLobby, isPrologue) = (bar?.lobbyTop.Active == true, bar?.stage.Active == true);
        var inventory = InventoryView.Instance is { IsShown: true } shown ? shown : null;
        bar?.SetLayout(isLobby: true, isPrologue: false);
        inventory?.Hide();
        var popup = views.ShowPopup(name);
        popup?.HideStarted += () =>
        {
            bar?.SetLayout(wasLobby, isPrologue);
            inventory?.Show();
        };
        return popup;
    }
}
