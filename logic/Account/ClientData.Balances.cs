namespace MorvellanLogic;

partial class ClientData
{
    partial class State
    {
        /// <summary>
        /// Gains that are shown already and that the server has yet to confirm, by goods.
        /// </summary>
        public readonly List<(string Goods, long Amount)> Predicted = [];
    }

    /// <summary>The goods whose amounts stand at or below each child of the user's node.</summary>
    static readonly ILookup<string, string> goodsByNode = Goods.Ids.ToLookup(id =>
        Goods.PathOf(id)!.Split('/')[0]
    );

    public static long KeysTotalAmount => GetLongResource(Goods.Key);
    public static long EthericKeys => GetLongResource(Goods.EthericKey);

    /// <summary>With the predicted gains.</summary>
    public static long KeysTotalAmountClient => Shown(Goods.Key);

    /// <inheritdoc cref="KeysTotalAmountClient"/>
    public static long EthericKeysClient => Shown(Goods.EthericKey);
    public static long PassTokens => globalUserData.userPlayPassData.token;
    public static long Stones => GetLongResource(Goods.Stone);
    public static long StoneLastChargeTimeUTC => Node("Stones/lastChargeTimeUTC").Whole ?? 0;

    /// <summary>With a wrong clock, at least within the right period.</summary>
    public static TimeSpan UntilStonesGrow
    {
        get
        {
            long period = Economy.Stones.ChargeMinutes * TimeSpan.MillisecondsPerMinute,
                since = WallClock.UtcNow.ToUnixMilliseconds() - StoneLastChargeTimeUTC;
            return TimeSpan.FromMilliseconds(period - Math.Abs(since) % period);
        }
    }

    public static long RunePieceCount => GetLongResource("runePiece");
    public static long RuneFusionToken => GetLongResource("runeFusionToken");
    public static long RuneFusionCoupon => GetLongResource("runeFusionCoupon");
    public static long ChangeNicknameCoupon => GetLongResource("changeNicknameCoupon");
    public static long BossAshes => GetLongResource(Goods.BossAsh);
    public static long ExpTickets => GetLongResource("expBoosterTicket");
    public static long[] RuneTickets => TicketsIn(Node("Consumable"));

    /// <summary>The balances that are checked before a purchase is sent.</summary>
    public static Dictionary<string, long> ConsumableAmounts =>
        (
            (string[])
                [
                    Goods.Key,
                    Goods.EthericKey,
                    Goods.PassToken,
                    Goods.Stone,
                    "runePiece",
                    Goods.BossAsh,
                    "expBoosterTicket",
                    "runeFusionToken",
                    "runeFusionCoupon",
                ]
        ).ToDictionary(id => id, GetLongResource);

    public static IEnumerable<string> resourceIds => Goods.Ids.Append(Goods.PassToken);

    /// <summary>
    /// The amount of any goods, such as "bossBoxTicket" or "runeBoxT5"; 0 for an unknown id.
    /// </summary>
    public static long GetLongResource(string id) =>
        id == Goods.PassToken ? PassTokens : Resource(id).Whole ?? 0;

    /// <summary>Whether the account has less than this price.</summary>
    public static bool Lacks(Goods price) => GetLongResource(price.Id) < price.Amount;

    /// <summary>A text, such as the time at which a pass was bought, or "" if there is none.</summary>
    public static string GetStringResource(string id) => Resource(id).Text ?? "";

    /// <inheritdoc cref="BoxTable.TypesIn(string, bool)"/>
    public static IEnumerable<string> GetBoxRewardList(string id, bool unpackBoxRewards) =>
        BoxTable.Shipped.TypesIn(id, unpackBoxRewards);

    /// <summary>
    /// Shows a gain of keys ahead of the server. Dispose the result once the call has ended.
    /// </summary>
    public static IDisposable SetKeysTotalAmountClientNotByServerValue(int value) =>
        new Prediction(Goods.Key, value);

