namespace MorvellanEngine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
    Exception,
}

public readonly record struct LogLine(string Message, string StackTrace, LogLevel Level);

/// <summary>
/// The one stream of diagnostic lines. It goes to the console; whoever keeps or uploads it listens
/// to Written.
/// </summary>
public static class Log
{
    public static event Action<LogLine>? Written;

    public static void Info(string message) => Write(message, LogLevel.Info);

    public static void Warning(string message) => Write(message, LogLevel.Warning);

    public static void Error(string message) => Write(message, LogLevel.Error);

    public static void Exception(Exception error) =>
        Write(error.Message, LogLevel.Exception, error.ToString());

    /// <summary>Runs what may fail without stopping the caller; a failure is logged.</summary>
    public static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Exception(error);
        }
    }

    static void Write(string message, LogLevel level, string? trace = null)
    {
        var output = level == LogLevel.Info ? Console.Out : Console.Error;
        output.WriteLine(level == LogLevel.Info ? message : $"{level}: {trace ?? message}");
        Written?.Invoke(new(message, trace ?? Environment.StackTrace, level));
    }
}
