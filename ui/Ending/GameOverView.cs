using static MorvellanLogic.ConsumeStonesType;

namespace MorvellanUI;

/// <summary>The end of a run that was lost or given up.</summary>
public sealed class GameOverView : GameEndView
{
    const int MaxRevives = 3;

    static PopupYesNo? offer;

    bool isFirstFailure;

    public GameOverView() => result.Colour = (Rgb(0x8a6ad0), Rgb(0x50389a));

    protected override Node[] Background =>
        [
            new SceneryView(LastCandle.Picture) { At = (0, -240), FillsWindow = true },
            new Cat { At = (880, 832) },
            new Node
            {
                At = (540, 960),
                Size = (Screen.Width, Screen.Height),
                Clips = true,
                Children = [new Mist { At = (0, 936), Size = (1080, 1000) }],
            },
        ];

    /// <summary>Whether the revive is being offered.</summary>
    public static bool WhileReviving => offer is { IsDestroyed: false };

    /// <summary>
    /// Stops the run and ends it as a defeat or a withdrawal. A defeat first offers a revive.
    /// </summary>
    public static void GotoGameOver(EGameEndType endType)
    {
        if (WhileReviving)
            return;
        MorvellanFirestore.SendPlayerDiedLog();
        LogEvent("c_PlayerDied");
        PlayManager.StopGame();
        ViewManager.Instance!.HideAllPopups();
        int revives = Player.GetFlagValue("ReviveCount");
        bool canRevive = revives < MaxRevives && SaveSlot.Current is { HasCheckPoint: true };
        if (endType == EGameEndType.Defeat && canRevive && ClientData.IsInitalized)
            OfferRevive(revives).Forget();
        else
            Open(endType);
    }

    static async Task OfferRevive(int revives)
    {
        var run = Player.Instance;
        var type =
            revives + (Player.IsGatewayRun ? DEATH_AND_REVIVAL_GATEWAY_1 : DEATH_AND_REVIVAL_1);
        offer = PopupYesNo.Open("PopupYesNo/#UI_Revive_YesNo");
        offer.OkTerm = "PopupYesNo/#UI_Revive_YesNo_Light";
        offer.ShowCancel("Common/EndGame_Defeat");
        offer.Decides = true;
        offer.manager.Set("COUNT", $"{MaxRevives - revives}");
        offer.manager.Set("MAXCOUNT", $"{MaxRevives}");
        offer.SetVoid();
        // In the middle, the buttons would appear under the one that has just ended the turn.
        offer.Lift(200);
        (offer.ConsumeStonesType, offer.Payment) = (type, () => RunPurchase.Pay(type));
        bool isPaid = await offer.IsConfirmed(ViewManager.Instance!.Gone);
        if (Player.Instance != run)
            return;
        if (isPaid && SaveSlot.Current is { HasCheckPoint: true })
        {
            LogEvent("c_PlayerRevived");
            RunPurchase.Complete();
            PlayManager.LoadCheckPoint();
        }
        else
            Open(EGameEndType.Defeat);
    }

    static void LogEvent(string name) =>
        Analytics.LogEvent(
            name,
            ("Difficulty", Player.GetDifficulty()),
            ("lastLocation", TileLoop.GetCurrentLocation()),
            ("lastEvent", $"{PlayRecordManager.mapEvent}")
        );

    protected override (int Level, int GatewayLevel)? NewDifficulty =>
        isFirstFailure ? (0, 1) : null;

    protected override void BeforeReport() =>
        isFirstFailure = ClientData.IsInitalized && ClientData.MyUserData.GetFailCount() < 1;
}
