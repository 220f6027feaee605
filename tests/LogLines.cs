namespace Morvellan.Tests;

/// <summary>The lines that are written to the log while it is open.</summary>
sealed class LogLines : IDisposable
{
    readonly List<LogLine> lines = [];

    public LogLines() => Log.Written += lines.Add;

    public IEnumerable<string> Errors => At(LogLevel.Error);

    /// <summary>warnings and worse</summary>
    public string[] Complaints =>
        [.. lines.Where(line => line.Level > LogLevel.Info).Select(line => line.Message)];

    public IEnumerable<string> At(LogLevel level) =>
        lines.Where(line => line.Level == level).Select(line => line.Message);

    public void Dispose() => Log.Written -= lines.Add;
}
