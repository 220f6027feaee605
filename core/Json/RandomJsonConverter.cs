/*
 * Stores a SeededRandom in JSON as one base64 string of its State bytes, and rebuilds it by
 * passing the decoded bytes to the constructor.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanCore;

public sealed class RandomJsonConverter : JsonConverter<SeededRandom>
{
    public override SeededRandom Read(
        ref Utf8JsonReader reader,
        Type type,
        JsonSerializerOptions options
    ) => new(reader.GetBytesFromBase64());

    public override void Write(
        Utf8JsonWriter writer,
        SeededRandom value,
        JsonSerializerOptions options
    ) => writer.WriteBase64StringValue(value.State);
}
