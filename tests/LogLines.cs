using MorvellanEngine;

namespace Morvellan.Tests.Core;

/// The lines that are written to the log while it is open.
sealed class LogLines : IDisposable
{
    readonly List<LogLine> lines = [];

    public LogLines() => Log.Written += lines.Add;

    public IEnumerable<string> Errors => At(LogLevel.Error);

    public IEnumerable<string> At(LogLevel level) =>
        lines.Where(line => line.Level == level).Select(line => line.Message);

    public void Dispose() => Log.Written -= lines.Add;
}
