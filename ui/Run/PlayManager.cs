namespace MorvellanUI;

/// <summary>
/// Begins, continues and leaves runs: it starts the flow of the rules and switches to the views
/// before and after it. The static members do nothing without an instance.
/// </summary>
public sealed partial class PlayManager : Component
{
    CancellationTokenSource? playing;

    /// <summary>
    /// Whether a run from a slot is being played, and whose which run the next login continues.
    /// </summary>
    bool isInRun;
    (string? UserId, int Slot)? interrupted;

    public static PlayManager? Instance => Only<PlayManager>.Instance;

    public static SaveSlot? CurrentSlot => Instance == null ? null : SaveSlot.Current;

    /// <summary>True from entering a run or a prologue stage until leaving it.</summary>
    public static bool IsInGame => Instance?.playing != null;

    static ViewManager Views => ViewManager.Instance!;

    /// <summary>
    /// Reads the slots after a sign-in, and tells the player of any that is damaged or was written by
    /// a later version, in one notice where it would say the same of both. Throws if the latter is an
    /// account's first run, which would at once make room for another one.
    /// </summary>
    public static void Init()
    {
        if (Instance?.interrupted?.UserId != FirebaseAuth.UserId)
            Instance?.interrupted = null;
        SaveSlot.LoadSlots();
        var damaged =
            from slot in SaveSlot.All
            where slot.DamagedFolder != null
            select (Notice: slot.IsValid() ? "SaveTorn" : "SaveDamaged", slot.DamagedFolder);
        foreach (var (notice, folder) in damaged.Distinct())
            ShowNotice(notice, ("FOLDER", Markup.Escape(folder)));
        if (SaveSlot.All.Select(slot => slot.NewerVersion).Max() is { } version)
        {
            if (ClientData.IsNewUserFirstGame)
                throw new ServerException(ServerError.DatabaseTooNew);
            ShowNotice(
                "SaveNewer",
                ("VERSION", version),
                ("FOLDER", Markup.Escape(Path.Combine(UserFolder.Path, SaveSlot.NewerFolder)))
            );
        }
    }

    /// <summary>Continues the saved challenge run, or else starts an account's first run.</summary>
    public static void ContinueOrStartFirst()
    {
        SaveSlot.CurrentSlotIdx = SaveSlot.Challenge;
        if (CurrentSlot?.CanContinue() == true)
            LoadAndEnterGame();
        else
            ResetAndEnterGame(1, -1, isFirst: true);
    }

    /// <summary>
    /// Starts a new run, which replaces the one in the slot of its mode. Any but a first run begins
    /// with the difficulty popup, from which the player may still turn back. Only then is the saved
    /// run ended, once "pay" has told that the fee is paid.
    /// </summary>
    public static void ResetAndEnterGame(
        int difficulty,
        int gatewayLevel,
        bool isFirst,
        Func<Task<bool>>? pay = null
    )
    {
        SaveSlot.CurrentSlotIdx = gatewayLevel > 0 ? SaveSlot.Gateway : SaveSlot.Challenge;
        if (CurrentSlot is { } slot)
            Play(async stop =>
            {
                NewRun.CreatePlayer(difficulty, gatewayLevel);
                bool begins =
                    isFirst
                    || await ConfirmDifficulty(stop)
                        && (pay == null || await pay())
                        && await ReplaceSavedGame(stop);
                if (!begins)
                {
                    ExitGame(goToLobby: true);
                    return;
                }
                await NewRun.Begin(slot, isFirst, call => ServerCall.UntilAnswered(call, stop));
                await EnterGame(slot, stop);
            });
    }

    public static void LoadAndEnterGame()
    {
        if (CurrentSlot is { } slot && slot.IsValid())
            Play(stop =>
            {
                slot.LoadGame();
                FirebaseDatabase.Send(slot.SettlePayments);
                return EnterGame(slot, stop);
            });
    }

    /// <summary>Remembers the run that is being played for <see cref="ContinueInterrupted"/>.</summary>
    public static void Interrupt() =>
        Instance?.interrupted = Instance.isInRun
            ? (FirebaseAuth.UserId, SaveSlot.CurrentSlotIdx)
            : null;

    /// <summary>Continues an interrupted run from its last save. Returns false if there is none.</summary>
    public static bool ContinueInterrupted()
    {
        int? slot = Instance?.interrupted?.Slot;
        Instance?.interrupted = null;
        if (slot == null || !SaveSlot.All[slot.Value].CanContinue())
            return false;
        SaveSlot.CurrentSlotIdx = slot.Value;
        LoadAndEnterGame();
        return true;
    }

