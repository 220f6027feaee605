namespace Morvellan.Tests;

/// <summary>A short stretch of "./bench climbs". A logged error fails the test.</summary>
public sealed class WholeRunTests
{
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 4)]
    public async Task An_attentive_player_can_clear_all_acts(int difficulty, int lastAct)
    {
        bool isCleared = false;
        for (int seed = 0; seed < 6 && !isCleared; seed++)
        {
            ScreenlessRun.StartThinking(seed, difficulty, isAttentive: true, outfit: null);
            isCleared = await ScreenlessRun.Play();
        }
        Assert.True(isCleared);
        Assert.Equal(lastAct, TileLoop.Act);
    }

    [Fact]
    public async Task Wild_runs_end()
    {
        for (int seed = 0; seed < 10; seed++)
        {
            ScreenlessRun.StartWild(seed);
            Assert.NotEqual(await ScreenlessRun.Play(), Player.IsDead());
        }
    }

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    public async Task A_run_that_is_killed_and_loaded_at_every_save_ends_the_same(int seed)
    {
        Start(seed);
        await ScreenlessRun.Play();
        var (end, achievements) = (SavedRun.Take(), Achievements());

        AccountState.Reset();
        StaticState.OpenBooks();
        Start(seed);
        HashSet<SavedRun> saves = [];
        SavedRun? latest = null;
        // A resumed step may save the same state again; only a new state kills the run.
        using var _ = new SaveRequests(() =>
        {
            if (saves.Add(latest = SavedRun.Take()))
                throw new OperationCanceledException();
        });
        for (
            var start = EStartType.Low;
            ScreenlessRun.Play(start).IsCanceled;
            start = EStartType.First
        )
        {
            Assert.True(
                saves.Count < 5000,
                $"The run never gets beyond {TileLoop.GetCurrentLocation()}: each load repeats what was saved"
            );
            latest!.Load();
        }

        Assert.True(saves.Count > 50);
        Assert.Equal(end.Part1, SavedRun.Take().Part1);
        Assert.Equal(
            MorvellanJson.Read<JourneyDataPart2>(end.Part2)!.mapData!.StepCount,
            MapData.Current!.StepCount
        );
        Assert.Equal(achievements, Achievements());
    }

    static void Start(int seed)
    {
        ScreenlessRun.StartWild(seed);
        IRunScreen.Current = new SensibleClimber();
        MorvellanCoreUtil.SharedRandom = new RandomByPlace();
    }

    static int[] Achievements() =>
        [
            .. Enum.GetValues<EAchievement>()
                .Where(kind => kind is >= 0 and < EAchievement.End)
                .Select(AchievementManager.GetAchievement),
        ];

    /// <summary>Has no state of its own, so that unsaved draws also repeat after loading.</summary>
    sealed class RandomByPlace : Random
    {
        public override int Next(int minValue, int maxValue) =>
            new Random(
                maxValue + 1000 * (TileLoop.Act + 1) + 50 * (MapData.Current?.StepCount ?? 0)
            ).Next(minValue, maxValue);
    }
}
