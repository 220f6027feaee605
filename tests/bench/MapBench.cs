namespace Morvellan.Bench;

/// <summary>Measures the largest map, drawn in software at full size.</summary>
static class MapBench
{
    [Benchmark("frame map")]
    public static void Run()
    {
        WarmUp.GameCompiled.Wait();
        var game = new Headless();
        var times = new FrameTimes(game);
        _ = new PlayedMap(game, act: 4, moves: 6);
        Zoom(game);
        Report("at rest", times.Of(() => game.Run(2)));
        Report("zooming", times.Of(() => Zoom(game)));
        game.Wheel(Screen.Size / 2, 12);
        Report("scrolling", times.Of(() => Scroll(game)));

        // The first visit also compiles the code of its screen.
        Enter(EMapEvent.BATTLE);
        Aims.AtMost("click to fight", Enter(EMapEvent.BATTLE), "ms", 150);
        Aims.AtMost("click to lake", Enter(EMapEvent.LAKE), "ms", 150);
        Aims.AtMost("click to merchant", Enter(EMapEvent.SHOP), "ms", 150);
    }

    static void Report(string what, double[] frames)
    {
        Array.Sort(frames);
        Aims.AtMost(what, frames[frames.Length / 2], "ms", 8);
        Aims.AtMost("  95 of 100 at most", frames[frames.Length * 95 / 100], "ms", 16);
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
        var game = new Headless();
        var times = new FrameTimes(game);
        var map = new PlayedMap(game, act: 4);
        var tile = map.PlayUpTo(visit);
        game.Run(2);
        return times
            .Of(() =>
            {
                game.Click(tile);
                game.RunUntil(() =>
                    CombatView.Instance is { InBattle: true }
                    || Playing.OnScreen<PopupBase>().Any(popup => popup.IsModal)
                );
                game.Step();
            })
            .Sum(time => Math.Max(0, time - 1000 / 60.0));
    }
}
