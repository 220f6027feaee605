namespace MorvellanUI;

/// <summary>
/// Shows a strip of prizes for each boss box of the run, and lets the player open the next one. The
/// server draws and pays the prize; the spin only shows it.
/// </summary>
[Popup("BossBox")]
public sealed partial class PopupBossBox : PopupBase
{
    const string Tutorial = "bossbox";

    BossBoxList[] BossBoxs = [];
    bool isOpening;

    /// <summary>An advert that has been watched still counts after a failed call.</summary>
    bool hasWatched;

    /// <summary>The number of boxes that the run has opened.</summary>
    public int CurrentStep { get; private set; }

    static long Tickets => ClientData.GetLongResource("bossBoxTicket");

    protected override void OnCreate()
    {
        ticketButton.Term = "ViewCombat/AcquireOnceWithTicket";
        freeButton.Clicked += OnClickFreeButton;
        ticketButton.Clicked += OnClickTicketButton;
        foreach (var button in (PaperButton[])[adsButton, tripleButton, quintupleButton])
            button.Clicked += () => StartRandomSelection(needsAdvert: true).Forget();
        backButton.Clicked += OnBack;
        UpdateEnableBoxList();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Watch(typeof(ClientData), nameof(ClientData.OnNoAdsBossBoxChanged), RefreshButtons);
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateFixedTermProducts), RefreshButtons);
    }

    protected override void OnShown()
    {
        base.OnShown();
        if (ClientData.IsInitalized && !ClientData.CheckTutorial(Tutorial))
            Introduce().Forget();
    }

    async Task Introduce()
    {
        await PopupNotice.AnnounceUnlock(
            "Common/BossBox",
            NoticePage.Picture("Reward/BossBox"),
            ExplainBoxes,
            UntilHidden
        );
        ClientData.SaveTutorial(Tutorial, true);
    }

    void UpdateEnableBoxList()
    {
        int[] won = BossBox.Won;
        CurrentStep = won.Length;
        BossBoxs =
        [
            .. Enumerable
                .Range(0, TileLoop.MaxAct + 1)
                .Select(step => new BossBoxList(step, won, isCurrent: step == CurrentStep)),
        ];
        PlaceStrips();
        RefreshButtons();
    }

    public void OnClickFreeButton() => StartRandomSelection().Forget();

    public void OnClickTicketButton() => StartRandomSelection(paysTicket: true).Forget();

    void RefreshButtons()
    {
        if (isOpening)
            return;
        bool canAcquire = BossBox.CanAcquire && CurrentStep < BossBoxs.Length;
        var shown = ClientData.BossBoxMultiplier switch
        {
            0 => Tickets > 0 ? ticketButton : adsButton,
            1 => freeButton,
            3 => tripleButton,
            _ => quintupleButton,
        };
        foreach (var button in Pulls)
            (button.Active, button.Interactable) = (button == shown, canAcquire);
        adsButton.Active &= canAcquire;
        (adsButton.Icon, adsButton.NoteTerm) =
            AdsButton.ShowsIcon && !hasWatched
                ? ("Icon/film-projector", "PopupBossBox/#Advert")
                : ("", "PopupBossBox/#Free");
        TextParameters.On(ticketButton).Set("Remain", $"{Tickets}");
        nextBossLabel.Active = TileLoop.Act < 4 && !BossBox.CanAcquire;
        backButton.Paper = canAcquire ? ButtonPaper.Page : ButtonPaper.Lamp;
        backButton.At = (shown.Active ? -358 : 0, backButton.At.Y);
        FitPage();
    }

    async Task StartRandomSelection(bool paysTicket = false, bool needsAdvert = false)
    {
        var token = UntilHidden;
        SetOpening(true);
        try
        {
            if (needsAdvert)
                hasWatched = hasWatched || await AdsButton.WatchForBossBox(token);
            if (needsAdvert && !hasWatched)
                return;
            TopView.Instance?.HoldsStones = true;
            var drawing = Draw(paysTicket, token);
            await BossBoxs[CurrentStep].PlayRandomSelectionEffect(drawing, token);
            if (await drawing is { } prize)
                await OnEventEndSelection(prize, token);
        }
        finally
        {
            TopView.Instance?.HoldsStones = false;
            if (IsShown)
            {
                SetOpening(false);
                UpdateEnableBoxList();
            }
        }
    }

    /// <summary>
    /// Returns null after a refusal, and if the player stops trying, who then goes back to the title.
    /// Neither costs anything.
    /// </summary>
    static async Task<BossBoxPrize?> Draw(bool paysTicket, CancellationToken token)
    {
        BossBoxPrize? prize = null;
        using var _ = new ViewManager.GainNoticeScope();
        ViewManager.SetShowResourcePopupAll(false);
        while (await PopupRetry.FailureOf(Ask, token) != null)
            if (!await WantsToRetry(token))
            {
                Analytics.LogEvent("BossBox_Fail_Exit");
                ClientData.Leave();
                return null;
            }
        if (prize == null)
            ViewManager
                .Show<PopupNotice>()
                .SetTitleAndMessage("Common/BossBox", "PopupBossBox/#Refused");
        return prize;

        async Task Ask()
        {
            // The spin stays in view.
            using var _ = TopView.Block(alpha: 0);
            Analytics.LogEvent("BossBox");
            string outcome = "BossBox_Fail";
            try
            {
                prize = await BossBox.Open(paysTicket);
                outcome = "BossBox_Success";
            }
            finally
            {
                Analytics.LogEvent(outcome);
            }
        }
    }

    static Task<bool> WantsToRetry(CancellationToken token)
    {
        var dialog = PopupYesNo.Open("PopupNotice/#Notice_NetworkError");
        dialog.SetVoid();
        dialog.OkTerm = "PopupNotice/#Notice_NetworkError_Button";
        dialog.CancelTerm = "ViewMain/#ToTitle";
        return dialog.IsConfirmed(token);
    }

    async Task OnEventEndSelection(BossBoxPrize prize, CancellationToken token)
    {
        MeasurementManager.TrackEventFirebase(
            ClientData.BossBoxMultiplier switch
            {
                5 => "BossBox5x",
                3 => ClientData.NoRewardAds ? "BossBox3xByNoRewardAds" : "BossBox3xByWatchingAds",
                _ => "BossBox1x",
            }
        );
        string goods = BossBoxTable.Shipped.Prizes[prize.Index].Goods;
        await box.Open(goods, token);
        TopView.Instance?.HoldsStones = false;
        var notice = ViewManager.Show<PopupNoticeGet>();
        if (goods == Goods.Stone)
            notice.SetStone(prize.Amount);
        else if (goods == Goods.Key)
            notice.SetKey(prize.Amount);
        else
            notice.SetExpBoosterTicket(prize.Amount);
        await notice.Closed(token);
    }

    void SetOpening(bool value)
    {
        isOpening = value;
        HidesOnBack = backButton.Interactable = !value;
        foreach (var button in Pulls)
            button.Interactable = !value;
    }
}
