using System.Text.Json;
using System.Text.Json.Nodes;

namespace MorvellanEngine;

/// <summary>makes a new copy of a scene object</summary>
public delegate Node Template();

/// <summary>
/// Everything that is asked for by path and kind: pictures, texts (string) and data (JsonNode) from
/// the assets folder, templates and whatever else code puts under a path.
/// </summary>
public static class Resources
{
    static readonly Dictionary<(Type, string), object> added = [];
    static readonly Dictionary<Type, Func<string, object?>> loaders = new()
    {
        [typeof(Texture)] = Textures.Find,
        [typeof(string)] = ReadText,
        [typeof(JsonNode)] = ReadData,
    };

    public static void Add<T>(string path, T resource)
        where T : class => added[(typeof(T), path)] = resource;

    /// <summary>null when there is no such resource</summary>
    public static T? Load<T>(string path)
        where T : class =>
        added.TryGetValue((typeof(T), path), out var resource) ? (T)resource
        : loaders.TryGetValue(typeof(T), out var load) ? (T?)load(path)
        : null;

    /// <summary>
    /// Loads it in the next frame. Pictures are only drawn once they are shown, so no load takes
    /// long.
    /// </summary>
    public static async Task<T?> LoadAsync<T>(string path)
        where T : class
    {
        await Frames.Next();
        return Load<T>(path);
    }

    static string? ReadText(string path) =>
        Assets.Find(path) is { } file ? File.ReadAllText(file) : null;

    static JsonNode? ReadData(string path)
    {
        try
        {
            return ReadText(path) is { } text ? JsonNode.Parse(text) : null;
        }
        catch (JsonException error)
        {
            Log.Error($"{path} cannot be read: {error.Message}");
            return null;
        }
    }
}
