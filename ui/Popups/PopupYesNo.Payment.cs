namespace MorvellanUI;

/// <summary>Prices, balances and payments.</summary>
partial class PopupYesNo
{
    bool isPaying;

    /// <summary>The price in the run's gold.</summary>
    public int Price
    {
        set => SetButton(CostType.gold, value, "PopupYesNo/#Buy");
    }

    /// <summary>The price in keys.</summary>
    public int Heart
    {
        set => SetButton(CostType.key, value);
    }

    public int Stone
    {
        set => SetButton(CostType.stone, value);
    }

    public int Piece
    {
        set => SetButton(CostType.runePiece, value);
    }

    public int BossAsh
    {
        set => SetButton(CostType.bossAsh, value);
    }

    public int ExpBooster
    {
        set => SetButton(CostType.expBoosterTicket, value);
    }

    /// <summary>The price in rune tickets of each level.</summary>
    public int[] Tickets
    {
        set
        {
            foreach (var (level, amount) in value.Index())
                SetButton(CostType.runeTicket1 + level, amount);
        }
    }

    /// <summary>
    /// Offers an advert in place of a price. An account without adverts confirms as free instead.
    /// </summary>
    public bool Ad
    {
        set
        {
            RemoveButton(CostType.ads);
            noAdsProductButton.Active = value && ClientData.NoAdsLevel == 0;
            if (value)
                AddAdsButton();
        }
    }

    /// <summary>What keys are spent on. Setting it shows the price, if that is fixed.</summary>
    public ConsumeKeysType ConsumeKeysType
    {
        get;
        set
        {
            field = value;
            if (keyPrices.TryGetValue(value, out int price))
                Heart = price;
        }
    }

    static readonly Dictionary<ConsumeKeysType, int> keyPrices = new()
    {
        [ConsumeKeysType.BUY_RUNE_PAGE] = 300,
        [ConsumeKeysType.BUY_SNACK_GRADE_0] = 2,
        [ConsumeKeysType.BUY_SNACK_GRADE_1] = 6,
        [ConsumeKeysType.BUY_SNACK_GRADE_2] = 12,
        [ConsumeKeysType.BUY_SNACK_GRADE_3] = 20,
        [ConsumeKeysType.BUY_SNACK_GRADE_4] = 30,
        [ConsumeKeysType.UPGRADE_RUNESLOT_LV0] = 100,
        [ConsumeKeysType.UPGRADE_RUNESLOT_LV1] = 200,
        [ConsumeKeysType.UPGRADE_RUNESLOT_LV2] = 400,
        [ConsumeKeysType.UPGRADE_RUNESLOT_LV3] = 800,
        [ConsumeKeysType.UPGRADE_RUNESLOT_LV4] = 1600,
    };

    /// <summary>
    /// What stones are spent on. Setting it shows the price that the server charges.
    /// </summary>
    public ConsumeStonesType ConsumeStonesType
    {
        get;
        set
        {
            field = value;
            if (Economy.Stones.Prices.ContainsKey((int)value))
                Stone = FirebaseFunc.GetStonePrice(value);
            if (
                value
                is ConsumeStonesType.BEGIN_NEW_GAME
                    or ConsumeStonesType.BEGIN_NEW_GAME_GATEWAY
            )
                Ad = ClientData.Stones < FirebaseFunc.GetStonePrice(value);
        }
    }

    /// <summary>Replaces the dialog's own test of the balance and its payment of stones.</summary>
    public Func<Task<bool>>? Payment { get; set; }

    /// <summary>
    /// The account may have bought an advert removal meanwhile. The page below follows that by itself.
    /// </summary>
    void UpdateAdsButton() => Hide();

    static int? TicketLevel(CostType costType) =>
        costType is >= CostType.runeTicket1 and <= CostType.runeTicket5
            ? costType - CostType.runeTicket1
            : null;

    static long Balance(CostType costType) =>
        costType switch
        {
            CostType.gold => PlayerJourney.Gold,
            CostType.key => ClientData.KeysTotalAmount,
            CostType.ethericKey => ClientData.EthericKeys,
            CostType.stone => ClientData.Stones,
            CostType.bossAsh => ClientData.BossAshes,
            _ when TicketLevel(costType) is { } level => ClientData.RuneTickets[level],
            _ => ClientData.GetLongResource($"{costType}"),
        };

    bool IsTooDear(CostType costType) =>
        costAmounts.TryGetValue(costType, out int price) && Balance(costType) < price;

    async Task Confirm(CostType costType)
    {
        if (!IsShown || isPaying)
            return;
        if (costType == CostType.ads && ClientData.NoAdsLevel == 0)
        {
            if (!await GoogleAds.ShowRewardedVideo("GameStart", UntilHidden))
                return;
            MeasurementManager.TrackEventFirebase("YesByAd");
        }
        else if (costType is CostType.Custom or CostType.free or CostType.ads)
            costType = CostType.free;
        else if (Payment == null && IsTooDear(costType))
        {
            var refusal = ViewManager.Show<PopupNoticeNo>();
            refusal.SetResourceType($"{costType}");
            if (costType == CostType.expBoosterTicket)
                refusal.HideStarted += () => TopView.OpenShopPopupAndScroll(CashshopV2.ExpTickets);
            return;
        }
        else if (!NoPay && !await Pay(costType))
            return;
        isPaying = true;
        onConfirm?.Invoke(costType);
        Reply(costType);
    }

    /// <summary>
    /// Takes gold or stones. The server takes every other currency together with the purchase that
    /// the caller requests.
    /// </summary>
    async Task<bool> Pay(CostType costType)
    {
        if (costType == CostType.gold)
            PlayerJourney.Lose(new() { Gold = costAmounts[costType] }, showNotice: false);
        if (costType != CostType.stone)
            return true;
        isPaying = true;
        try
        {
            return await (Payment ?? PayStones)();
        }
        finally
        {
            isPaying = false;
        }
    }

    Task<bool> PayStones() =>
        ServerCall.IsAccepted(async () =>
            (await FirebaseFunc.SendConsumeStones(ConsumeStonesType)).resultCode
        );
}
