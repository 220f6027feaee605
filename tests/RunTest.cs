namespace Morvellan.Tests;

/// <summary>Gives each test a new run with a fixed seed.</summary>
public abstract class RunTest
{
    protected RunTest(Player? run = null) => StartRun(run ?? new PlayerJourney());

    protected static void StartRun(Player run, int seed = 1)
    {
        Player.Instance = run;
        run.randomGenerator.Reset(seed, null);
    }

    /// <summary>Gives the run the relics, runes and difficulty options of these names.</summary>
    protected static void Carry(string held)
    {
        foreach (string name in held.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (name.StartsWith("Rune_"))
                Player.AddRune(name, 1, -1);
            else if (Enum.TryParse(name, out EOption option))
                Player.AddOption(option);
            else
                Player.AddRelic(name, -1);
    }

    protected static Combat Fight(StageRuntime stage) => Combat.Start(CombatData.Init(stage));

    protected static Combat Fight(
        EStageType type = EStageType.Journey,
        int group = 0,
        int stage = 0
    ) => Fight(StageRuntime.Init(type, group, stage, EMapTile.EMPTY));

    /// <summary>Creates a monster with one phase per health value.</summary>
    protected static MonsterCombat Nono(params int[] health) =>
        new(
            new Monster
            {
                MonsterKey = "Nono",
                Type = EEnemyType.Normal,
                Health = health,
            }
        )
        {
            Position = -1,
        };

    /// <summary>
    /// Asserts that the routine completed synchronously, as it must without a screen.
    /// </summary>
    protected static void Finish(ValueTask routine)
    {
        Assert.True(routine.IsCompleted);
        routine.GetAwaiter().GetResult();
    }
}
