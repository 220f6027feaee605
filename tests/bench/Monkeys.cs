/*
 * Starts one child process per seed, each running this same program as "monkey seed", and merges
 * what the children print. A child plays its game under a watchdog and ends with a line naming the
 * screens it reached, while its exit code tells whether it failed. The parent gathers those names
 * into one set, subtracts it from the known screens, and holds faults and missed screens to an aim
 * of zero. Standard output and the exit code are thus the contract between the two benchmarks.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;

namespace Morvellan.Bench;

/// <summary>
/// Lets several monkeys play at once, each in a process of its own, and tells which views and
/// popups none of them has reached.
/// </summary>
static class Monkeys
{
    /// <summary>
    /// Run passes no input count to its children, so Run's division and Play's default must both
    /// use this number.
    /// </summary>
    const int InputsPerSeed = 10_000,
        FaultCode = 3;

    /// <summary>
    /// Play writes this prefix and Run finds the line by it and cuts it off by length, so the
    /// trailing space matters.
    /// </summary>
    const string Reached = "Reached ";

    static readonly int lanes = Environment.ProcessorCount;

    /// <summary>A frame that takes longer hangs.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    [Benchmark("monkey", "[INPUTS] [FIRST SEED]")]
    public static void Run(string[] options)
    {
        // Rounds up to whole seeds: 25,000 wanted inputs give (25,000 + 9,999) / 10,000 = 3 seeds,
        // which play 30,000.
        int wanted = int.Parse(options.ElementAtOrDefault(0) ?? "1000000"),
            first = int.Parse(options.ElementAtOrDefault(1) ?? "1"),
            count = (wanted + InputsPerSeed - 1) / InputsPerSeed,
            faults = 0;
        var reached = new ConcurrentDictionary<string, bool>();
        var watch = Stopwatch.StartNew();
        // Without buffering no lane is left with a queue of seeds while the others are done.
        Parallel.ForEach(
            Partitioner.Create(
                Enumerable.Range(first, count),
                EnumerablePartitionerOptions.NoBuffering
            ),
            new() { MaxDegreeOfParallelism = lanes },
            seed =>
            {
                using var monkey = Process.Start(
                    new ProcessStartInfo(
                        "dotnet",
                        [typeof(Monkeys).Assembly.Location, "monkey", "seed", $"{seed}"]
                    )
                    {
                        RedirectStandardOutput = true,
                        RedirectStandardError = true,
                    }
                )!;
                // The error stream is drained and dropped. Left unread, its pipe could fill and
                // block the child while ReadToEnd below waits for it.
                monkey.ErrorDataReceived += static (_, _) => { };
                monkey.BeginErrorReadLine();
                string report = monkey.StandardOutput.ReadToEnd();
                monkey.WaitForExit();
                foreach (string line in report.Split('\n').Where(it => it.StartsWith(Reached)))
                foreach (string name in line[Reached.Length..].Split(' '))
                    reached[name] = true;
                // The names are merged before this check, so the screens of a failed monkey count
                // as well.
                if (monkey.ExitCode == 0)
                    return;
                Interlocked.Increment(ref faults);
                Console.WriteLine($"\n./bench monkey seed {seed}\n{report}");
            }
        );
        // Except also drops duplicates, so a name that Screens yields twice is missed only once.
        string[] missed = [.. Screens.Except(reached.Keys).Except(unused).Order()];
        Console.WriteLine($"{count * InputsPerSeed} inputs in {watch.Elapsed.TotalMinutes:0} min");
        Console.WriteLine($"Reached: {string.Join(' ', reached.Keys.Order())}");
        Console.WriteLine($"Not reached: {string.Join(' ', missed)}");
        Aims.AtMost("faults", faults, "", 0);
        Aims.AtMost("screens missed", missed.Length, "", 0);
    }

    /// <summary>
    /// Nothing opens these: the game has no push messages, no reward offers a choice of runes, and who
    /// lacks gems comes to the whole shop.
    /// </summary>
    static readonly string[] unused = ["GMNotice", "RuneSelector", "StoneShop"];

    static IEnumerable<string> Screens =>
        ViewManager.Catalogue.Keys.Concat(
            typeof(View)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(View)) && !type.IsAbstract)
                .Select(type => type.Name)
        );

    /// <summary>Repeats one monkey's game.</summary>
    [Benchmark("monkey seed", "SEED [INPUTS]")]
    public static void Play(string[] options)
    {
        int seed = int.Parse(options[0]),
            inputs = int.Parse(options.ElementAtOrDefault(1) ?? $"{InputsPerSeed}");
        using var folder = new TemporaryUserFolder();
        Analytics.enable = true;
        var monkey = new Monkey(seed);
        using var watchdog = Watch(monkey);
        var watch = Stopwatch.StartNew();
        try
        {
            monkey.Play(inputs);
        }
        catch (Exception fault)
        {
            Console.WriteLine(fault is MonkeyException ? fault.Message : $"{fault}");
            KeepEvidence(seed);
            // Execution goes on, so the lines below are printed after a fault too. Program turns
            // the missed aim into exit code 1, which Run counts.
            Aims.Require(false);
        }
        Console.WriteLine(
            $"{monkey.Inputs} inputs in {watch.Elapsed.TotalSeconds:0} s, {Environment.WorkingSet >> 20} MB"
        );
        Console.WriteLine(Reached + string.Join(' ', monkey.Reached.Order()));
    }

    static void KeepEvidence(int seed)
    {
        string path = Path.Combine(Directory.CreateDirectory("out").FullName, $"monkey-{seed}");
        using var picture = Loop.Screenshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path + ".png", png.ToArray());
        File.Copy(LogBook.FilePath, path + ".log", overwrite: true);
        Console.WriteLine($"Picture and log: {path}");
    }

    static Timer Watch(Monkey monkey)
    {
        long last = -1;
        return new(
            _ =>
            {
                // The left side is read before the assignment, so this compares the frame of the
                // previous tick with the current one. The first tick only records a frame. A frame
                // that hangs from second 70 is recorded at 120 and found at 180.
                if (last == (last = Clock.Frame))
                {
                    Console.WriteLine($"The game hangs at input {monkey.Inputs}.");
                    // The game's thread is stuck and cannot return an exit code, so the timer's
                    // thread ends the process.
                    Environment.Exit(FaultCode);
                }
            },
            null,
            patience,
            patience
        );
    }
}