    /// <inheritdoc cref="SetKeysTotalAmountClientNotByServerValue"/>
    public static IDisposable SetEthericKeysAmountClientNotByServerValue(int value) =>
        new Prediction(Goods.EthericKey, value);

    static Snapshot Resource(string id) =>
        Goods.PathOf(id) is { } path ? Node(path) : Snapshot.Missing;

    static long Shown(string goods) =>
        GetLongResource(goods)
        + Current.Predicted.Where(gain => gain.Goods == goods).Sum(gain => gain.Amount);

    static long[] TicketsIn(Snapshot consumables) =>
        [.. Enumerable.Range(0, 5).Select(level => consumables[$"RuneTickets/{level}"].Whole ?? 0)];

    static void RuneTicketsChanged(Snapshot before, Snapshot now)
    {
        if (Differs(before, now, "RuneTickets"))
            OnChangedRuneTicket?.Invoke(TicketsIn(before), TicketsIn(now));
    }

    static void GoodsChanged(Snapshot before, Snapshot now)
    {
        foreach (string id in goodsByNode[now.Key])
        {
            long old = Amount(before),
                amount = Amount(now);
            // A gain that was predicted has been shown already.
            if (old != amount && !Current.Predicted.Remove((id, amount - old)))
                Announce(id, old, amount);

            long Amount(Snapshot top) =>
                (Goods.PathOf(id)!.Split('/', 2) is [_, var below] ? top[below] : top).Whole ?? 0;
        }
    }

    static void AnnouncePasses(Snapshot before, Snapshot now)
    {
        foreach (string id in goodsByNode[now.Key])
            if (Differs(before, now, Goods.PathOf(id)!.Split('/', 2)[1]))
                OnChangedPassOwnership?.Invoke(id);
    }

    static void Announce(string id, long old, long amount)
    {
        AnnounceShown(id, amount - old);
        var balance = id switch
        {
            Goods.Key => OnChangedKey,
            Goods.EthericKey => OnChangedEthericKey,
            Goods.Stone => OnChangedStone,
            Goods.BossAsh => OnChangedBossAsh,
            Goods.PassToken => OnChangedPassTokens,
            "expBoosterTicket" => OnChangedExpTicket,
            "runePiece" => OnChangedRunePiece,
            "runeFusionToken" => OnChangedRuneFusionToken,
            "runeFusionCoupon" => OnChangedRuneFusionCoupon,
            _ => null,
        };
        balance?.Invoke(old, amount);
        switch (id.Split("Box"))
        {
            case ["daily", ""]:
                OnChangedDailyBox?.Invoke(amount);
                break;
            case ["premium", ""]:
                OnChangedPremiumBox?.Invoke(amount);
                break;
            case ["etheric", ""]:
                OnChangedEthericBox?.Invoke(amount);
                break;
            case ["rune", var type]:
                OnChangedRuneBox?.Invoke(type, amount);
                break;
            case ["snack", var type]:
                OnChangedSnackBox?.Invoke(type, amount);
                break;
        }
        // The pass tokens are announced whenever they are read, even if they are the same.
        if (old != amount)
            OnChangedGoods?.Invoke(id, old, amount);
    }

    static void AnnounceShown(string id, long change)
    {
        var shown =
            id == Goods.Key ? OnChangedKey_Client
            : id == Goods.EthericKey ? OnChangedEthericKey_Client
            : null;
        shown?.Invoke(Shown(id) - change, Shown(id));
    }

    /// <summary>Disposing takes back a gain that the server has not confirmed.</summary>
    sealed class Prediction : IDisposable
    {
        readonly State account = Current;
        readonly (string Goods, long Amount) gain;

        public Prediction(string goods, long balance)
        {
            account.Predicted.Add(gain = (goods, balance - Shown(goods)));
            AnnounceShown(goods, gain.Amount);
        }

        public void Dispose()
        {
            if (account.Predicted.Remove(gain) && account == Current)
                AnnounceShown(gain.Goods, -gain.Amount);
        }
    }
}
