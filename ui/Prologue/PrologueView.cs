namespace MorvellanUI;

/// <summary>
/// The prologue's screen: the list of stages and the bar of stars. Its static members lead from the
/// list into a stage and from the end of the fight back.
/// </summary>
public sealed partial class PrologueView : View
{
    /// <summary>True from the end of a fight until the player's choice is carried out.</summary>
    public static bool WhileResulting =>
        CombatData.Instance is { IsDecided: true, stageRuntime.BattleType: EStageType.Prologue };

    /// <summary>True while the screen is shown only to open the next stage.</summary>
    public static bool GoingNextStage { get; private set; }

    TutorialFlow tutorial_FirstStage =>
        field ??= TutorialFlow.AddTo(this, "PrologueFirstStage", FirstStageStep());

    TutorialFlow tutorial_KeyReward =>
        field ??= TutorialFlow.AddTo(
            this,
            "PrologueKeyReward",
            TutorialState.Click(
                "Tutorial/#Prologue_KeyReward",
                it => (it.focus, it.handOffset) = (starProgressButton, (-50, -36))
            )
        );

    static ViewManager Views => ViewManager.Instance!;

    /// <summary>Opens a stage's popup, or closes it if it is on top.</summary>
    public static void ToggleStage(PrologueStageItem item) =>
        TogglePopup()?.SetStage(item, item.StarCount, achieved: []);

    /// <summary>Shows the stage being played, with the goals achieved so far.</summary>
    public static void ToggleStage(StageRuntime stageRuntime)
    {
        if (PrologueStageItem.Of(stageRuntime) is not { } item || TogglePopup() is not { } popup)
            return;
        popup.SetStage(item, stageRuntime.AchievedGoals.Count, stageRuntime.AchievedGoals);
        popup.HideStart();
    }

    /// <summary>Plays the story of an entry, which clears it at once.</summary>
    public static void ShowVideo(int StageGroupId, int StageId)
    {
        if (PrologueStageItem.Find((StageGroupId, StageId)) is not { Story: { } story })
            return;
        ViewManager.Show<PopupStory>(onTopLayer: true).SetVideoAndCaption(story);
        FirebaseDatabase.Send(() => ClientData.ReportPrologue(StageGroupId, StageId, true, []));
    }

    public static Task ReportPassInstant(StageRuntime stageRuntime, CancellationToken stop) =>
        ShowResult(stageRuntime, isWon: true, stop);

    public static Task ReportFailInstant(StageRuntime stageRuntime, CancellationToken stop) =>
        ShowResult(stageRuntime, isWon: false, stop);

    /// <summary>Leaves a stage that was given up. The server is told only of won stages.</summary>
    public static void ReportFail()
    {
        CombatData.CurrentStage?.AchievedGoals.Clear();
        PlayManager.ExitGame(goToLobby: false);
        Views.GoToPrologueView();
    }

    public override bool OnBack()
    {
        Views.GoToLobbyView();
        return true;
    }

    protected override void OnCreate()
    {
        backButton.Clicked += Views.GoToLobbyView;
        starProgressButton.Clicked += () => RequestReward().Forget();
        stages.Chosen += item =>
        {
            if (item.Stage.IsDummyStage)
                ShowVideo(item.StageGroupId, item.Stage.StageId);
            else
                ToggleStage(item);
        };
    }

    protected override void OnEnable()
    {
        TopView.ShowLobby_Prologue();
        Watch(typeof(ClientData), nameof(ClientData.OnUpdatePrologueStarCount), UpdateProgress);
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnUpdatePrologue),
            (int _, int _) => UpdateProgress()
        );
        UpdateProgress();
        if (PrologueStageScrollView.CurrentStage == (1, 1))
            tutorial_FirstStage.Play();
        else if (!GoingNextStage && starProgressButton.Interactable)
            tutorial_KeyReward.Play();
    }

    TutorialState FirstStageStep()
    {
        var step = TutorialState.Click("Tutorial/#Prologue_FirstStage", stages.SetFocus_FirstStage);
        step.onPlay += _ => stages.SetScrollEnable(false);
        step.onStop += _ => stages.SetScrollEnable(true);
        return step;
    }

    static long UnclaimedStarCount => ClientData.AchievedStarCount - ClientData.ReceivedStarCount;

    public void UpdateProgress()
    {
        long unclaimed = UnclaimedStarCount,
            required = ClientData.RequiredStarCount;
        starProgressButton.Interactable = starProgressIndicator.Active = unclaimed >= required;
        starProgressimg.Value = unclaimed / (float)Math.Max(1, required);
        starProgressTxt.Text = $"{unclaimed}<color=#818181><size=32>/{required}</color><size=32>";
    }

    /// <summary>After a failure the button can be pressed again, which says enough.</summary>
    public static async Task RequestReward()
    {
        if (UnclaimedStarCount < ClientData.RequiredStarCount)
            return;
        if (!await ServerCall.Try(ClientData.ReqeustPrologueReward, isQuiet: true))
            Log.Error("Server Connect Failed.");
    }

    static PopupPrologue? TogglePopup() => Views.ShowPopup("PrologueStage") as PopupPrologue;

    /// <summary>
    /// A win is shown only once the server has it, so that no star is lost, also if the window is closed
    /// while the last monster falls.
    /// </summary>
    static async Task ShowResult(StageRuntime visit, bool isWon, CancellationToken stop)
    {
        var item = PrologueStageItem.Of(visit)!;
        int starsBefore = item.StarCount;
        if (isWon)
        {
            await ServerCall.UntilAnswered(
                () =>
                    ClientData.ReportPrologue(
                        visit.StageGroupId,
                        visit.StageId,
                        true,
                        visit.AchievedGoals
                    ),
                stop
            );
            await CombatView.Instance!.ShowLastFall(stop);
        }
        Views.GetPopup("PrologueStage")?.Hide();
        var popup = ViewManager.Show<PopupPrologueResult>();
        if (isWon)
            popup.StagePass(item, visit.AchievedGoals, starsBefore, item.StarCount);
        else
        {
            visit.AchievedGoals.Clear();
            popup.StageFail(item);
        }
        var choice = await popup.Answer(stop);
        PlayManager.ExitGame(goToLobby: false);
        NextAction(choice, item);
    }

    static void NextAction(PopupPrologueResult.NextAction choice, PrologueStageItem item)
    {
        var (group, stage) = item.Id;
        if (choice == PopupPrologueResult.NextAction.Retry)
        {
            PlayManager.GoToPrologueStage(group, stage, forceTutorial: false);
            return;
        }
        var next =
            choice == PopupPrologueResult.NextAction.NextStage
                ? PrologueStageItem.Find(StageManager.GetNextPrologueStageId(group, stage))
                : null;
        GoingNextStage = next != null;
        try
        {
            Views.GoToPrologueView();
            if (next is { Stage.IsDummyStage: false })
                ToggleStage(next);
        }
        finally
        {
            GoingNextStage = false;
        }
    }
}
