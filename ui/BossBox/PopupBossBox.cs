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

    bool PaysTicket => !AdsButton.SkipsAdvert && Tickets > 0 && !hasWatched;

    protected override void OnCreate()
    {
        openButton.Clicked += () => StartRandomSelection().Forget();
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

    void RefreshButtons()
    {
        if (isOpening)
            return;
        bool canAcquire = BossBox.CanAcquire && CurrentStep < BossBoxs.Length;
        var texts = TextParameters.On(openButton);
        texts.Set("Remain", $"{Tickets:N0}");
        texts.Set("N", $"{ClientData.BossBoxMultiplier}");
        (openButton.Icon, openButton.NoteTerm) =
            !canAcquire ? ("", TileLoop.Act < TileLoop.MaxAct ? "PopupBossBox/#NextBoss" : "")
            : PaysTicket ? ("Icon/ticket", "ViewCombat/AcquireOnceWithTicket")
            : !AdsButton.SkipsAdvert && !hasWatched
                ? ("Icon/film-projector", "PopupBossBox/#Advert")
            : (
                AdsButton.ShowsIcon && !hasWatched ? "Icon/film-projector" : "",
                ClientData.BossBoxMultiplier > 1 ? "PopupBossBox/#Multiplied" : "PopupBossBox/#Free"
            );
        openButton.Interactable = canAcquire;
        backButton.Paper = canAcquire ? ButtonPaper.Page : ButtonPaper.Lamp;
    }

    async Task StartRandomSelection()
    {
        var token = UntilHidden;
        SetOpening(true);
        try
        {
            bool paysTicket = PaysTicket;
            if (!paysTicket && !(hasWatched = hasWatched || await AdsButton.WatchForBossBox(token)))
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
    /// Returns null after a refusal, or if the player stops trying. Neither costs anything.
    /// </summary>
    static async Task<BossBoxPrize?> Draw(bool paysTicket, CancellationToken token)
    {
        BossBoxPrize? prize = null;
        ViewManager.SetShowResourcePopupAll(false);
        try
        {
            bool isAnswered = await PopupRetry.Attempt(Ask, token);
            if (!isAnswered)
                Analytics.LogEvent("BossBox_Fail_Exit");
            if (isAnswered && prize == null)
                ViewManager
                    .Show<PopupNotice>()
                    .SetTitleAndMessage("Common/BossBox", "PopupBossBox/#Refused");
            return prize;
        }
        finally
        {
            ViewManager.ResetShowResourcePopupAll();
        }

        async Task Ask()
        {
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
        HidesOnBack = openButton.Interactable = backButton.Interactable = !value;
    }
}
