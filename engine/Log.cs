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
/// Prints the serious diagnostic lines. Subscribe to Written to store or upload all of them.
/// </summary>
public static class Log
{
    public static event Action<LogLine>? Written;

    /// <summary>The lowest level that is printed to the terminal.</summary>
    public static LogLevel PrintedFrom { get; set; } = LogLevel.Warning;

    public static void Info(string message) => Write(message, LogLevel.Info);

    public static void Warning(string message) => Write(message, LogLevel.Warning);

    public static void Error(string message) => Write(message, LogLevel.Error);

    public static void Exception(Exception error) =>
        Write(error.Message, LogLevel.Exception, error.ToString());

    /// <summary>Runs an action and logs any exception instead of throwing it.</summary>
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
        if (level >= PrintedFrom)
            Console.Error.WriteLine($"{level}: {trace ?? message}");
        // Walking the stack is too slow for the many plain lines.
        trace ??= level == LogLevel.Info ? "" : Environment.StackTrace;
        Written?.Invoke(new(message, trace, level));
    }
}
