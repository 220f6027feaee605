namespace Morvellan.Bench;

/// <summary>
/// Measures how long the player waits from the click on "End turn" to the next playable hand,
/// against pairs of ordinary monsters from all acts. It counts game time, so the machine's load
/// makes no difference.
/// </summary>
static class MonstersTurn
{
    const int TurnsPerFight = 3,
        MeasuredShare = 4;

    static readonly (float Pace, double Seconds)[] aims = [(1, 6.6), (2, 4.6), (3, 3.3)];

    public static void Measure()
    {
        var pairs = StageManager
            .GetAllJourneyStages()
            .Where(it =>
                it.Type == EStageType.Journey
                && StageManager.GetStage(it.Type, it.Group, it.Stage)!.Enemies.Length == 2
            )
            .Where((_, i) => i % MeasuredShare == 0)
            .ToArray();
        foreach (var (pace, limit) in aims)
        {
            EffectManager.gameSpeed = pace;
            double seconds = pairs.SelectMany(pair => Turns(pair.Group, pair.Stage)).Average();
            Aims.AtMost($"their turn, pace {pace}", seconds, "s", limit);
        }
    }

    /// <summary>The seconds of a fight's first turns, as long as both monsters stand.</summary>
    static IEnumerable<double> Turns(int group, int stage)
    {
        var game = new Headless();
        var fight = new PlayedFight(game, group: group, stage: stage).Begin();
        fight.View.endTurnWarning = false;
        Player.HealthMax = 5000;
        Player.Health = Player.HealthMax;
        for (int i = 0; i < TurnsPerFight; i++)
        {
            // Without orbs the game does not ask which to keep.
            PlayedFight.Book.DropOver(new Dictionary<EElement, int>());
            double start = Clock.Now;
            game.Click(fight.EndTurn);
            game.RunUntil(() => fight.IsPlayersTurn || fight.Result.IsCompleted, seconds: 60);
            if (fight.Monsters.Length < 2)
                yield break;
            yield return Clock.Now - start;
        }
    }
}
