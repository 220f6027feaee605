using System.Text.Json.Nodes;

namespace MorvellanUI;

/// <summary>Continues the saved run of one mode, or starts a new one in its place.</summary>
/// <param name="mode">"Challenge" or "Gateway", as in the terms.</param>
/// <param name="slotIndex">The mode's save slot.</param>
/// <param name="fee">The price of a new run.</param>
public abstract partial class PopupRunMode(string mode, int slotIndex, ConsumeStonesType fee)
    : PopupBase
{
    readonly TermCounter counter = new(1);
    bool btnPressed;

    SaveSlot? Slot => SaveSlot.All.ElementAtOrDefault(slotIndex);

    protected bool HasSavedRun => Slot?.CanContinue() == true;

    protected abstract bool HasPass { get; }

    protected override void OnCreate()
    {
        HidesOnOverlay = true;
        SaveSlot.CurrentSlotIdx = slotIndex;
        continueButton.Clicked += OnStartGameLoad;
        FillPage();
        UpdateLocalize();
    }

    /// <summary>Marks the level that the account's last win has opened, or none at -1.</summary>
    protected abstract void ShowRedDots(int newLevel);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (counter.FrameTick())
            ShowRedDots(ClientData.GetNewDifficultyLevel());
    }

    protected static bool IsUnlocked(int difficulty) =>
        difficulty switch
        {
            0 => ClientData.MyUserData.GetFailCount() > 0,
            1 => true,
            _ => ClientData.IsDifficultyCleared(difficulty - 1),
        };

    public void OnStartGameNew(int difficulty, int gatewayLevel)
    {
        if (!IsUnlocked(difficulty))
            ViewManager.Show<PopupNoticeNo>().SetDifficulty();
        else if (!btnPressed)
            StartNew(difficulty, gatewayLevel).Forget();
    }

    async Task StartNew(int difficulty, int gatewayLevel)
    {
        btnPressed = true;
        var price = await AskToStart(difficulty, gatewayLevel);
        btnPressed = false;
        if (price == CostType.None)
            return;
        Hide();
        PlayManager.ResetAndEnterGame(
            difficulty,
            gatewayLevel,
            isFirst: false,
            () => price == CostType.stone ? PayFee() : Task.FromResult(true)
        );
    }

    Task<bool> PayFee() =>
        ServerCall.IsAccepted(async () => (await FirebaseFunc.SendConsumeStones(fee)).resultCode);

    /// <summary>
    /// Returns what the player wants to pay with, or None. Stones are taken when the run begins.
    /// </summary>
    async Task<CostType> AskToStart(int difficulty, int gatewayLevel)
    {
        var question = PopupYesNo.Open(
            $"PopupYesNo/#UI_{(HasSavedRun ? "Restart" : "Start")}_YesNo"
        );
        (question.OkTerm, question.CancelTerm) = ("PopupDifficulty/#Start", "PopupYesNo/#NotNow");
        (question.ConsumeStonesType, question.NoPay) = (fee, true);
        if (FirebaseFunc.GetStonePrice(fee) > 0)
            question.MessageTerm += "|PopupYesNo/#PaidAtBegin";
        question.manager.Set("N", $"{gatewayLevel}");
        string colour = $"{DifficultyManager.DifficultyColors[difficulty]}"[^6..];
        question.manager.Set("LEVEL", $"<color=#{colour}>({{[{LevelTerm(difficulty)}]}})</color>");
        var price = await question.WaitReturn(UntilHidden);
        if (price == CostType.ads)
            FirebaseDatabase.Send(() => FirebaseFunc.PayStartByAdvert(fee));
        return price;
    }

    void OnStartGameLoad()
    {
        if (btnPressed)
            return;
        btnPressed = true;
        Hide();
        PlayManager.LoadAndEnterGame();
        Analytics.LogEvent("c_ContinueGame");
    }

    void UpdateLocalize()
    {
        (continueGO.Active, noSaveDataGO.Active) = (HasSavedRun, !HasSavedRun);
        int price = FirebaseFunc.GetStonePrice(fee);
        challengeCostText.Set("Price", $"{price}");
        challengeCostText.Term =
            price == 0 && !HasPass
                ? "ViewLobby/#NewGameCost_Paid"
                : $"ViewLobby/#UI_Lobby{mode}_NewGameCost{(HasPass ? "_Playpass" : "")}";
        if (!HasSavedRun)
            return;
        JsonNode? player = Slot!.GetPlayerData(),
            map = Slot.GetMapData();
        int difficulty = Number(player?["difficulty"], "Difficulty");
        loadInfoTxt.Set("N", $"{Number(player?["difficulty"], "Gateway")}");
        loadInfoTxt.Set("Level", $"{{[{LevelTerm(difficulty)}]}}");
        loadInfoTxt.Set("Place", $"{Number(map, "Act") + 1}-{Number(map, "EventCount")}");
        loadInfoTxt.Set("Health", $"{Number(player, "health")}/{Number(player, "healthMax")}");
        ShowSavedPicture(difficulty);

        static int Number(JsonNode? data, string name) => (int?)data?[name] ?? 0;
    }

    string LevelTerm(int difficulty) =>
        slotIndex == SaveSlot.Gateway
            ? "Common/#GatewayLvN"
            : DifficultyManager.GetDifficultyTerm(difficulty);
}
