using System.Diagnostics;
using Morvellan.Tests.Logic;
using MorvellanCore;
using MorvellanEngine;
using MorvellanLogic;

namespace Morvellan.Bench;

/// How many fights a second the rules can play.
static class Fights
{
    public static int Run(string[] options)
    {
        int count = options.Select(option => int.TryParse(option, out int n) ? n : 0).DefaultIfEmpty().Max();
        bool isWild = options.Contains("--wild");
        for (int i = 0; i < 200; i++)
            Play(i);
        int won = 0,
            rounds = 0;
        var watch = Stopwatch.StartNew();
        long before = GC.GetAllocatedBytesForCurrentThread();
        int played = 0;
        for (; count > 0 ? played < count : watch.ElapsedMilliseconds < 5000; played++)
        {
            won += Play(played) ? 1 : 0;
            rounds += CombatData.RoundCounter;
            Combat.Stop();
        }
        double seconds = watch.Elapsed.TotalSeconds;
        Console.WriteLine($"{played} fights, {played / seconds:0} a second");
        Console.WriteLine(
            $"{won * 100 / played} % won, {rounds / (double)played:0.0} rounds, "
                + $"{(GC.GetAllocatedBytesForCurrentThread() - before) / played / 1024} KB each"
        );
        return 0;
    }

    static bool Play(int seed)
    {
        ICombatScreen.Current = new RandomPlayer(seed);
        var journey = new PlayerJourney { spells = [1, 1, 1, 5, 5, 5] };
        Player.Instance = journey;
        journey.randomGenerator.Reset(seed + 1, null);
        var stage = StageRuntime.Init(EStageType.Journey, 0, seed % 5, EMapTile.EMPTY);
        var combat = Combat.Start(CombatData.Init(stage))!;
        return combat.Play().GetAwaiter().GetResult();
    }
}
