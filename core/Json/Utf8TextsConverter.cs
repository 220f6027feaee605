using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanCore;

/// <summary>
/// Writes UTF-8 texts as JSON strings. Long ones would waste much memory as strings of their own.
/// </summary>
public sealed class Utf8TextsConverter : JsonConverter<byte[][]>
{
    public override byte[][]? Read(
        ref Utf8JsonReader reader,
        Type type,
        JsonSerializerOptions options
    ) =>
        JsonSerializer.Deserialize<string[]>(ref reader, options) is { } texts
            ? Array.ConvertAll(texts, Encoding.UTF8.GetBytes)
            : null;

    public override void Write(Utf8JsonWriter writer, byte[][] texts, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        foreach (byte[] text in texts)
            writer.WriteStringValue(text);
        writer.WriteEndArray();
    }
}
