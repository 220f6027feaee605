namespace MorvellanUI;

/// <summary>
/// The bar at the top of the screen with the state of the run. Also gives access to the blocker.
/// </summary>
public sealed partial class TopView : View
{
    const string Shop = "CashShop";

    public static TopView? Instance => Only<TopView>.Instance;

    public static BlockerProgress? Blocker => ViewManager.Instance?.Blocker;

    public static bool IsInteractionBlocked => Blocker is { IsActive: true };

    public static bool HasShop => ViewManager.Catalogue.ContainsKey(Shop);

    public static void OpenShop()
    {
        if (ViewManager.Instance is { } views && views.GetPopup(Shop) == null)
            views.ShowPopup(Shop);
    }

    /// <summary>
    /// Blocks all input until the result is disposed: <c>using var _ = TopView.Block();</c>. Scopes
    /// may nest or overlap; the blocker shows the texts of the latest one that is still open.
    /// </summary>
    public static IDisposable? Block(
        string bottomMessage = "",
        string topMessage = "",
        float alpha = .8f,
        float yOffset = 0
    ) => Blocker?.Raise(bottomMessage, topMessage, alpha, yOffset);

    /// <summary>
    /// Raises or lowers the blocker with a single flag; prefer <see cref="Block"/>, whose scopes
    /// this does not end. A timer above 0 shows a countdown of that many seconds.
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
        blocker.SetFlag(block ? blocker.Raise(bottomMessage, topMessage, alpha, yOffset) : null);
        if (timer > 0)
            blocker.ShowCountDown(true, timer);
    }

    public bool IsMenuOpened => settings.IsActive;

    /// <summary>The number of events so far in this act.</summary>
    public int BattleCount
    {
        set => battles.Value = value;
    }

    public void UpdateJourneyInfo()
    {
        UpdateDifficulty();
        UpdateAct();
        UpdateHealth();
        UpdateGold();
    }

    void UpdateDifficulty()
    {
        int gateway = Player.GetGatewayLevel();
        difficulty.Icon.Path = gateway < 1 ? "Sticker/horned-skull" : "Sticker/magic-portal";
        difficulty.Value = gateway < 1 ? Player.GetDifficulty() : gateway;
        difficulty.Active = Player.Instance?.difficulty != null;
    }

    void UpdateAct()
    {
        act.Active = battles.Active = PlayerJourney.Act >= 0;
        act.Number.Set("Act", $"{PlayerJourney.Act + 1}");
    }

    void UpdateNewAct()
    {
        UpdateAct();
        BattleCount = 0;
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
        menu.Clicked += () => settings.Active = true;
    }

    protected override void OnEnable()
    {
        Watch(typeof(Player), nameof(Player.OnHealth), UpdateHealth);
        Watch(typeof(Player), nameof(Player.OnDifficultyChanged), UpdateDifficulty);
        Watch(typeof(PlayerJourney), nameof(PlayerJourney.OnGold), UpdateGold);
        Watch(typeof(PlayerJourney), nameof(PlayerJourney.OnAct), UpdateNewAct);
        UpdateJourneyInfo();
    }

    /// <summary>
    /// The inventory draws a taller version of the same background, which replaces this one.
    /// </summary>
    protected override void OnUpdate() =>
        paper.Active = InventoryView.Instance is not { IsActive: true };
}
