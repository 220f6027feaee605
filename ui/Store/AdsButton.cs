namespace MorvellanUI;

/// <summary>The rule of the boss box's advert button.</summary>
public static class AdsButton
{
    /// <summary>
    /// The first tier of the advert removal skips the advert too, but leaves the icon.
    /// </summary>
    public static bool ShowsIcon => !(ClientData.NoRewardAds || ClientData.NoAdsBossBox);

    public static bool SkipsAdvert => !ShowsIcon || ClientData.BossBoxMultiplier >= 1;

    /// <summary>Returns whether the box may be opened.</summary>
    public static async Task<bool> WatchForBossBox(CancellationToken owner)
    {
        bool needsAdvert = !SkipsAdvert;
        if (needsAdvert && !await GoogleAds.ShowRewardedVideo("BossBox", owner))
            return false;
        MeasurementManager.TrackEventFirebase(needsAdvert ? "BossBoxByAd" : "BossBoxByNoAd");
        return true;
    }
}
