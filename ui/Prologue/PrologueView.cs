namespace MorvellanUI;

/// <summary>
/// The prologue's screen: the list of stages and the bar of stars. Its static members lead from the
/// list into a stage and from the end of the fight back.
/// </summary>
public sealed partial class PrologueView : View
{
    /// <summary>True from the end of a fight until the player's choice is carried out.</summary>
    public static bool WhileResulting { get; private set; }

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

    /// <summary>Plays a story, which clears its entry.</summary>
    public async Task ShowVideo(PrologueStageItem item)
    {
        if (item.Story is { } story)
            await PopupStory.Play(story, UntilHidden);
        await ReportCleared(item, [], UntilHidden);
    }

    public static Task ReportPassInstant(StageRuntime stageRuntime, CancellationToken stop) =>
        ShowResult(stageRuntime, isWon: true, stop);

    public static Task ReportFailInstant(StageRuntime stageRuntime, CancellationToken stop) =>
        ShowResult(stageRuntime, isWon: false, stop);

    /// <summary>Leaves a stage that was given up. The server is told only of won stages.</summary>
    public static void ReportFail()
    {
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
                ShowVideo(item).Forget();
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

    void UpdateProgress()
    {
        long unclaimed = ClientData.AchievedStarCount - ClientData.ReceivedStarCount,
            required = ClientData.RequiredStarCount;
        starProgressButton.Interactable = starProgressIndicator.Active = unclaimed >= required;
        starProgressimg.Value = unclaimed / (float)Math.Max(1, required);
        starProgressTxt.Text = $"{unclaimed}<size=32>/{required}</size>";
    }

    static Task RequestReward() => ServerCall.IsAccepted(ClientData.ReqeustPrologueReward);

    static PopupPrologue? TogglePopup() => Views.ShowPopup("PrologueStage") as PopupPrologue;

    static Task ReportCleared(PrologueStageItem item, List<int> goals, CancellationToken stop) =>
        ServerCall.UntilAnswered(
            () => ClientData.ReportPrologue(item.StageGroupId, item.Stage.StageId, true, goals),
            stop
        );

    /// <summary>A win is shown only once the server has it, so that no star is lost.</summary>
    static async Task ShowResult(StageRuntime visit, bool isWon, CancellationToken stop)
    {
        var item = PrologueStageItem.Of(visit)!;
        int starsBefore = item.StarCount;
        PopupPrologueResult.NextAction choice;
        WhileResulting = true;
        try
        {
            if (isWon)
                await ReportCleared(item, visit.AchievedGoals, stop);
            Views.GetPopup("PrologueStage")?.Hide();
            var popup = ViewManager.Show<PopupPrologueResult>();
            if (isWon)
                popup.StagePass(item, visit.AchievedGoals, starsBefore, item.StarCount);
            else
                popup.StageFail(item);
            choice = await popup.Answer(stop);
        }
        finally
        {
            WhileResulting = false;
        }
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
        Views.GoToPrologueView();
        if (next is { Stage.IsDummyStage: false })
            ToggleStage(next);
        GoingNextStage = false;
    }
}
