using System.Diagnostics;
using SkiaSharp;

namespace Morvellan.Bench;

/// <summary>Measures the largest map, drawn in software at full size.</summary>
static class MapBench
{
    static readonly SKSurface surface = SKSurface.Create(
        new SKImageInfo(Screen.Width, Screen.Height)
    );
    static readonly List<double> frames = [];
    static long before;

    [Benchmark("frame map")]
    public static void Run()
    {
        WarmUp.GameCompiled.Wait();
        var game = Begin();
        _ = new PlayedMap(game, act: 4, moves: 6);
        Zoom(game);
        Measure("at rest", () => game.Run(2));
        Measure("zooming", () => Zoom(game));
        game.Wheel(Screen.Size / 2, 12);
        Measure("scrolling", () => Scroll(game));

        // The first visit also compiles the code of its screen.
        Enter(EMapEvent.BATTLE);
        Aims.AtMost("click to fight", Enter(EMapEvent.BATTLE), "ms", 150);
        Aims.AtMost("click to lake", Enter(EMapEvent.LAKE), "ms", 150);
        Aims.AtMost("click to merchant", Enter(EMapEvent.SHOP), "ms", 150);
    }

    static Headless Begin()
    {
        var game = new Headless();
        game.Stepped += () =>
        {
            surface.Canvas.Clear(SKColors.Black);
            Loop.Draw(surface.Canvas);
            frames.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
            before = Stopwatch.GetTimestamp();
        };
        return game;
    }

    static void Measure(string what, Action play)
    {
        frames.Clear();
        play();
        double[] sorted = [.. frames.Order()];
        Aims.AtMost(what, sorted[sorted.Length / 2], "ms", 8);
        Aims.AtMost("  95 of 100 at most", sorted[sorted.Length * 95 / 100], "ms", 16);
    }

    static void Zoom(Headless game)
    {
        foreach (int direction in (int[])[1, -1, 1, -1])
            for (int notch = 0; notch < 20; notch++)
                game.Wheel(Screen.Size / 2, direction);
    }

    static void Scroll(Headless game)
    {
        game.Drag((700, 1300), (400, 700), frames: 60);
        game.Drag((400, 700), (700, 1300), frames: 60);
    }

    /// <summary>
    /// Clicks a tile with this visit. Returns by how much the frames up to the first one of its
    /// screen overran their sixtieth of a second.
    /// </summary>
    static double Enter(EMapEvent visit)
    {
        var game = Begin();
        var map = new PlayedMap(game, act: 4);
        var tile = map.PlayUpTo(visit);
        game.Run(2);
        frames.Clear();
        game.Click(tile);
        game.RunUntil(() =>
            CombatView.Instance is { InBattle: true }
            || Playing.OnScreen<PopupBase>().Any(popup => popup.IsModal)
        );
        game.Step();
        return frames.Sum(time => Math.Max(0, time - 1000 / 60.0));
    }
}
