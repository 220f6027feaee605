using System.Collections.Concurrent;
using System.Diagnostics;

namespace Morvellan.Bench;

/// <summary>
/// Kills the game at random moments and starts it again. Each run is first played undisturbed; the
/// killed one must pass through the same states at every closed tile and at its end, and leave the
/// account with the same balances, which it cannot if anything is lost or given twice.
/// </summary>
sealed class Kills(int seed, int wanted)
{
    const int Lanes = 8;

    /// <summary>The chance of a kill when the game reaches a place. Rare places get more.</summary>
    static readonly Dictionary<string, double> chances = new()
    {
        ["intro"] = .03,
        ["map"] = .05,
        ["fight"] = .1,
        ["reward"] = .12,
        ["event"] = .15,
        ["lake"] = .15,
        ["shop"] = .35,
        ["act"] = .15,
        ["payment"] = .2,
        ["revive"] = .3,
        ["end"] = .6,
    };

    static readonly ConcurrentDictionary<string, int> killsByPlace = [];
    static int faults;

    readonly Random random = new(seed);

    /// <summary>
    /// The states that the next start may load: the saves since the player's last input.
    /// </summary>
    readonly List<string> loadable = [KilledGame.NoRun];

    /// <summary>A run that walks back or is revived passes one place in several states.</summary>
    readonly HashSet<(string Name, string State)> milestones = [],
        passed = [];

    static int Count => killsByPlace.Values.Sum();

    [Benchmark("kills", "[COUNT] [FIRST SEED]")]
    public static void Run(string[] options)
    {
        int wanted = int.Parse(options.ElementAtOrDefault(0) ?? "300"),
            first = int.Parse(options.ElementAtOrDefault(1) ?? "1"),
            runs = 0;
        Parallel.For(
            0,
            Lanes,
            _ =>
            {
                while (Count < wanted && faults == 0)
                    new Kills(first + Interlocked.Increment(ref runs) - 1, wanted).Play();
            }
        );
        Console.WriteLine(
            $"{runs} runs; kills: {string.Join(", ", killsByPlace.Select(it => $"{it.Key} {it.Value}").Order())}"
        );
        Aims.AtLeast("kills", Count, "", wanted);
        foreach (string place in (string[])["fight", "reward", "shop", "act", "end"])
            Aims.AtLeast($"  at {place}", killsByPlace.GetValueOrDefault(place), "", wanted / 100);
        Aims.AtMost("faults", faults, "", 0);
    }

    void Play()
    {
        var folder = Directory.CreateTempSubdirectory("morvellan-kills-");
        try
        {
            Start($"{folder}/undisturbed", Record);
            while (!Start($"{folder}/killed", Check)) { }
            if (milestones.Except(passed).FirstOrDefault().Name is { } missed)
                throw new InvalidDataException($"The run never reached {missed}.");
            folder.Delete(recursive: true);
            Console.WriteLine($"Seed {seed} passed {passed.Count} states; {Count} kills so far.");
        }
        catch (InvalidDataException fault)
        {
            Interlocked.Increment(ref faults);
            Console.WriteLine($"Seed {seed}: {fault.Message} The files are in {folder}.");
        }
    }

    bool Record(string[] line)
    {
        if (line is ["passes", var milestone, var state])
            milestones.Add((milestone, state));
        return false;
    }

    /// <summary>Returns whether to kill the game now.</summary>
    bool Check(string[] line)
    {
        switch (line)
        {
            case ["loads", var state] when !loadable.Contains(state):
                throw new InvalidDataException(
                    state == KilledGame.NoRun ? "The run is lost." : "An older step was loaded."
                );
            case ["loads", var state]:
                loadable.Clear();
                loadable.Add(state);
                break;
            case ["saves", var state]:
                loadable.Add(state);
                break;
            case ["acts"]:
                loadable.RemoveRange(0, loadable.Count - 1);
                break;
            case ["passes", var milestone, var state]:
                if (!milestones.Contains((milestone, state)))
                    throw new InvalidDataException($"The run differs at {milestone}.");
                passed.Add((milestone, state));
                break;
            case ["at", var place]:
                // Every run is played to its end, however many kills came before.
                return (Count < wanted || place == "end") && random.NextDouble() < chances[place];
        }
        return false;
    }

    /// <summary>Reads the game's reports until it ends. Returns false if it was killed.</summary>
    bool Start(string folder, Func<string[], bool> read)
    {
        string[] arguments = [typeof(Kills).Assembly.Location, "kills", "game", folder, $"{seed}"];
        using var game = Process.Start(
            new ProcessStartInfo("dotnet", arguments)
            {
                RedirectStandardOutput = true,
                // A process that lives for seconds never earns back the cost of profiling.
                Environment = { ["DOTNET_TieredPGO"] = "0" },
            }
        )!;
        Timer? killer = null;
        string place = "intro";
        try
        {
            while (game.StandardOutput.ReadLine()?.Split(' ') is { } line)
            {
                place = line is ["at", var reached] ? reached : place;
                if (read(line))
                    killer ??= new(_ => game.Kill(), null, random.Next(20), Timeout.Infinite);
            }
            game.WaitForExit();
        }
        finally
        {
            killer?.DisposeAsync().AsTask().Wait();
            game.Kill();
        }
        if (game.ExitCode == 0)
            return true;
        if (killer == null || game.ExitCode == KilledGame.FaultCode)
            throw new InvalidDataException("The game has failed.");
        killsByPlace.AddOrUpdate(place, 1, (_, count) => count + 1);
        return false;
    }
}
