using System.Text.Json;

namespace MorvellanServer;

/// <summary>Reads the files under assets that the game and the server share.</summary>
public static class Tables
{
    public static string PathOf(string name) =>
        Path.Combine(AppContext.BaseDirectory, "assets", name + ".json");

    public static T Load<T>(string name) =>
        JsonSerializer.Deserialize<T>(File.ReadAllBytes(PathOf(name)), Json.Options)
        ?? throw new JsonException($"{name} is empty.");
}
