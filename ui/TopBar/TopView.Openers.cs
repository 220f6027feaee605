namespace MorvellanUI;

partial class TopView
{
    const string Shop = "CashShop";

    public static bool HasShop => ViewManager.Catalogue.ContainsKey(Shop);

    public static void OpenShop()
    {
        if (ViewManager.Instance is { } views && views.GetPopup(Shop) == null)
            views.ShowPopup(Shop);
    }

    void OnClickIngameStone()
    {
        if (HasShop)
            OpenWithLobbyBar(Shop);
        else
            Explain(stonesInGame, "stone");
    }

    void OpenQuest()
    {
        if (ViewManager.Catalogue.ContainsKey("Quest"))
            OpenWithLobbyBar("Quest");
        else
            Explain(quests, "Quests");
    }

    void OpenDifficulty()
    {
        int gateway = Player.GetGatewayLevel();
        Explain(difficulty, "Difficulty");
        if (TooltipManager.Instance?.Find<TooltipBox>() is not { } card)
            return;
        var texts = TextParameters.On(card);
        texts.Set("N", $"{gateway}");
        string term =
            gateway < 1
                ? DifficultyManager.GetDifficultyTerm(Player.GetDifficulty())
                : "Common/#GatewayLvN";
        texts.Set("Difficulty", $"{{[{term}]}}");
    }

    /// <summary>Opens an account popup in a run. The bar shows the currencies meanwhile.</summary>
    void OpenWithLobbyBar(string name)
    {
        if (
            !ViewManager.Catalogue.ContainsKey(name)
            || ViewManager.Instance?.GetPopup(name) != null
        )
            return;
        bool isPrologue = stage.Active;
        var inventory = InventoryView.Instance is { IsShown: true } shown ? shown : null;
        SetLayout(isLobby: true, isPrologue);
        inventory?.Hide();
        ViewManager
            .Instance?.ShowPopup(name)
            ?.HideStarted += () =>
            {
                SetLayout(isLobby: false, isPrologue);
                inventory?.Show();
            };
    }
}
