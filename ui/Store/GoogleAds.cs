namespace MorvellanUI;

/// <summary>
/// Shows rewarded adverts. An intermission stands in for them, so there is nothing to load.
/// </summary>
public static class GoogleAds
{
    /// <summary>
    /// Shows the intermission and returns, once it has closed, whether it was watched to its end. Do
    /// not call this under the blocker.
    /// </summary>
    /// <param name="place">"BossBox", "GameStart" or "DailyBox".</param>
    /// <param name="owner">Closes the intermission and cancels the wait.</param>
    public static async Task<bool> ShowRewardedVideo(string place, CancellationToken owner)
    {
        Log.Info($"[ADS] ShowRewardedVideo {place}");
        if (Only<PopupBackupAds>.Instance is { IsShown: true })
        {
            MeasurementManager.TrackEventFirebase("AdShowFailedReward");
            return false;
        }
        var intermission = ViewManager.Show<PopupBackupAds>();
        await intermission.Closed(owner);
        if (intermission.IsWatched)
            ClientData.LastWatchAds = WallClock.Now;
        return intermission.IsWatched;
    }
}
