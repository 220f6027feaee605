namespace MorvellanUI;

/// <summary>
/// Shows whether the next daily advert reward can be taken, and how many are left. Its owner
/// handles the click.
/// </summary>
public sealed class DailyRewardButton : PaperButton
{
    const long PauseMilliseconds = 600_000;

    double nextUpdate;

    public void UpdateState()
    {
        long remaining = ClientData.DailyRemainAdsCount,
            secondsLeft =
                (
                    ClientData.LastDailyWatchTime
                    + PauseMilliseconds
                    - MorvellanCoreUtil.GetCurrentJavaTimeStampUTC()
                ) / 1000;
        Note = $"{remaining}";
        if (ClientData.IsAlreadyPurchased("morvellan_noads_daily"))
            (Interactable, Term) = (true, "PopupDailyRewards/#GetItemImmediately");
        else if (remaining < 1)
            (Interactable, Term) = (false, "PopupDailyRewards/#Receive");
        else if (secondsLeft > 0)
            (Interactable, Text) = (false, $"{secondsLeft / 60:00}:{secondsLeft % 60:00}");
        else
            (Interactable, Term) = (
                true,
                remaining % 2 == 1
                    ? "PopupDailyRewards/#WatchAds"
                    : "PopupDailyRewards/#GetFreeItem"
            );
    }

    protected override void OnEnable()
    {
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateDaily), UpdateState);
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateFixedTermProducts), UpdateState);
        UpdateState();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Clock.RealNow < nextUpdate)
            return;
        nextUpdate = Clock.RealNow + 1;
        UpdateState();
    }
}
