using System.Text.Json;

namespace MorvellanEngine;

/// <summary>Events stay on this device: one JSON line each, at the end of a file.</summary>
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
                    time = DateTime.UtcNow,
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