    /// <summary>
    /// Revives the player at the last closed tile. Returns false and changes nothing if the slot
    /// has no checkpoint.
    /// </summary>
    public static bool LoadCheckPoint()
    {
        if (CurrentSlot is not { HasCheckPoint: true } slot)
        {
            Log.Error("Invalid Check Point Data!!!");
            return false;
        }
        Play(stop =>
        {
            slot.LoadCheckPointGame();
            SaveSlot.SaveCurrent();
            return EnterGame(slot, stop);
        });
        return true;
    }

    /// <summary>Plays one fight of the prologue, outside any slot, and shows its result.</summary>
    public static void GoToPrologueStage(int stageGroupId, int stageId, bool forceTutorial)
    {
        if (StageManager.GetStage(EStageType.Prologue, stageGroupId, stageId) is not { } stage)
            Log.Error($"Cannot find stage! ({stageGroupId}, {stageId})");
        else if (Instance != null)
            Play(async stop =>
            {
                NewRun.StartPrologue(stage);
                var visit = StageRuntime.Init(
                    EStageType.Prologue,
                    stageGroupId,
                    stageId,
                    EMapTile.EMPTY
                );
                visit.forceTutorial = forceTutorial;
                Views.GoToCombatView();
                var fight = CombatView.Instance!.StartCombat(CombatData.Init(visit));
                TopView.ShowInGame_Prologue();
                InventoryView.Instance?.Refresh();
                if (await fight is { } isWon)
                    await (
                        isWon
                            ? PrologueView.ReportPassInstant(visit, stop)
                            : PrologueView.ReportFailInstant(visit, stop)
                    );
            });
    }

    /// <summary>Cancelled when the current run or stage is stopped.</summary>
    public static CancellationToken Stopped => Instance?.playing?.Token ?? default;

    /// <summary>Stops the run wherever it is. Its state stays in memory.</summary>
    public static void StopGame()
    {
        Instance?.playing?.Cancel();
        CombatView.Instance?.StopCombat();
    }

    /// <summary>Drops the run from memory and leaves its slot as it is.</summary>
    public static void ExitGame(bool goToLobby)
    {
        StopGame();
        Instance?.playing = null;
        Instance?.isInRun = false;
        if (goToLobby)
            Views.GoToLobbyView();
        Player.Clear();
    }

    protected override void OnCreate() => Only<PlayManager>.KeepNewest(this);

    protected override void OnEnable() =>
        Watch(typeof(SaveSlot), nameof(SaveSlot.Failed), OnSaveFailed);

    protected override void OnDestroy() => playing?.Cancel();

    static Task<bool> ConfirmDifficulty(CancellationToken stop)
    {
        StoredOptions.KeepDraw();
        var popup = PopupDifficulty.ShowAtStart();
        popup.ShowFinished += () => Views.ShowView();
        return popup.Answer(stop);
    }

    /// <summary>Ends the run in the current slot, and goes on with the one in memory.</summary>
    static async Task<bool> ReplaceSavedGame(CancellationToken stop)
    {
        var begun = Player.Instance;
        bool isGone = await WithdrawSavedGame(stop);
        Player.Instance = begun;
        return isGone;
    }

    static async Task EnterGame(SaveSlot slot, CancellationToken stop)
    {
        TopView.ShowInGame();
        Instance!.isInRun = true;
        if (slot.PendingEnd is { } endType)
        {
            GameEndView.Open(endType);
            return;
        }
        if (SnackManager.AreSnacksDue)
            await ServerCall.UntilAnswered(SnackManager.ResetEquippedSnacksInGame, stop);
        Views.GoToGameIntroView();
        InventoryView.Instance?.Refresh();
        await GameIntroView.Instance!.Begin(slot.StartType, stop);
        await RunIntro.Finish(stop);
        if (await TileLoop.Play(stop))
            await GameClearView.GotoGameClear(stop);
        else
            GameOverView.GotoGameOver(EGameEndType.Defeat);
    }

    /// <summary>
    /// Replaces the running flow. An error leaves the run, which keeps its last save.
    /// </summary>
    static void Play(Func<CancellationToken, Task> flow)
    {
        Guarded(Instance!.BeginPlaying()).Forget();

        async Task Guarded(CancellationToken stop)
        {
            try
            {
                await flow(stop);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                Log.Exception(error);
                // Another run may have begun since this flow was stopped.
                if (stop.IsCancellationRequested)
                    return;
                ExitGame(goToLobby: true);
                ViewManager.Show<PopupNoticeNo>().SetError("PopupNotice/#UI_Error", error.Message);
            }
        }
    }

    CancellationToken BeginPlaying()
    {
        StopGame();
        (playing, isInRun) = (new(), false);
        return playing.Token;
    }
}
