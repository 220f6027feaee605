namespace Morvellan.Tests;

/// <summary>A run of its own for each test, with the same random numbers every time.</summary>
public abstract class RunTest : IDisposable
{
    protected RunTest(Player? run = null) => StartRun(run ?? new PlayerJourney());

    protected static void StartRun(Player run, int seed = 1)
    {
        Player.Instance = run;
        run.randomGenerator.Reset(seed, null);
    }

    protected static Combat Fight(StageRuntime stage) => Combat.Start(CombatData.Init(stage))!;

    protected static Combat Fight(
        EStageType type = EStageType.Journey,
        int group = 0,
        int stage = 0
    ) => Fight(StageRuntime.Init(type, group, stage, EMapTile.EMPTY));

    /// <summary>a monster with this health in each of its phases</summary>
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

    /// <summary>Without a screen everything is over at once.</summary>
    protected static void Finish(ValueTask routine)
    {
        Assert.True(routine.IsCompleted);
        routine.GetAwaiter().GetResult();
    }

    public virtual void Dispose()
    {
        Combat.Stop();
        Player.Clear();
        ICombatScreen.Current = new NoScreen();
        Terms.Language = Terms.English;
    }
}
