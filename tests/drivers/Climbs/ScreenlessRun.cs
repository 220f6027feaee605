namespace Morvellan.Drivers;

/// <summary>Plays whole runs by the rules alone. A seed repeats a run.</summary>
public static class ScreenlessRun
{
    /// <summary>
    /// Starts a run for the sensible policy. A gateway run gets its compulsory options.
    /// </summary>
    public static void Start(int seed, int difficulty, int gatewayLevel = -1, Outfit? outfit = null)
    {
        MorvellanCoreUtil.SharedRandom = new(seed);
        IRunScreen.Current = new SensibleClimber();
        ICombatScreen.Current = new SensibleFighter();
        NewRun.Start(difficulty, gatewayLevel);
        for (int level = 1; level <= gatewayLevel; level++)
            if (level == 1 || level == gatewayLevel || level % 5 == 0)
                Player.AddOption(
                    DifficultyManager.GetOptions(DifficultyManager.gatewayOptions[level], false)[0]
                );
        outfit?.Equip();
    }

    /// <summary>
    /// Starts a run for <see cref="ThinkingFighter"/> and <see cref="ThinkingClimber"/>. An attentive
    /// player thinks longer.
    /// </summary>
    public static void StartThinking(int seed, int difficulty, bool isAttentive, Outfit? outfit)
    {
        Start(seed, difficulty, outfit: outfit);
        ICombatScreen.Current = new ThinkingFighter(seed, moves: isAttentive ? 3 : 2);
        IRunScreen.Current = new ThinkingClimber(seed, fights: isAttentive ? 12 : 3);
    }

    /// <summary>Starts a run for <see cref="WildClimber"/>.</summary>
    public static void StartWild(int seed)
    {
        Start(seed, difficulty: seed % 3);
        var climber = new WildClimber(seed);
        climber.Equip();
        IRunScreen.Current = climber;
        ICombatScreen.Current = new SensibleFighter(escapesStalemate: true);
    }

    /// <summary>Plays the current run to its end, and returns whether it was cleared.</summary>
    public static async Task<bool> Play(
        EStartType startType = EStartType.Low,
        CancellationToken token = default
    )
    {
        await RunIntro.Begin(startType, token);
        await RunIntro.Finish(token);
        return await TileLoop.Play(token);
    }
}
