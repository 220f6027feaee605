using System.Diagnostics;

namespace Morvellan.Bench;

/// <summary>
/// Runs a part of a benchmark in a process of its own, because the game's state is static.
/// </summary>
static class Worker
{
    static readonly SemaphoreSlim processors = new(Environment.ProcessorCount);

    /// <summary>
    /// Starts the benchmark with these words once a processor is free, and reads what it answers.
    /// </summary>
    public static async Task<T> Ask<T>(params string[] words)
    {
        await processors.WaitAsync();
        try
        {
            return await Start<T>(words);
        }
        finally
        {
            processors.Release();
        }
    }

    static async Task<T> Start<T>(string[] words)
    {
        using var worker = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, words) { RedirectStandardOutput = true }
        )!;
        return MorvellanJson.Read<T>(await worker.StandardOutput.ReadToEndAsync());
    }

    /// <summary>Prints the result, and nothing else that the work would print.</summary>
    public static void Answer(Func<object> work)
    {
        var console = Console.Out;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        console.Write(MorvellanJson.Write(work()));
    }
}
