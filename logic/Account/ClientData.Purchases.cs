/*
 * Answers what the account owns, which sales are open and what the daily counters say. Each
 * property reads Node afresh, so a change from the server shows at the next read.
 * PurchasedProducts collects the bought ids, and IsAlreadyPurchased applies the rules on top:
 * passes expire with their term, and other products also count through related or discounted ids.
 * Owns, NoAdsLevel and the sale checks build on that answer.
 */
namespace MorvellanLogic;

/// <summary>
/// What the account has bought, and the offers and daily counters that depend on it.
/// </summary>
partial class ClientData
{
    const string ProductPrefix = "morvellan_";

    /// <summary>
    /// A product also counts as owned through any of these. The ids lack their prefix.
    /// </summary>
    static readonly Dictionary<string, string[]> ownedThrough = new()
    {
        ["playpass_challenge"] = ["playpass"],
        ["playpass_gateway"] = ["playpass_2"],
        ["noads_5x"] = ["noads_1x5x", "noads_3x5x", "noads_r5x", "noads_d5x", "noads_dr5x"],
        ["noads_3x"] = ["noads_1x3x", "noads_r3x", "noads_d3x"],
        ["noads_1x"] = ["noads_daily", "noads_1x_3000"],
    };

    /// <summary>
    /// The products that have been bought, by their groups. Starter packs and climbing passes can be
    /// bought again, so their one-time marks do not count.
    /// </summary>
    public static Dictionary<string, string[]> PurchasedProducts =>
        Node("FixedTermProducts")
            .Children.ToDictionary(
                group => group.Key,
                group =>
                    group["Products"]
                        .Children.Where(product => product.Flag == true)
                        .Select(product => product.Key)
                        .Where(id => group.Key != "OncenessProducts" || IsBoughtOnce(id))
                        .ToArray()
            );

    public static bool NoAds => Node("NoAds").Flag == true;
    /// <summary>
    /// IsAlreadyPurchased reads this property for "noads_1x". The call back into it ends there,
    /// because "noads_reward" matches none of its special names.
    /// </summary>
    public static bool NoRewardAds => Node("NoRewardAds").Flag == true || Owns("noads_reward");
    public static bool Playpass => Node("Playpass").Flag == true;
    public static bool Playpass2 => Node("Playpass2").Flag == true;
    public static long NoAdsActivatedUntil =>
        Node("NonConsumable/NoAdsBossBox/ActiveUntil").Whole ?? 0;
    public static bool NoAdsBossBoxPermanent =>
        Node("NonConsumable/NoAdsBossBox/Permanent").Flag == true;
    /// <summary>
    /// The end is exclusive, and a missing end reads as 0, which is long past.
    /// </summary>
    public static bool NoAdsBossBoxTemporary =>
        MorvellanCoreUtil.GetCurrentJavaTimeStampUTC() < NoAdsActivatedUntil;
    public static bool NoAdsBossBox => NoAdsBossBoxPermanent || NoAdsBossBoxTemporary;
    /// <summary>
    /// The highest level is tried first, and 0 means none. An account with only "noads_d3x" fails
    /// at 5 and gets 3; while NoAdsBossBox holds, it gets 5.
    /// </summary>
    public static int NoAdsLevel =>
        ((int[])[5, 3, 1]).FirstOrDefault(level => Owns($"noads_{level}x"));

    /// <summary>0 for an account without any advert removal.</summary>
    public static int BossBoxMultiplier => Math.Max(NoAdsLevel, NoRewardAds ? 3 : 0);
    /// <summary>
    /// The lambda leaves exactMatch at false, so related and discounted products count too.
    /// </summary>
    public static int MaxDailyBoxCount =>
        DailyBoxes.Allowance(NoAdsLevel, id => IsAlreadyPurchased(id));
    public static long DailyRemainAdsCount =>
        Node("DailyRewardCount/RANDOM/remainAdsCount").Whole ?? 0;
    public static long DailyRemainNoAdsCount =>
        Node("DailyRewardCount/RANDOM/remainNoAdsCount").Whole ?? 0;
    public static long LastDailyWatchTime =>
        Node("DailyRewardCount/RANDOM/lastDailyWatchTimeUTC").Whole ?? 0;
    /// <summary>
    /// A missing id reads as -1, unlike the counters above, which read as 0.
    /// </summary>
    public static long DailyRandomRuneBoxID_Epic => Node("DailyRandomIDs/runeEpic").Whole ?? -1;
    public static long DailyRandomRuneBoxID_Legendary =>
        Node("DailyRandomIDs/runeLegendary").Whole ?? -1;
    public static long DailyRandomSnackBoxID_Epic => Node("DailyRandomIDs/snackEpic").Whole ?? -1;
    public static long DailyRandomSnackBoxID_Legendary =>
        Node("DailyRandomIDs/snackLegendary").Whole ?? -1;
    /// <summary>
    /// Without any record the answer is 5; a record without "nextKeys" gives 0.
    /// </summary>
    public static int WatchingAdsKeys =>
        Node("watchingAds") is { Exists: true } node ? node["nextKeys"].Int ?? 0 : 5;

