namespace MorvellanServer;

static class Stones
{
    /// <summary>
    /// Adds the stones that have grown since the last charge. Unfinished minutes carry over.
    /// </summary>
    [Function]
    public static void ChargeStones(Account account)
    {
        var table = Economy.Stones;
        var last = account.Node["Stones/lastChargeTimeUTC"];
        long now = account.Now.ToUnixMilliseconds(),
            since = Math.Min(last.Value.Whole ?? now, now),
            period = table.ChargeMinutes * TimeSpan.MillisecondsPerMinute,
            charges = (now - since) / period,
            room = Math.Max(0, table.ChargeLimit - account.Balance(Goods.Stone));
        account.Grant(Goods.Stone, Math.Min(room, charges * table.PerCharge));
        last.Set(since + charges * period);
    }

    /// <summary>The fee of a new run stays paid until <see cref="UsePaidStart"/>.</summary>
    [Function]
    static object ConsumeStones(Account account, Arguments arguments)
    {
        int type = arguments.Int("type", 1, int.MaxValue);
        var price = Economy.Stones.Prices.GetValueOrDefault(type) ?? throw Arguments.Invalid;
        bool hasPass = price.Pass != null && account.Node[price.Pass].Flag;
        ChargeStones(account);
        int stones = hasPass ? price.WithPass : price.Price;
        if (price.IsStart && !account.Node["PaidStarts"][type].MarkOnce())
            stones = 0;
        account.Pay(Goods.Stone, stones);
        RunLedger.Record(account, arguments, stones);
        return new { afterAmount = account.Balance(Goods.Stone) };
    }

    /// <summary>An advert pays a new run's fee in place of the stones.</summary>
    [Function]
    static void PayStartByAdvert(Account account, Arguments arguments)
    {
        int type = arguments.Int("type", 1, int.MaxValue);
        if (Economy.Stones.Prices.GetValueOrDefault(type) is not { IsStart: true })
            throw Arguments.Invalid;
        account.Node["PaidStarts"][type].MarkOnce();
    }

    [Function]
    static void UsePaidStart(Account account, Arguments arguments) =>
        account.Node["PaidStarts"][arguments.Int("type", 1, int.MaxValue)].Set(null);
}
