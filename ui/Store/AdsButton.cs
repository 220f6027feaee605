namespace MorvellanUI;

/// <summary>The rule of the boss box's advert button.</summary>
public static class AdsButton
{
    /// <summary>False for an account whose advert removal lets it skip the advert.</summary>
    public static bool ShowsIcon =>
        !(ClientData.NoRewardAds || ClientData.NoAdsBossBox || ClientData.BossBoxMultiplier >= 1);

    /// <summary>Returns whether the box may be opened.</summary>
    public static async Task<bool> WatchForBossBox(CancellationToken owner)
    {
        bool needsAdvert = ShowsIcon;
        if (needsAdvert && !await GoogleAds.ShowRewardedVideo("BossBox", owner))
            return false;
        MeasurementManager.TrackEventFirebase(needsAdvert ? "BossBoxByAd" : "BossBoxByNoAd");
        return true;
    }
}
