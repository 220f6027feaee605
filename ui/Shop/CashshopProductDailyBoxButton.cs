namespace MorvellanUI;

/// <summary>
/// The tile of the day's free boxes: first those that need no advert, all at once, and then one for
/// each advert.
/// </summary>
public sealed class CashshopProductDailyBoxButton : CashshopProductButton
{
    const string OneBox = "morvellan_daily_freebox",
        SeveralBoxes = "morvellan_daily_freebox_all";
    const int FirstWait = 30,
        WaitPerBox = 2;

    readonly TermCounter redraw = new(.5f);
    readonly Label subTitle = Labels.Amount((308, 42));
    readonly NoAdsPopupButton NoAdsButton = new()
    {
        At = (166, 186),
        Size = (284, 64),
        TextSize = 28,
    };
    bool isTaking;

    public CashshopProductDailyBoxButton()
    {
        (subTitle.At, subTitle.Pivot, subTitle.Align) = ((24, 42), (0, .5f), (0, .5f));
        NoAdsButton.OnHidePopup += UpdateState;
    }

    /// <summary>The boxes that can still be taken today.</summary>
    public static int RemainAdsCount =>
        (int)Math.Max(0, ClientData.DailyRemainAdsCount - (DailyBoxes.CounterStart - Most));

    /// <summary>Those among them that need no advert.</summary>
    public static int FreeCount => (int)Math.Min(ClientData.DailyRemainNoAdsCount, RemainAdsCount);

    public override bool IsBought => RemainAdsCount < 1;

    protected override Node[] Nodes => [.. base.Nodes, subTitle, NoAdsButton];

    static int Most => ClientData.MaxDailyBoxCount;

    /// <summary>The day's first box is free even without an allowance.</summary>
    static bool NeedsAdvert => FreeCount < 1 && RemainAdsCount < Most;

    static TimeSpan AdvertWait =>
        ClientData.LastWatchAds.AddSeconds(FirstWait + (Most - RemainAdsCount) * WaitPerBox)
        - WallClock.Now;

    /// <summary>Redraws the tile, and moves it to one of the last three places.</summary>
    public void UpdateState()
    {
        if (Parent == null)
            return;
        Reload();
        SiblingIndex = Math.Max(0, Parent.Children.Count - 1 - MorvellanCoreUtil.RandomRange(0, 3));
    }

    public override void PurchaseItem()
    {
        if (IsBought)
            ViewManager
                .Show<PopupNoticeNo>()
                .SetError("PopupCashshop/#UI_CashShop_NoRemainDailyAdsCount", "");
        else if (!isTaking)
            Take().Forget();
    }

    protected override void OnStart() => UpdateState();

    /// <summary>Makes room for the button in the window.</summary>
    protected override void Arrange()
    {
        base.Arrange();
        Art.Scale = Vec2.One * (NoAdsButton.Active ? .68f : 1);
        Art.At -= (0, NoAdsButton.Active ? 30 : 0);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (redraw.FrameTick())
            ShowPrice();
    }

    protected override void ShowPrice()
    {
        bool offersAdvert = NeedsAdvert && !IsBought;
        var wait = offersAdvert ? AdvertWait : TimeSpan.Zero;
        subTitle.Text = $"({RemainAdsCount}/{Most})";
        Stamp.Term = "IAP/GetAllCompleted";
        (NoAdsButton.Active, Dot.Active) = (offersAdvert, !NeedsAdvert);
        Price.Interactable = Interactable = wait <= TimeSpan.Zero;
        Price.Paper = NeedsAdvert ? ButtonPaper.Page : ButtonPaper.Leaf;
        Price.Title.Set("N", FreeCount > 0 ? $"{FreeCount}" : "2");
        Price.SetTerm(
            !Interactable ? ""
            : NeedsAdvert ? "IAP/WatchAds"
            : "IAP/FreeN"
        );
        if (!Interactable)
            Price.Title.Text = $@"<sprite name=ads> {wait:mm\:ss}";
    }

    async Task Take()
    {
        isTaking = true;
        try
        {
            if (FreeCount > 0)
                await FirebaseFunc.PurchaseItem(SeveralBoxes, new { amount = FreeCount });
            else if (!NeedsAdvert)
                await FirebaseFunc.PurchaseItem(OneBox);
            else if (await WatchAdvert())
            {
                Log.Info("[ADS REWARD] now grant daily reward");
                await FirebaseFunc.PurchaseItem(OneBox);
                Log.Info("[ADS REWARD] now grant daily reward finished");
            }
        }
        finally
        {
            isTaking = false;
        }
        UpdateState();
    }

    /// <summary>
    /// The advert outlives the tile, because the shop may be rebuilt while the player watches.
    /// </summary>
    static Task<bool> WatchAdvert()
    {
        MeasurementManager.TrackEventFirebase("DailyRewardAds");
        return GoogleAds.ShowRewardedVideo("DailyBox", ViewManager.Instance!.Gone);
    }
}
