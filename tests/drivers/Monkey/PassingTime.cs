namespace Morvellan.Drivers;

/// <summary>A wall clock that advances with the game's frames, also over a restart.</summary>
sealed class PassingTime : TimeProvider
{
    DateTimeOffset now = new(2026, 6, 17, 12, 0, 0, TimeSpan.Zero);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public void Advance(double seconds) => now = now.AddSeconds(seconds);

    public override DateTimeOffset GetUtcNow() => now;
}
