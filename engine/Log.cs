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
/// Writes diagnostic lines to the console. Subscribe to Written to store or upload them.
/// </summary>
public static class Log
{
    public static event Action<LogLine>? Written;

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
        var output = level == LogLevel.Info ? Console.Out : Console.Error;
        output.WriteLine(level == LogLevel.Info ? message : $"{level}: {trace ?? message}");
        Written?.Invoke(new(message, trace ?? Environment.StackTrace, level));
    }
}
