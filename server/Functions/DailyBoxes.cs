namespace MorvellanServer;

/// <summary>
/// The free boxes of the day. Their counter starts at the highest allowance that any account can
/// have, so that an advert removal raises the allowance on the day it is bought.
/// </summary>
public static class DailyBoxes
{
    public const int CounterStart = 50;

    const int PerLevel = 10,
        WithoutAdvert = 5;

    /// <summary>The boxes that an account may take in a day, for game and server alike.</summary>
    public static int Allowance(int noAdsLevel, Predicate<string> ownsProduct) =>
        ownsProduct(Product.Prefix + "noads_daily")
            ? CounterStart
            : Math.Max(1, noAdsLevel) * PerLevel;

    internal static void Renew(Account account)
    {
        Counter(account).Set(CounterStart);
        FreeCounter(account).Set(WithoutAdvert);
        if (Shop.NoAdsLevel(account) > 0)
            WaiveAdverts(account);
    }

    internal static void WaiveAdverts(Account account) => FreeCounter(account).Set(Left(account));

    /// <summary>
    /// The product for several boxes gives "amount" of those that need no advert; the other gives
    /// one.
    /// </summary>
    internal static void Deliver(Account account, Product product, Arguments arguments)
    {
        bool isSeveral = product.Name.EndsWith("_all");
        long amount = isSeveral ? arguments.Int("amount", 1, CounterStart) : 1,
            free = FreeCounter(account).Whole;
        Shop.Require(
            amount <= Left(account) && (!isSeveral || amount <= free),
            PurchaseState.error_exceeded_purchase_limit
        );
        Counter(account).Add(-amount);
        FreeCounter(account).Set(Math.Max(0, free - amount));
        foreach (var goods in product.Content)
            account.Grant(goods.Id, goods.Amount * amount);
    }

    static long Left(Account account)
    {
        int allowance = Allowance(Shop.NoAdsLevel(account), id => Shop.Owned(account)[id].Exists);
        return Math.Max(0, Counter(account).Whole - (CounterStart - allowance));
    }

    static TreeNode Counter(Account account) =>
        account.Node["DailyRewardCount/RANDOM/remainAdsCount"];

    static TreeNode FreeCounter(Account account) =>
        account.Node["DailyRewardCount/RANDOM/remainNoAdsCount"];
}