    /// <summary>In local time.</summary>
    public static DateTime LastWatchingAds =>
        WallClock.ToLocal(DateTime.UnixEpoch.AddMilliseconds(Node("watchingAds/date").Whole ?? 0));

    public static bool IsNoAdsSaleStarted => HasStarted("NoAdsSale");
    public static bool IsPremiumPassSaleStarted => HasStarted("PremiumPassSale");
    public static bool IsEthericPassSaleStarted => HasStarted("EthericPassSale");
    public static DateTime NoAdsSaleEndTime => EndOf("NoAdsSale");
    public static DateTime PremiumPassSaleEndTime => EndOf("PremiumPassSale");
    public static DateTime EthericPassSaleEndTime => EndOf("EthericPassSale");
    /// <summary>
    /// Any level closes the offer, even one that comes from NoRewardAds or a temporary
    /// NoAdsBossBox.
    /// </summary>
    public static bool IsNoAdsOnSale => IsOpen("NoAdsSale") && NoAdsLevel == 0;
    /// <summary>
    /// Ownership lapses with the pass, so a buyer of an earlier pass can see the offer again.
    /// </summary>
    public static bool IsPremiumPassOnSale => IsOpen("PremiumPassSale") && !Owns("premium_pass");
    public static bool IsEthericPassOnSale => IsOpen("EthericPassSale") && !Owns("etheric_pass");

    public static int couponFailedCount => Node("CouponFailState/failedCount").Int ?? 0;

    public static long GetCouponRetryTimestamp() =>
        Node("CouponFailState/nextRetryTime").Whole ?? 0;

    /// <summary>
    /// Without a recorded failure the retry time is 0, so redeeming is available.
    /// </summary>
    public static bool IsCouponRedeemAvailable() =>
        MorvellanCoreUtil.GetCurrentJavaTimeStampUTC() >= GetCouponRetryTimestamp();

    /// <summary>
    /// Passes count as owned only within the pass or season in which they were bought.
    /// </summary>
    public static bool IsAlreadyPurchased(string productId, bool exactMatch = false)
    {
        string[] owned = [.. PurchasedProducts.Values.SelectMany(static products => products)];
        // An exact match needs the stored id with its prefix and skips the rules for passes,
        // related products and advert removal.
        if (exactMatch)
            return owned.Contains(productId);
        string name = productId.Replace(ProductPrefix, "");
        // Contains also catches variants such as a discounted pass. The list of owned products is
        // not consulted here: the stored purchase time decides, and one that cannot be parsed
        // means not owned.
        if (name.Contains("premium_pass") || name.Contains("etheric_pass"))
            return Kst.Parse(
                    GetStringResource(name.Contains("premium") ? "premiumPass" : "ethericPass")
                )
                    is { } bought
                && GetPlayPassID(bought) == GetPlayPassID();
        if (name == "climbing_pass")
            return IsInitalized && GetLongResource("climbingPass") == SeasonId;
        // The id is compared as given, so it must carry its prefix. "noads_3x" yields three
        // related ids and itself, each then tried in its discount forms.
        var forms = ownedThrough
            .GetValueOrDefault(name, [])
            .Select(other => ProductPrefix + other)
            .Append(productId);
        // The two spellings of the package stand for each other. The last two lines grant a level
        // without a purchase, and the one from NoAdsBossBox can end with time.
        return forms.SelectMany(DiscountForms).Any(owned.Contains)
            || name == "package_once_4" && owned.Contains(ProductPrefix + "package_once_04")
            || name == "package_once_04" && owned.Contains(ProductPrefix + "package_once_4")
            || name == "noads_5x" && NoAdsBossBox
            || name == "noads_1x" && NoRewardAds;
    }

    /// <summary>
    /// Owning either form counts for both: "a" also tries "a_discount", and "a_discount" also tries
    /// "a". Repeated or unused forms do no harm in a search.
    /// </summary>
    internal static string[] DiscountForms(string productId) =>
        [productId, productId + "_discount", productId.Replace("_discount", "")];

    static bool Owns(string name) => IsAlreadyPurchased(ProductPrefix + name);

    /// <summary>
    /// PurchasedProducts applies this to the "OncenessProducts" group alone. Contains covers ids
    /// with a suffix as well.
    /// </summary>
    static bool IsBoughtOnce(string productId) =>
        !productId.Contains(ProductPrefix + "starterpack")
        && !productId.Contains(ProductPrefix + "climbing_pass");

    /// <summary>
    /// Without an open date the comparison with null is false, so the sale has not started.
    /// </summary>
    static bool HasStarted(string sale) =>
        MorvellanCoreUtil.GetCurrentJavaTimeStampUTC() >= Node(sale)["openDate"].Whole;

    static DateTime EndOf(string sale) =>
        Node(sale)["expirationDate"].Whole is { } end
            ? DateTime.UnixEpoch.AddMilliseconds(end)
            : DateTime.MinValue;

    /// <summary>
    /// The end itself still counts as open. A sale without an end gets DateTime.MinValue from EndOf
    /// and is therefore closed.
    /// </summary>
    static bool IsOpen(string sale) => HasStarted(sale) && WallClock.UtcNow <= EndOf(sale);
}
