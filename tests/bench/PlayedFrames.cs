namespace Morvellan.Bench;

/// <summary>
/// Measures the frames of a real fight, from its opening to the fight's end, drawn in software on
/// one core, and how long the monsters' turn lasts.
/// </summary>
static class PlayedFrames
{
    /// <summary>
    /// The number of consecutive frames that are averaged to find the busiest moment.
    /// </summary>
    const int BusyFrames = 15;

    [Benchmark("frame fight")]
    public static void Run()
    {
        // In the game this runs while the title and the intro are read.
        WarmUp.GameCompiled.Wait();
        if (OperatingSystem.IsLinux())
            System.Diagnostics.Process.GetCurrentProcess().ProcessorAffinity =
                1 << (Environment.ProcessorCount - 1);
        Canvas.Budget = GameScene.DrawingBudget;
        Enter();
        Play();
        double[] frames = Play(),
            sorted = [.. frames.Order()];
        Aims.AtMost("a frame takes", sorted[frames.Length / 2], "ms", 10);
        Aims.AtMost("  95 of 100 at most", sorted[frames.Length * 95 / 100], "ms", 10);
        Aims.AtMost("the busiest moment", MovingAverages(frames).Max(), "ms", 10);
        Aims.AtMost("the longest frame", frames.Max(), "ms", 33);
        Aims.AtMost("kept bitmaps", Bitmaps.Bytes / 1048576.0, "MB", Bitmaps.Limit >> 20);
        MonstersTurn.Measure();
    }

    static IEnumerable<double> MovingAverages(double[] frames) =>
        Enumerable
            .Range(0, frames.Length - BusyFrames)
            .Select(i => frames.Skip(i).Take(BusyFrames).Average());

    /// <summary>Measures the transition from the map into the first fight.</summary>
    static void Enter()
    {
        using var folder = new TemporaryUserFolder();
        var game = new Headless();
        var times = new FrameTimes(game);
        var player = new PlayedRun(game, seed: 1);
        double[] entering = times.Of(() =>
        {
            player.PlayUntil(() => MapData.Current?.CurrTileEvent == EMapEvent.BATTLE);
            game.Run(3);
        });
        Aims.AtMost("into the fight", entering.TakeLast(200).Max(), "ms", 300);
        double[] lit = times.Of(() =>
        {
            game.Click(Screen.Size / 2);
            game.Run(1.5f);
        });
        Aims.AtMost("  once it is lit", lit.Max(), "ms", 33);
    }

    /// <summary>Plays a fight against three monsters with spells that hit them all.</summary>
    static double[] Play()
    {
        var game = new Headless();
        var times = new FrameTimes(game);
        var fight = new PlayedFight(game, EStageType.Journey, 4, 15).Begin();
        return times.Of(fight.Finish);
    }
}
