using static MorvellanLogic.CustomAnalyticsEventType;

namespace MorvellanUI;

/// <summary>The menu of every screen. What it offers is decided once, when it opens.</summary>
[Popup("Menu")]
public sealed partial class Menu : PopupBase
{
    const int MaxReportLength = 5000;

    /// <summary>False while the end of a run or a stage is being reported.</summary>
    public static bool isWithdrawable =>
        !GameOverView.WhileReviving
        && !PrologueView.WhileResulting
        && !GameIntroView.WhileLoading
        && !CombatView.WhileLoading
        && ViewManager.Instance?.Views.OfType<GameEndView>().Any(view => view.IsReporting) != true;

    static ViewManager Views => ViewManager.Instance!;
    static bool IsInPrologueStage => CombatData.CurrentStage?.BattleType == EStageType.Prologue;
    static bool IsInPrologue => IsInPrologueStage || Shows("PrologueView");
    static bool IsAtEnd => Shows("GameOverView") || Shows("GameClearView");
    static PopupBase? DifficultyPopup =>
        Views.GetPopup("DifficultySelect") ?? Views.GetPopup("Difficulty");
    static bool IsPreparingRun => DifficultyPopup is PopupDifficulty { isStart: true };

    protected override void OnCreate()
    {
        bool isOnTitle = Shows("MainView"),
            isInLobby = Shows("LobbyView"),
            isSignedIn = ClientData.IsInitalized,
            isGuest = FirebaseAuth.user is { IsAnonymous: true },
            managesAccount = isSignedIn && isInLobby && Views.GetPopup("Difficulty") == null,
            canLeave = isWithdrawable && !isOnTitle && !isInLobby,
            canWithdraw = canLeave && PlayManager.IsInGame && !Shows("PrologueView") && !IsAtEnd;
        var community = ClientData.RemoteSettings;

        Offer(
            goToLobbyButton,
            OnGoToLobby,
            canLeave && ClientData.IsRuneUnlocked && !IsPreparingRun
        );
        Offer(withdrawButton, OnWithdraw, canWithdraw && !IsInPrologueStage);
        Offer(withdrawStageButton, OnWithdraw, canWithdraw && IsInPrologueStage);
        Offer(settingsButton, () => ViewManager.Show<SettingsPopup>());
        Offer(helpButton, () => ViewManager.Show<Help>());
        Offer(couponButton, OnRequestSpecialReward);
        Offer(bugReportButton, OnBugReport);
        Offer(
            chatButton,
            () => Desktop.Browse(community.CommunityChatUrl),
            community.CommunityChatUrl != ""
        );
        Offer(
            forumButton,
            () => Desktop.Browse(community.CommunityForumUrl),
            community.CommunityForumUrl != ""
        );
        Offer(linkButton, Link, managesAccount && isGuest);
        Offer(switchButton, SwitchAccount, managesAccount && isGuest);
        Offer(logoutButton, SignOut, managesAccount && !isGuest);
        Offer(deleteAccountButton, MembershipWithdrawal, managesAccount);
        Offer(exitButton, GlobalManager.ExitGame, isOnTitle || isInLobby);
        couponButton.Interactable = bugReportButton.Interactable = isSignedIn;
        signInHint.Active = !isSignedIn;
        // Another region means another account.
        regionDropdown.Interactable = isOnTitle;
        regionDropdown.OnRegionChangeCompleted += () => Hide();
        FillPage();
    }

    static bool Shows(string view) => ViewManager.Instance?.IsViewEnabled(view) == true;

    static void Offer(Button entry, Action handler, bool isOffered = true)
    {
        entry.Active = isOffered;
        entry.Clicked += handler;
    }

    static void Offer(Button entry, Func<Task> handler, bool isOffered = true) =>
        Offer(entry, () => handler().Forget(), isOffered);

    Task<bool> Confirm(PopupYesNo question, string okTerm, bool isLoss = false)
    {
        (question.OkTerm, question.CancelTerm) = (okTerm, "PopupMenu/#Back");
        if (isLoss)
            question.OkPaper = ButtonPaper.Hurt;
        return question.IsConfirmed(UntilHidden);
    }

    async Task OnWithdraw()
    {
        if (DifficultyPopup != null)
        {
            await OnGoToLobby();
            return;
        }
        var question = PopupYesNo.Open("PopupMenu/#UI_Withdraw_YesNo");
        question.manager.Set(
            "Result",
            IsInPrologueStage ? "{[PopupMenu/#Lost_Stage]}" : "{[PopupMenu/#Lost_Run]}"
        );
        if (!await Confirm(question, "PopupMenu/#GiveUp", isLoss: true) || !isWithdrawable)
            return;
        if (IsInPrologueStage)
        {
            PrologueView.ReportFail();
            return;
        }
        CustomAnalyticsManager.AddEventType(UserAction_GameGiveUp);
        GameOverView.GotoGameOver(EGameEndType.Withdraw);
    }

    /// <summary>Asks only about a run or a stage that has begun.</summary>
    async Task OnGoToLobby()
    {
        if (IsPreparingRun)
        {
            PlayManager.ExitGame(goToLobby: true);
            return;
        }
        if (!PlayManager.IsInGame)
        {
            Views.GoToLobbyView();
            return;
        }
        var question = PopupYesNo.Open("PopupMenu/#YesNo_GoToLobby");
        question.manager.Set(
            "Result",
            IsInPrologueStage ? "{[PopupMenu/#Lost_Stage]}"
                : IsAtEnd ? "{[PopupMenu/#Kept_End]}"
                : "{[PopupMenu/#Kept_Run]}"
        );
        if (!await Confirm(question, "PopupMenu/#Leave", isLoss: IsInPrologueStage))
            return;
        Analytics.LogEvent("c_Menu_ToLobby");
        CustomAnalyticsManager.AddEventType(UserAction_ToLobby);
        PlayManager.ExitGame(goToLobby: true);
    }

    async Task OnBugReport()
    {
        var input = PopupInputField.Open("PopupMenu/#InputField_BugReport");
        (input.PlaceHolderMsg, input.CharacterLimit) = (
            "PopupMenu/#InputField_Placeholder",
            MaxReportLength
        );
        if (await input.Answer(UntilHidden) is not { } text)
            return;
        // The report's picture should show the game. Other popups may be part of the run.
        Hide(instant: true);
        await TopView.OnSendBugReport(text, "SaveFiles", showResultPopup: true);
    }
}
