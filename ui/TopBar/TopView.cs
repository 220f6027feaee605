namespace MorvellanUI;

/// <summary>
/// The bar at the top of the screen with the state of the run. Also gives access to the blocker.
/// </summary>
public sealed partial class TopView : View
{
    public static TopView? Instance => Only<TopView>.Instance;

    public static BlockerProgress? Blocker => ViewManager.Instance?.Blocker;

    public static bool IsInteractionBlocked => Blocker is { IsActive: true };

    /// <summary>
    /// Blocks all input until the result is disposed: <c>using var _ = TopView.Block();</c>. Scopes
    /// may nest or overlap; the blocker shows the texts of the latest one that is still open, unless
    /// the flag of <see cref="SetBlockInteraction"/> is up.
    /// </summary>
    public static IDisposable? Block(string message = "", float alpha = .8f, float yOffset = 0) =>
        Blocker?.Raise(message, topText: "", alpha, yOffset);

    /// <summary>
    /// Raises or lowers the blocker with a single flag; prefer <see cref="Block"/>, whose scopes
    /// this does not end. A timer above 0 shows a countdown of that many seconds; any other leaves the
    /// countdown as it was.
    /// </summary>
    public static void SetBlockInteraction(
        bool block,
        string bottomMessage = "",
        string topMessage = "",
        float alpha = .8f,
        float yOffset = 0,
        float timer = 0
    )
    {
        if (Blocker is not { } blocker)
            return;
        blocker.SetFlag(block, bottomMessage, topMessage, alpha, yOffset);
        if (timer > 0)
            blocker.ShowCountDown(true, timer);
    }

    /// <summary>
    /// Closes the game after ten seconds. The blocker says when the maintenance ends, unless that
    /// moment has passed.
    /// </summary>
    /// <param name="until">The end as the server has it, or null if it has passed.</param>
    /// <param name="alpha">The darkness of the blocker.</param>
    public static Task QuitForMaintenance(string? until, float alpha = .8f)
    {
        const int seconds = 10;
        if (until != null)
            SetBlockInteraction(
                true,
                Terms.Translate("ViewMain/#ViewMain_ServerMaintenanceMsgA")
                    + Markup.Escape(until)
                    + Terms.Translate("ViewMain/#ViewMain_ServerMaintenanceMsgB"),
                Terms.Translate("ViewMain/#ViewMain_ServerMaintenanceTitle"),
                alpha,
                timer: seconds
            );
        return QuitAfter(seconds);
    }

    /// <summary>Closes a game that the server refuses, after three seconds.</summary>
    public static Task ShowInvalidClient()
    {
        const int seconds = 3;
        SetBlockInteraction(
            true,
            Terms.Translate("ViewMain/#InvalidClient")
                + "\n"
                + Terms.Translate("ViewMain/#InvalidClient_Msg"),
            alpha: 1,
            timer: seconds
        );
        return QuitAfter(seconds);
    }

    static async Task QuitAfter(float seconds)
    {
        await Frames.Seconds(seconds);
        MorvellanCoreUtil.ApplicationQuit();
    }

    /// <summary>The number of tiles closed in this act.</summary>
    public int BattleCount
    {
        set => battles.Value = value;
    }

    public static void ShowLobby() => Instance?.SetLayout(isLobby: true, isPrologue: false);

    public static void ShowLobby_Prologue() => Instance?.SetLayout(isLobby: true, isPrologue: true);

    public static void ShowInGame() => Instance?.SetLayout(isLobby: false, isPrologue: false);

    public static void ShowInGame_Prologue() =>
        Instance?.SetLayout(isLobby: false, isPrologue: true);

    void SetLayout(bool isLobby, bool isPrologue)
    {
        ethericKeys.Active = runePieces.Active = bossAshes.Active = gold.Active = !isPrologue;
        stage.Active = stars.Active = tickets.Active = isPrologue;
        UpdateJourneyInfo();
        UpdateLobbyInfo();
        UpdateTickets();
        UpdateStage();
        // Counters that appear show their values at once, so they are updated first.
        (lobbyTop.Active, inGameTop.Active, menu.Active) = (isLobby, !isLobby, true);
        if (isLobby)
            questToasts.Clear();
        paper.Size = (Screen.Width, isLobby ? TwoRows : OneRow);
    }

