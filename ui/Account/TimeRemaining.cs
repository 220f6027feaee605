namespace MorvellanUI;

/// <summary>Shows the hours, minutes and seconds that are left until a moment.</summary>
public class TimeRemaining : Label
{
    long shownSeconds = -1;

    /// <summary>In Unix milliseconds.</summary>
    public virtual long untilTimestamp { get; set; }

    /// <summary>Otherwise the label stays with its last text.</summary>
    public bool turnOffWhenExpired { get; init; } = true;

    protected override void OnUpdate()
    {
        long left = untilTimestamp - MorvellanCoreUtil.GetCurrentJavaTimeStampUTC();
        if (left < 0)
            Active = !turnOffWhenExpired;
        else if (left / 1000 != shownSeconds)
            (shownSeconds, Text) = (left / 1000, MorvellanGameUtil.GetHMSofMiliseconds(left));
    }
}

/// <summary>Counts down the temporary removal of the boss box's advert.</summary>
public sealed class TimeRemainingAds : TimeRemaining
{
    public override long untilTimestamp => ClientData.NoAdsActivatedUntil;
}
