/*
 * Turns a JSON array into a T[] one element at a time, so that a bad element costs only itself and
 * not the whole list.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>
/// Reads a list of authored entries. An unreadable entry is logged with its index and skipped.
/// </summary>
sealed class EntriesConverter<T> : JsonConverter<T[]>
{
    public override T[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // Consumes the whole value before anything is checked, so the reader ends where the
        // serializer expects it. A value other than an array gives an empty result.
        using var list = JsonDocument.ParseValue(ref reader);
        var entries = new List<T>();
        if (list.RootElement.ValueKind == JsonValueKind.Array)
            foreach (var (place, entry) in list.RootElement.EnumerateArray().Index())
                try
                {
                    if (entry.Deserialize<T>(options) is { } read)
                        entries.Add(read);
                }
                catch (JsonException error)
                {
                    MorvellanCoreUtil.LogError($"{typeof(T).Name} {place}: {error.Message}");
                }
        return [.. entries];
    }

    /// <summary>
    /// Serializing as T[] with the same options could pick this converter again and recurse without
    /// end.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, T[] value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize<IEnumerable<T>>(writer, value, options);
}
