using System.Text;

namespace MorvellanUI;

/// <summary>
/// Keeps the newest lines of the log in memory, for problem reports, and writes all lines to a file
/// in the user's folder. The file of the last start, or a full one, stays beside it as ".old".
/// </summary>
public sealed class LogBook : IDisposable
{
    public const int MaxLines = 2000;
    const int MaxFileBytes = 2 << 20;

    public readonly record struct SLog(DateTime datetime, string log, string stack, LogLevel type);

    readonly Queue<SLog> logs = [];
    readonly Lock gate = new();
    FileStream? file;

    public LogBook()
    {
        TryWriting(BeginFile);
        Log.Written += Record;
    }

    public static string FilePath => Path.Combine(UserFolder.Path, "game.log");

    public override string ToString()
    {
        lock (gate)
            return string.Concat(logs.Select(line => $"{Headline(line)}\n{line.stack}\n"));
    }

    public void Dispose()
    {
        Log.Written -= Record;
        lock (gate)
            CloseFile();
    }

    static string Headline(SLog line) =>
        line.type switch
        {
            LogLevel.Info => "[Log]:",
            LogLevel.Warning => "[Warning]:",
            _ => "[Error]:",
        } + line.log;

    void Record(LogLine written)
    {
        var line = new SLog(WallClock.Now, written.Message, written.StackTrace, written.Level);
        lock (gate)
        {
            if (logs.Count == MaxLines)
                logs.Dequeue();
            logs.Enqueue(line);
            TryWriting(() => Append(line));
        }
    }

    void Append(SLog line)
    {
        if (file?.Position > MaxFileBytes)
            BeginFile();
        file ??= Open(FileMode.Append);
        string stack = line.type > LogLevel.Warning ? line.stack + "\n" : "";
        file?.Write(
            Encoding.UTF8.GetBytes($"{line.datetime:HH:mm:ss.fff} {Headline(line)}\n{stack}")
        );
    }

    void BeginFile()
    {
        CloseFile();
        Directory.CreateDirectory(UserFolder.Path);
        if (File.Exists(FilePath))
            File.Move(FilePath, FilePath + ".old", overwrite: true);
        file = Open(FileMode.Create);
    }

    /// <summary>Unbuffered, so that a crash loses no line.</summary>
    static FileStream Open(FileMode mode) =>
        new(FilePath, mode, FileAccess.Write, FileShare.Read, bufferSize: 0);

    void CloseFile()
    {
        file?.Dispose();
        file = null;
    }

    /// <summary>
    /// The game goes on without a log file if the disk refuses one, and tries again with each line.
    /// </summary>
    void TryWriting(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CloseFile();
        }
    }
}
