using System.Collections.Concurrent;

namespace Morvellan.Tests;

/// <summary>
/// Records the log until it is disposed. Warnings and errors that a test reads from here count as
/// expected, so assert on everything that is read.
/// </summary>
sealed class LogLines : IDisposable
{
    static readonly ConcurrentDictionary<LogLine, bool> unexpected = [];

    readonly List<LogLine> lines = [];

    public LogLines() => Log.Written += lines.Add;

    public IEnumerable<string> Errors => At(LogLevel.Error);

    /// <summary>The warnings, errors and exceptions.</summary>
    public string[] Complaints => Read(level => level > LogLevel.Info);

    public IEnumerable<string> At(LogLevel level) => Read(other => other == level);

    public void Dispose() => Log.Written -= lines.Add;

    public static void WatchForUnexpected() =>
        Log.Written += line =>
        {
            if (line.Level > LogLevel.Info)
                unexpected[line] = true;
        };

    /// <summary>
    /// Fails if a line since the last call was neither read nor contains an allowed text.
    /// </summary>
    public static void FailOnUnexpected(string[] allowed)
    {
        LogLine[] found = [.. unexpected.Keys.Where(line => !allowed.Any(line.Message.Contains))];
        unexpected.Clear();
        if (found is [var first, ..])
            Assert.Fail(
                string.Concat(found.Take(10).Select(it => $"Unexpected {it.Level}: {it.Message}\n"))
                    + string.Join('\n', first.StackTrace.Split('\n').Take(12))
            );
    }

    string[] Read(Func<LogLevel, bool> isWanted)
    {
        var read = lines.FindAll(line => isWanted(line.Level));
        foreach (var line in read)
            unexpected.TryRemove(line, out _);
        return [.. read.Select(line => line.Message)];
    }
}
