namespace MorvellanLogic;

/// The state of a run through the acts.
public class PlayerJourney : Player
{
    public static PlayerJourney? JInstance => Instance as PlayerJourney;

    /// -1 before the first
    public static int Act => HasFlag("Act") ? GetFlagValue("Act") : -1;

    public static int Gold
    {
        get => JInstance?.gold ?? 0;
        set
        {
            if (JInstance is { } journey)
                journey.gold = Math.Max(0, value);
        }
    }

    public int gold;

    public static void AchieveScore(EScore score, int amount) { }
}
