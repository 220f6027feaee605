namespace MorvellanUI;

/// <summary>
/// The hardships and the loadout of the current run. Before a gateway run the hardships are chosen
/// here. The answer is whether to start: any other way out leaves the run's options as they were.
/// </summary>
[Popup("Difficulty")]
[Popup("DifficultySelect")]
public sealed partial class PopupDifficulty() : PopupBase<bool>(whenDismissed: false)
{
    /// <summary>Null unless the player is choosing.</summary>
    PenaltyChoice? choice;

    /// <summary>Whether a run is about to start. Set it before the first frame.</summary>
    public bool isStart { get; set; }

    /// <summary>The row whose description is open.</summary>
    internal PenaltyRow? Opened { get; private set; }

    /// <summary>Opens the popup for the run that is being set up.</summary>
    public static PopupDifficulty ShowAtStart()
    {
        var popup = ViewManager.Show<PopupDifficulty>(
            Player.IsGatewayRun ? "DifficultySelect" : "Difficulty"
        );
        popup.isStart = true;
        return popup;
    }

    public override void OnBack()
    {
        if (prevButton.Active)
            ShowLoadout(false);
        else
            Hide();
    }

    /// <summary>Opens a row's description, or closes it if it is open.</summary>
    internal void Open(PenaltyRow row)
    {
        Opened = Opened == row ? null : row;
        list.Refresh();
        int index = list.IndexOf(row);
        if (Opened == row && list.Visibility(index) > 0)
            list.ScrollTo(index, viewport: 1, point: 1, seconds: .2f);
    }

    internal void RefreshScores()
    {
        list.Refresh();
        if (choice == null)
            return;
        RefreshScoreText(choice);
        enterButton.Interactable = choice.IsEnough;
        ToggleAllSelect.SetQuietly(list.Shown.All(row => row.IsSelected));
    }

    protected override void OnStart()
    {
        choice = isStart && Player.IsGatewayRun ? new(Player.GetGatewayLevel()) : null;
        list.Items = choice?.Rows ?? PenaltyRow.OfRun();
        Opened = list.Items.FirstOrDefault();
        FillPage();
        if (choice != null)
            UpdatePanel(isChallenge: !choice.Load());
        ShowLoadout(false);

        backButton.Clicked += () => Hide();
        leaveButton.Clicked += () => Hide();
        menuButton.Clicked += TopView.OnClickMenu;
        nextButton.Clicked += () => ShowLoadout(true);
        prevButton.Clicked += () => ShowLoadout(false);
        enterButton.Clicked += OnClickButtonGo;
        autoSelectButton.Clicked += OnAutoSelect;
        ToggleAllSelect.Changed += OnToggleAllSelect;
        firstTab.Clicked += () => OnClickTab(isFirst: true);
        secondTab.Clicked += () => OnClickTab(isFirst: false);
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), list.Refresh);
    }

    /// <summary>The choice is offered again next time, also to a player who turns back.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        choice?.Store();
    }

    void OnClickTab(bool isFirst)
    {
        if (choice != null)
            UpdatePanel(isChallenge: isFirst);
        else
            ShowLoadout(!isFirst);
    }

    void UpdatePanel(bool isChallenge)
    {
        (firstTab.IsOpen, secondTab.IsOpen) = (isChallenge, !isChallenge);
        list.Filter = row => row.IsGateway != isChallenge;
        Opened = list.Shown[0];
        list.ScrollTo(Vec2.Zero);
        RefreshScores();
    }

    void ShowLoadout(bool isShown)
    {
        bool hasLoadout = ClientData.IsRuneUnlocked;
        (difficultyPanel.Active, settingPanel.Active) = (!isShown, isShown);
        autoSelectButton.Active = choice != null && !isShown;
        prevButton.Active = isStart && isShown;
        nextButton.Active = isStart && hasLoadout && !isShown;
        enterButton.Active = isStart && !nextButton.Active;
        // The score, which says so too, is out of sight here.
        bool lacksHardships = isShown && choice is { IsEnough: false };
        (enterButton.Term, enterButton.TextSize) = lacksHardships
            ? ("PopupDifficulty/#TooFew", 34)
            : ("PopupDifficulty/#Start", 46);
        tabs.Active = isStart ? choice != null && !isShown : hasLoadout;
        if (choice == null)
            (firstTab.IsOpen, secondTab.IsOpen) = (!isShown, isShown);
        PlaceSheet(isTall: isShown);
    }

    void OnToggleAllSelect(bool isOn)
    {
        foreach (var row in list.Shown)
            row.IsSelected = isOn;
        RefreshScores();
    }

    void OnAutoSelect()
    {
        choice!.AutoSelect();
        RefreshScores();
    }

    void OnClickButtonGo()
    {
        choice?.Commit();
        Reply(true);
    }
}
