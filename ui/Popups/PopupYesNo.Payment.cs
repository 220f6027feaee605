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

    /// <summary>What the keys of <see cref="Heart"/> are spent on.</summary>
    public ConsumeKeysType ConsumeKeysType { get; set; }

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
        }
    }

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

    async Task Confirm(CostType costType)
    {
        if (!IsShown || isPaying)
            return;
        if (costType is CostType.Custom or CostType.free)
            costType = CostType.free;
        else if (Balance(costType) < costAmounts[costType])
        {
            ViewManager.Show<PopupNoticeNo>().SetResourceType($"{costType}");
            return;
        }
        else if (!NoPay && !await Pay(costType))
            return;
        Reply(costType);
        onConfirm?.Invoke(costType);
    }

    /// <summary>
    /// Takes gold, keys, stones or a rune ticket. The server takes every other currency together
    /// with the purchase that the caller requests.
    /// </summary>
    async Task<bool> Pay(CostType costType)
    {
        if (costType == CostType.gold)
        {
            PlayerJourney.Lose(new() { Gold = costAmounts[costType] }, showNotice: false);
            return true;
        }
        isPaying = true;
        bool isPaid = await ServerCall.IsAccepted(() => PayOnServer(costType));
        isPaying = false;
        return isPaid;
    }

    async Task<int> PayOnServer(CostType costType) =>
        costType switch
        {
            CostType.key => (int)
                (await FirebaseDatabase.SendConsumeKeys(ConsumeKeysType)).resultCode,
            CostType.stone => (int)
                (await FirebaseFunc.SendConsumeStones(ConsumeStonesType)).resultCode,
            _ when TicketLevel(costType) is { } level => (int)
                await FirebaseDatabase.UseRuneTicketByKeys(level),
            _ => ResultCode.Success,
        };
}
