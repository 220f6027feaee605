namespace Morvellan.Bench;

/// <summary>
/// Measures what each of a thousand saves of played runs costs the frame in which it is requested.
/// </summary>
static class Saves
{
    [Benchmark("saves")]
    public static void Run()
    {
        using var folder = new TemporaryUserFolder();
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        var game = new Headless(270, 480);
        var player = new PlayedRun(game, seed: 1);
        // In the game this runs while the title and the intro are read.
        WarmUp.GameCompiled.Wait();
        List<double> costs = [];
        SaveSlot.Requested += () =>
        {
            var start = ThreadClock.Now;
            SaveSlot.Current!.Save(isValid: true, isCheckPoint: false, fullSave: true).Forget();
            costs.Add((ThreadClock.Now - start).TotalMilliseconds);
        };
        player.PlayUntil(() => PlayManager.IsInGame);
        PlayedRun.Strengthen();
        player.PlayUntil(() => costs.Count >= 1000);
        Console.SetOut(output);
        Console.WriteLine(
            $"{costs.Count} saves; the first took {costs[0]:0.0} ms and the slowest later one {costs.Skip(1).Max():0.0} ms"
        );
        costs.Sort();
        Aims.AtMost("a save takes", costs[costs.Count / 2], "ms", 2);
        Aims.AtMost("  99 of 100 at most", costs[costs.Count * 99 / 100], "ms", 2);
    }
}
