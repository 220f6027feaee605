namespace MorvellanLogic;

/// <summary>
/// The times at which the account turns over, and the tick that watches for them.
/// </summary>
partial class ClientData
{
    partial class State
    {
        /// <summary>The half-day that the server last rolled the account over to.</summary>
        public long HalfDay;
        public bool InUpdatingDaily;
        public readonly TermCounter Second = new(1);
    }

    public static bool InUpdatingDaily => Current.InUpdatingDaily;

    /// <summary>At the turn of a half-day, this is that very moment.</summary>
    public static DateTime NextHalfDayUtc =>
        Calendar.HalfDayStart(Calendar.HalfDay(JustBefore(WallClock.UtcNow)) + 1);

    /// <inheritdoc cref="NextHalfDayUtc"/>
    public static DateTime NextDayUtc =>
        Calendar.DayStart(Calendar.Day(JustBefore(WallClock.UtcNow)) + 1);
    public static DateTime NextMondayUtc => Calendar.WeekStart(Calendar.Week(WallClock.UtcNow) + 1);
    public static DateTime SeasonEndUtc =>
        Calendar.SeasonStart(Calendar.Season(WallClock.UtcNow) + 1);

    /// <summary>
    /// Lies in the past from the turn of a half-day until the server has been asked about it.
    /// </summary>
    public static DateTime NextUpdateTimeUtc => Calendar.HalfDayStart(Current.HalfDay + 1);

    static GameCalendar Calendar => FirebaseApp.Calendar;

    /// <summary>Call once a frame.</summary>
    public static void Tick()
    {
        if (!IsInitalized)
            return;
        if (Current.FramesUntilQuestReport > 0 && --Current.FramesUntilQuestReport == 0)
            ReportingQuests();
        if (
            Current.Second.FrameTick()
            && !InUpdatingDaily
            && Calendar.HalfDay(JustBefore(WallClock.UtcNow)) != Current.HalfDay
        )
            FirebaseDatabase.Send(UpdateDailyInfo);
    }

    static DateTime JustBefore(DateTime time) => time.AddTicks(-1);

    static async Task UpdateDailyInfo()
    {
        var account = Current;
        long halfDay = Calendar.HalfDay(WallClock.UtcNow);
        account.InUpdatingDaily = true;
        try
        {
            ReportingQuests();
            if (GetPlayPassID() != globalUserData.userPlayPassData.playPassID)
                FollowPass();
            await FirebaseDatabase.CallHttpsFunction("UpdateDailyInfos");
            account.HalfDay = halfDay;
        }
        finally
        {
            account.InUpdatingDaily = false;
        }
    }
}
