using System.Runtime.InteropServices;
using SkiaSharp;

namespace Morvellan.Bench;

/// <summary>
/// Measures the frames of a real fight, from its opening to the fight's end, drawn in software on
/// one core.
/// </summary>
static class PlayedFrames
{
    /// <summary>
    /// The number of consecutive frames that are averaged to find the busiest moment.
    /// </summary>
    const int BusyFrames = 15;

    static readonly SKSurface surface = SKSurface.Create(
        new SKImageInfo(Screen.Width, Screen.Height)
    );
    static readonly List<double> frames = [];
    static TimeSpan before;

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
        Play();
        Aims.AtMost("a frame takes", Sorted[frames.Count / 2], "ms", 10);
        Aims.AtMost("  95 of 100 at most", Sorted[frames.Count * 95 / 100], "ms", 10);
        Aims.AtMost("the busiest moment", MovingAverages.Max(), "ms", 10);
        Aims.AtMost("the longest frame", frames.Max(), "ms", 33);
        Aims.AtMost("kept bitmaps", Bitmaps.Bytes / 1048576.0, "MB", Bitmaps.Limit >> 20);
    }

    static Headless Begin()
    {
        var game = new Headless();
        game.Stepped += Draw;
        return game;
    }

    static double[] Sorted => [.. frames.Order()];

    static IEnumerable<double> MovingAverages =>
        Enumerable
            .Range(0, frames.Count - BusyFrames)
            .Select(i => frames.Skip(i).Take(BusyFrames).Average());

    /// <summary>Measures the transition from the map into the first fight.</summary>
    static void Enter()
    {
        using var folder = new TemporaryUserFolder();
        var game = Begin();
        var player = new PlayedRun(game, seed: 1);
        player.PlayUntil(() => MapData.Current?.CurrTileEvent == EMapEvent.BATTLE);
        game.Run(3);
        Aims.AtMost("into the fight", frames.TakeLast(200).Max(), "ms", 300);
        frames.Clear();
        game.Click(Screen.Size / 2);
        game.Run(1.5f);
        Aims.AtMost("  once it is lit", frames.Max(), "ms", 33);
    }

    /// <summary>Plays a fight against three monsters with spells that hit them all.</summary>
    static void Play()
    {
        var fight = new PlayedFight(Begin(), EStageType.Journey, 4, 15).Begin();
        frames.Clear();
        fight.Finish();
    }

    static void Draw()
    {
        surface.Canvas.Clear(SKColors.Black);
        Loop.Draw(surface.Canvas);
        var now = ThreadTime();
        frames.Add((now - before).TotalMilliseconds);
        before = now;
    }

    /// <summary>
    /// The processor time of the loop's thread, where the system tells it. The time of the whole
    /// process also counts the runtime's optimising compiler, which works on another core.
    /// </summary>
    public static TimeSpan ThreadTime()
    {
        const int threadClock = 3;
        var time = new long[2];
        return OperatingSystem.IsLinux() && clock_gettime(threadClock, time) == 0
            ? TimeSpan.FromSeconds(time[0] + time[1] / 1e9)
            : Environment.CpuUsage.TotalTime;
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] secondsAndNanoseconds);
}
