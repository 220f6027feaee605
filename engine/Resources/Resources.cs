using System.Text.Json;
using System.Text.Json.Nodes;

namespace MorvellanEngine;

/// <summary>Creates a new instance of a node.</summary>
public delegate Node Template();

/// <summary>
/// Loads resources by path and type: textures, texts (string) and data (JsonNode) from the assets
/// folder, and templates or other objects that code has added.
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

    /// <summary>Returns null if there is no such resource.</summary>
    public static T? Load<T>(string path)
        where T : class =>
        added.TryGetValue((typeof(T), path), out var resource) ? (T)resource
        : loaders.TryGetValue(typeof(T), out var load) ? (T?)load(path)
        : null;

    /// <summary>
    /// Loads the resource in the next frame. No thread is needed, because textures are not rendered
    /// until they are shown.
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
