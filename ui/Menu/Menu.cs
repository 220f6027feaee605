using static MorvellanLogic.CustomAnalyticsEventType;

namespace MorvellanUI;

/// <summary>The menu of every screen. What it offers is decided once, when it opens.</summary>
[Popup("Menu")]
public sealed partial class Menu : PopupBase
{
    /// <summary>Whether a run or a stage is under way and its end has not begun.</summary>
    public static bool isWithdrawable =>
        PlayManager.IsInGame
        && !GameOverView.WhileReviving
        && !PrologueView.WhileResulting
        && !GameIntroView.WhileLoading
        && !CombatView.WhileLoading
        && !Shows("GameOverView")
        && !Shows("GameClearView")
        && !Shows("PrologueView");

    static ViewManager Views => ViewManager.Instance!;
    static bool IsInPrologueStage => CombatData.CurrentStage?.BattleType == EStageType.Prologue;
    static bool IsInPrologue => IsInPrologueStage || Shows("PrologueView");
    static bool IsChoosingDifficulty =>
        (Views.GetPopup("DifficultySelect") ?? Views.GetPopup("Difficulty"))
            is PopupDifficulty { isStart: true };

    protected override void OnCreate()
    {
        bool isOnTitle = Shows("MainView"),
            isSignedIn = ClientData.IsInitalized,
            isGuest = FirebaseAuth.user is { IsAnonymous: true },
            managesAccount = isSignedIn && !IsChoosingDifficulty && Shows("LobbyView");
        var community = ClientData.RemoteSettings;

        Offer(
            goToLobbyButton,
            OnGoToLobby,
            isWithdrawable && !IsChoosingDifficulty || Shows("PrologueView")
        );
        Offer(withdrawButton, OnWithdraw, isWithdrawable && !IsInPrologueStage);
        Offer(withdrawStageButton, OnWithdraw, isWithdrawable && IsInPrologueStage);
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
        Offer(exitButton, GlobalManager.ExitGame, isOnTitle || Shows("LobbyView"));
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
        if (IsChoosingDifficulty)
        {
            await OnGoToLobby();
            return;
        }
        var question = PopupYesNo.Open("PopupMenu/#UI_Withdraw_YesNo");
        if (IsInPrologueStage)
            (question.TitleTerm, question.MessageTerm) = (
                withdrawStageButton.Term,
                "PopupMenu/#WithdrawStage_Message"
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

    /// <summary>
    /// Before the first run has ended the lobby is closed, so leaving leads to the title.
    /// </summary>
    async Task OnGoToLobby()
    {
        if (!PlayManager.IsInGame)
        {
            Views.GoToLobbyView();
            return;
        }
        var question = PopupYesNo.Open("PopupMenu/#YesNo_GoToLobby");
        if (IsInPrologueStage)
            (question.TitleTerm, question.MessageTerm) = (
                goToLobbyButton.Term,
                "PopupMenu/#WithdrawStage_Message"
            );
        else if (IsChoosingDifficulty)
            question.MessageTerm = "PopupMenu/#LeavePreparation_Message";
        if (!await Confirm(question, "PopupMenu/#Leave", isLoss: IsInPrologueStage))
            return;
        Analytics.LogEvent("c_Menu_ToLobby");
        CustomAnalyticsManager.AddEventType(UserAction_ToLobby);
        bool hasLobby = !ClientData.IsNewUserFirstGame;
        PlayManager.ExitGame(goToLobby: hasLobby);
        if (!hasLobby)
            Views.GoToMainView();
    }

    async Task OnBugReport()
    {
        var input = PopupInputField.Open("PopupMenu/#InputField_BugReport");
        input.PlaceHolderMsg = "PopupMenu/#InputField_Placeholder";
        if (await input.Answer(UntilHidden) is not { } text)
            return;
        // The report's picture should show the game. Other popups may be part of the run.
        Hide(instant: true);
        await TopView.OnSendBugReport(text, "SaveFiles", showResultPopup: true);
    }
}
