using System.Text.Json;

namespace MorvellanEngine;

/// <summary>
/// Appends events to a local file, one JSON line each. Nothing leaves the device.
/// </summary>
public static class Analytics
{
    public static string File { get; set; } = Path.Combine(UserFolder.Path, "events.jsonl");

    public static void LogEvent(string name, params (string Name, object Value)[] parameters)
    {
        try
        {
            var line = JsonSerializer.Serialize(
                new
                {
                    time = WallClock.UtcNow,
                    name,
                    parameters = parameters.ToDictionary(it => it.Name, it => it.Value),
                }
            );
            Directory.CreateDirectory(Path.GetDirectoryName(File)!);
            System.IO.File.AppendAllText(File, line + "\n");
        }
        catch (Exception error)
        {
            Log.Warning($"The event {name} is not kept: {error.Message}");
        }
    }
}
