namespace MorvellanUI;

partial class TopView
{
    /// <summary>Opens the menu above all other popups.</summary>
    public static void OnClickMenu() => ViewManager.Show<Menu>(onTopLayer: true);

    public static void OpenStoneShop() => ViewManager.Instance?.ShowPopup("StoneShop");

    /// <summary>
    /// Swipes to the lobby's shop page, or opens the shop as a popup anywhere else, and scrolls to
    /// the category if one is named.
    /// </summary>
    public static void OpenShop(string category = "")
    {
        if (LobbyView.Instance is { IsShown: true } lobby)
        {
            ViewManager.Instance?.HideAllPopups();
            lobby.GoToPage(ELobbyPage.Shop);
            lobby.lobbyShop.ScrollWhenShown(category);
        }
        else if (ViewManager.Instance?.GetPopup("CashShop") is PopupCashShop open)
            open.Shop.ScrollWhenShown(category);
        else
            OpenShopPopupAndScroll(category);
    }

    /// <summary>Opens the shop as a popup on any screen, unless it is open.</summary>
    public static void OpenShopPopupAndScroll(string categoryToScroll) =>
        (OpenWithLobbyBar("CashShop") as PopupCashShop)?.Shop.ScrollWhenShown(categoryToScroll);

    /// <summary>
    /// Blocks the game until it is started in a newer version. If the operator has named a page that
    /// offers one, a button opens it.
    /// </summary>
    public static void RequireUpdate(string minimumVersion)
    {
        SetBlockInteraction(
            true,
            Terms.Translate("ViewMain/#ViewMain_UpdateRequiredTitleA")
                + Desktop.Version
                + Terms.Translate("ViewMain/#ViewMain_UpdateRequiredTitleB")
                + minimumVersion,
            Terms.Translate("ViewMain/#ViewMain_UpdateRequiredMsg"),
            alpha: .9f
        );
        if (Instance is not { VersionUpdateButton: var button } || Blocker is not { } blocker)
            return;
        (button.Anchor, button.At, button.Size) = (Vec2.Half, (0, 330), (120, 120));
        button.Active = ClientData.RemoteSettings.StorePageUrl != "";
        blocker.Add(button);
    }

    /// <summary>Opens the page that offers the new version, if the operator has named one.</summary>
    void OnClickVersionUpdateButton()
    {
        if (ClientData.RemoteSettings.StorePageUrl is not "" and var page)
            Desktop.Browse(page);
        else
            Explain(VersionUpdateButton, "Update");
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
            OpenShopPopupAndScroll("");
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
        bar?.SetLayout(isLobby: true, isPrologue: isPrologue && name == "Quest");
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
