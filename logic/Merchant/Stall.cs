using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>
/// The decisions of a visit to a merchant. A trade changes the run and the merchant's record and
/// saves both at once. A trade that is not possible does nothing. The tasks end when the notices
/// are closed.
/// </summary>
public sealed class Stall
{
    /// <summary>The relics that a merchant buys.</summary>
    public static readonly string[] Coins = [EnchantedCoin, GoldenCoinBank];

    readonly Merchant merchant;

    public Stall(Merchant merchant)
    {
        this.merchant = merchant;
        LayOut();
    }

    /// <summary>
    /// Reinforcements by colour, relics, then decomposition. After a load, only sold reinforcements
    /// are still there; after a refresh, nothing that was sold.
    /// </summary>
    public IReadOnlyList<Good> Goods { get; private set; } = [];

    public bool CanRefresh => !merchant.Refreshed;

    /// <summary>The gold offered for a coin, or null if the player cannot sell it.</summary>
    public static int? OfferFor(string coin) =>
        Coins.Contains(coin) && Player.GetCustomRelic(coin) is { } relic
            ? relic.value + (coin == GoldenCoinBank ? relic.Func("Bonus") : 0)
            : null;

    public Task Buy(RelicGood good)
    {
        if (!CanBuy(good))
            return Task.CompletedTask;
        merchant.Relics!.RemoveAll(offer => offer.Relic == good.Relic);
        var paid = Pay(good, showNotice: false);
        return Deliver(paid, new() { Relics = [good.Relic] }, QuestType.BuyRelicInMerchant);
    }

    public Task Buy(Service service, string spell)
    {
        if (!CanBuy(service) || !service.Candidates().Contains(spell))
            return Task.CompletedTask;
        var paid = Pay(service, showNotice: true);
        if (service is ReinforceService { Type: var type })
        {
            int place = merchant.Reinforces!.FindIndex(offer => offer.Type == type);
            merchant.Reinforces[place] = (type, Merchant.Sold);
            PlayerJourney.AddReinforceCost(type, 10);
            return Deliver(
                paid,
                new() { SpellsReinforce = [spell] },
                QuestType.EnhanceSpellInMerchant
            );
        }
        merchant.Decompose = Merchant.Sold;
        PlayerJourney.AddDecomposeCost(Player.SumOptions(EOption.Base_Lv1, 2, 3, 4, 5));
        return Deliver(
            paid,
            new() { SpellsDecompose = [spell] },
            QuestType.DecompositSpellInMerchant
        );
    }

    public static Task Sell(string coin)
    {
        if (OfferFor(coin) is not { } gold)
            return Task.CompletedTask;
        List<Task> shown =
        [
            .. PlayerJourney.Lose(new() { Relics = [coin] }, SRewardReason.Picked),
            .. PlayerJourney.Gain(new() { Gold = gold }),
        ];
        SaveSlot.SaveCurrent();
        return Task.WhenAll(shown);
    }

    /// <summary>Replaces the goods, once in a visit. The caller has taken the payment.</summary>
    public bool Refresh()
    {
        if (!CanRefresh)
            return false;
        merchant.Init(CanDecompose: merchant.Decompose >= 0);
        merchant.Refreshed = true;
        LayOut();
        return true;
    }

    /// <summary>Lets the relics that were not bought be drawn again later.</summary>
    public static void Close() => PoolManager.FlushDrawReserved();

    void LayOut()
    {
        List<Good> goods =
        [
            .. (merchant.Reinforces ?? [])
                .OrderBy(offer => offer.Type)
                .Select(offer => new ReinforceService(offer.Type) { IsSold = offer.Price < 0 }),
            .. (merchant.Relics ?? []).Select(offer => new RelicGood(offer.Relic, offer.Price)),
        ];
        if (merchant.Decompose >= 0)
            goods.Add(new DecomposeService());
        Goods = goods;

        if (Player.GetCustomRelic(VIPMembershipCard, showEffect: true) is { } card)
            goods.ForEach(good => good.LowerRate(card.Func(0)));
        Player.OnCustomRune(
            Rune_Discount,
            (rune, _, rank) => goods.ForEach(good => good.LowerRate(rune.GetValue(rank)))
        );
        var unsold = goods.FindAll(good => !good.IsSold);
        foreach (var (key, rate) in merchant.Discounted ??= [.. DrawDiscounted(unsold)])
            unsold.Find(good => good.Key == key)?.AddDiscount(rate);
        SaveSlot.SaveCurrent();
    }

    IEnumerable<(string, int)> DrawDiscounted(List<Good> goods)
    {
        foreach (var (count, rate) in merchant.Discounts ?? [])
        foreach (var good in Player.Shuffle([.. goods], "셔플: 강화마법진").Take(count))
            yield return (good.Key, rate);
    }

    bool CanBuy(Good good) => Goods.Contains(good) && !good.IsSold && good.IsAffordable;

    List<Task> Pay(Good good, bool showNotice)
    {
        int price = good.Price;
        good.IsSold = true;
        for (int i = 0; i < merchant.Discounts?.Count; i++)
            if (merchant.Discounts[i] is var (count, rate) && good.DiscountRates.Contains(rate))
                merchant.Discounts[i] = (count - 1, rate);
        Player.AddFlag("PaidGold", price);
        return PlayerJourney.Lose(new() { Gold = price }, showNotice: showNotice);
    }

    static Task Deliver(List<Task> paid, Reward bought, QuestType quest)
    {
        List<Task> shown = [.. paid, .. PlayerJourney.Gain(bought, SRewardReason.Picked)];
        ClientData.ClearQuest(quest, 1);
        SaveSlot.SaveCurrent();
        return Task.WhenAll(shown);
    }
}
