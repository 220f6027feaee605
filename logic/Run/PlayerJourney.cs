namespace MorvellanLogic;

/// The player of a run over the maps.
public class PlayerJourney : Player
{
    public int gold;
    public ScoreData score = new();

    /// the run in progress, if it is one over the maps
    public static PlayerJourney? JInstance => Instance as PlayerJourney;

    /// counted from 0; -1 before the first
    public static int Act => HasFlag("Act") ? GetFlagValue("Act") : -1;

    public static int Gold
    {
        get => JInstance?.gold ?? 0;
        set
        {
            if (Changing is PlayerJourney player)
                player.gold = Math.Max(0, value);
        }
    }

    public static bool AchieveScore(EScore score, int count) =>
        Changing is PlayerJourney player && player.score.Achieve(score, count);
}