    /// <summary>For the title, which has a menu button of its own.</summary>
    public void HideBars() => lobbyTop.Active = inGameTop.Active = menu.Active = false;

    /// <summary>
    /// Flies a copy of a picture to the counter of a resource, if the bar shows one.
    /// </summary>
    public static void AcquireEffect(
        EPlayerResource resourceType,
        Picture fromObject,
        float delay = 0
    )
    {
        var target = resourceType is EPlayerResource.Rune or EPlayerResource.Snack
            ? LobbyView.Instance?.RuneTabIcon
            : Instance?.CounterOf(resourceType)?.Icon;
        if (target is { IsActive: true })
            ViewManager.Instance?.Add(new UIAcquireEffect(fromObject, new(target), delay));
    }

    public void UpdateJourneyInfo()
    {
        UpdateDifficulty();
        UpdateAct();
        UpdateHealth();
        UpdateGold();
        UpdateAccountInGame();
    }

    void UpdateDifficulty()
    {
        bool isGateway = Player.GetGatewayLevel() >= 1;
        // A stage of the prologue has no difficulty.
        int level = Math.Max(0, Player.GetDifficulty());
        difficulty.Icon.Path =
            $"Sticker/{(isGateway ? "magic-portal" : DifficultyLooks.IconOf(level))}";
        if (isGateway)
            DifficultyManager.SetGatewayLevelString(difficulty.Number, -1);
        else
            DifficultyManager.SetDifficultyString(difficulty.Number, -1);
        difficulty.Active = !stage.Active && Player.Instance?.difficulty != null;
    }

    void UpdateAct()
    {
        act.Active = battles.Active = !stage.Active && PlayerJourney.Act >= 0;
        act.Number.Set("Act", $"{PlayerJourney.Act + 1}");
        BattleCount = TileLoop.Act == PlayerJourney.Act ? MapData.Current?.EventCount ?? 0 : 0;
    }

    void UpdateHealth()
    {
        health.Value = Player.Health;
        health.Rest.Text = $"/{Player.HealthMax}";
    }

    void UpdateGold() => gold.Value = PlayerJourney.Gold;

    protected override void OnCreate()
    {
        if (!Only<TopView>.KeepFirst(this))
            return;
        BattleCount = 0;
        menu.Clicked += OnClickMenu;
        menu.ExplainAside("Menu");
        act.ExplainBy(() => TooltipManager.Instance?.ShowCustomTooltip(new RunSummary(), act));
        difficulty.Clicked += OpenDifficulty;
        difficulty.ExplainAside("Difficulty");
        VersionUpdateButton.Clicked += OnClickVersionUpdateButton;
        VersionUpdateButton.ExplainAside("Update");
        stones.Clicked += () => OpenShop(CashshopV2.Stones);
        stonesInGame.Clicked += OnClickIngameStone;
        stonesInGame.ExplainAside("stone");
        quests.Clicked += OpenQuest;
        quests.ExplainAside("Quests");
        keys.Clicked += () => OpenShop();
        runePieces.Clicked += OpenRune;
        stage.Clicked += OpenStage;
        stars.Clicked += OpenStage;
        tickets.ExplainBy(() => PrologueTicketUITooltip.Show(tickets));
    }

    protected override void OnEnable()
    {
        Watch(typeof(Player), nameof(Player.OnHealth), UpdateHealth);
        Watch(typeof(Player), nameof(Player.OnDifficultyChanged), UpdateDifficulty);
        Watch(typeof(PlayerJourney), nameof(PlayerJourney.OnGold), UpdateGold);
        Watch(typeof(PlayerJourney), nameof(PlayerJourney.OnAct), UpdateAct);
        WatchPrologue();
        WatchLobbyInfo();
        WatchAccountInGame();
        UpdateJourneyInfo();
    }

    protected override void OnUpdate()
    {
        // The inventory draws a taller version of the same background, which replaces this one.
        paper.Active = menu.Active && InventoryView.Instance is not { IsActive: true };
        if (
            ViewManager.Instance?.IsViewEnabled(nameof(MainView)) != true
            && Pointer.AnyButton(Pointer.WentUp)
        )
            PlayClickEffect();
    }

    void PlayClickEffect()
    {
        clickEffect.Active = false;
        clickEffect.At = FromScreen(Pointer.Position);
        clickEffect.Active = true;
    }
}
