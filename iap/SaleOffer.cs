namespace IAP;

/// <summary>
/// A limited sale of one product, which the account opens when it first looks at the offer.
/// </summary>
public sealed record SaleOffer(
    string RegularId,
    string SaleId,
    string OpeningFunction,
    string ChangeEvent,
    Func<bool> IsStarted,
    Func<bool> IsOnSale,
    Func<DateTime> EndTime
)
{
    const float LongestWait = 60;

    public static readonly SaleOffer NoAds = new(
        "morvellan_noads_1x",
        "morvellan_noads_1x_3000",
        "OpenNoAdsSale",
        nameof(ClientData.OnUpdateNoAdsSale),
        () => ClientData.IsNoAdsSaleStarted,
        () => ClientData.IsNoAdsOnSale,
        () => ClientData.NoAdsSaleEndTime
    );

    static readonly SaleOffer[] all =
    [
        NoAds,
        new(
            "morvellan_premium_pass",
            "morvellan_premium_pass_3000",
            "OpenPremiumPassSale",
            nameof(ClientData.OnUpdatePremiumPassSale),
            () => ClientData.IsPremiumPassSaleStarted,
            () => ClientData.IsPremiumPassOnSale,
            () => ClientData.PremiumPassSaleEndTime
        ),
        new(
            "morvellan_etheric_pass",
            "morvellan_etheric_pass_4900",
            "OpenEthericPassSale",
            nameof(ClientData.OnUpdateEthericPassSale),
            () => ClientData.IsEthericPassSaleStarted,
            () => ClientData.IsEthericPassOnSale,
            () => ClientData.EthericPassSaleEndTime
        ),
    ];

    /// <summary>The variant that is sold at this moment.</summary>
    public string OfferedId => IsOnSale() ? SaleId : RegularId;

    /// <summary>The time until the sale ends, such as "26:05:09".</summary>
    public string TimeLeft =>
        MorvellanGameUtil.GetHMSofMiliseconds(
            (long)Math.Max(0, (EndTime() - WallClock.UtcNow).TotalMilliseconds)
        );

    public bool CanOpen => !IsStarted() && !ClientData.IsAlreadyPurchased(RegularId);

    /// <summary>The sale of a regular product or of its variant; null for any other.</summary>
    public static SaleOffer? Of(string productId) =>
        Array.Find(all, sale => sale.RegularId == productId || sale.SaleId == productId);

    /// <summary>After a failure the regular offer stands, and the next look asks again.</summary>
    public async Task Open(CancellationToken owner)
    {
        try
        {
            var answer = await FirebaseDatabase.CallHttpsFunction(OpeningFunction);
            double limit = Clock.RealNow + LongestWait;
            if (answer.ResultCode == ResultCode.Success)
                await Frames.Until(() => IsOnSale() || Clock.RealNow > limit, owner);
        }
        catch (ServerException error)
        {
            Log.Warning($"A sale could not be opened: {error.Message}");
        }
    }
}
