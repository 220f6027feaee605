using System.Text.Json;

namespace MorvellanEngine;

/// <summary>
/// Writes analytics events to a local file of bounded size. Nothing leaves the machine.
/// </summary>
public static class Analytics
{
    const int MaxBytes = 1 << 20;

    static string? currentScreen;

    /// <summary>Events are dropped until the program sets this, except logins and errors.</summary>
    public static bool enable { get; set; }

    /// <summary>
    /// One event a line. A full file replaces the one before it, which ends in ".old".
    /// </summary>
    public static string File => Path.Combine(UserFolder.Path, "events.jsonl");

    public static void Login() => Write("login", []);

    public static void LogError(string error) => Write(error, []);

    public static void StageResult(
        int act,
        int stage,
        string stageName,
        bool isWin,
        float damaged
    ) =>
        LogEvent($"{stageName.Replace("(Clone)", "")}_{act}_{stage}_{isWin}", ("damaged", damaged));

    /// <summary>Logs a screen only when it differs from the last one.</summary>
    public static void SetCurrentScreen(string screenName, string screenClass = "")
    {
        if (enable && screenName != currentScreen)
            LogEvent($"SCREEN: {currentScreen = screenName} {screenClass.Replace("(Clone)", "")}");
    }

    public static void LogEvent(string name, params (string Name, object Value)[] parameters)
    {
        if (enable)
            Write(name, parameters);
    }

    static void Write(string name, (string Name, object Value)[] parameters)
    {
        try
        {
            var line = JsonSerializer.Serialize(
                new
                {
                    time = WallClock.UtcNow,
                    name,
                    parameters = parameters.ToDictionary(),
                }
            );
            Directory.CreateDirectory(UserFolder.Path);
            if (new FileInfo(File) is { Exists: true, Length: > MaxBytes } full)
                full.MoveTo(File + ".old", overwrite: true);
            System.IO.File.AppendAllText(File, line + "\n");
        }
        catch (Exception error)
        {
            Log.Warning($"The event {name} is not kept: {error.Message}");
        }
    }
}
