namespace MorvellanEngine;

/// <summary>
/// Clicks that follow each other in one place, as to hurry the game. Whoever pauses for longer than before
/// begins a new series. Their pace is the usual pause between them, or 0 while that is unknown.
/// </summary>
readonly record struct ClickSeries(Vec2 Place, double Began, double LastAt, double Pace)
{
    /// <summary>A pointer that has moved further than this has been aimed anew.</summary>
    const float Reach = 40;

    /// <summary>
    /// Whoever pauses for twice as long as usual looks at what has come, and so does whoever pauses for longer
    /// than this.
    /// </summary>
    const double PauseSeconds = 1.2;

    /// <summary>
    /// The usual pause while that is unknown, and how long it is at most if the player only hammers away.
    /// </summary>
    const double UsualSeconds = .5,
        QuickSeconds = .3;

    /// <summary>How long a player who clicks on needs to see what has come.</summary>
    const double LookSeconds = 1.9;

    /// <summary>A place where no click has come yet.</summary>
    public static ClickSeries At(Vec2 place) =>
        new(place, double.NegativeInfinity, double.NegativeInfinity, 0);

    double Pause => Clock.SeenNow - LastAt;

    public static bool IsNear(Vec2 position, Vec2 place) => (position - place).Length <= Reach;

    /// <summary>
    /// Whether a click that comes now only goes on from before this time, so that the player cannot have
    /// seen yet what came then.
    /// </summary>
    public bool GoesOnFrom(double time, Vec2 position) =>
        (IsOver(position) ? Clock.SeenNow : Began) <= time
        && (Pause < QuickSeconds || Clock.SeenNow - time < LookSeconds);

    /// <summary>The series with a click that comes now. One without effect does not set the pace.</summary>
    public ClickSeries With(Vec2 position, bool hasEffect)
    {
        double now = Clock.SeenNow;
        if (IsOver(position))
            return new(position, now, now, 0);
        double pace =
            !hasEffect ? Pace
            : Pace == 0 ? Pause
            : (Pace + Pause) / 2;
        return new(position, Began, now, pace);
    }

    bool IsOver(Vec2 position) =>
        !IsNear(position, Place)
        || Pause >= Math.Min(PauseSeconds, 2 * (Pace == 0 ? UsualSeconds : Pace));
}
