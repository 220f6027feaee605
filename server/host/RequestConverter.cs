using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanServer;

/// <summary>
/// Takes a text as it was sent, and skips anything else. A list of 120 KB would take a megabyte or two
/// before its cost is known.
/// </summary>
sealed class RequestConverter : JsonConverter<JsonElement>
{
    static readonly JsonElement noText = JsonSerializer.SerializeToElement("");

    public override JsonElement Read(
        ref Utf8JsonReader reader,
        Type type,
        JsonSerializerOptions options
    )
    {
        if (reader.TokenType == JsonTokenType.String)
            return JsonElement.ParseValue(ref reader);
        reader.Skip();
        return noText;
    }

    public override void Write(
        Utf8JsonWriter writer,
        JsonElement request,
        JsonSerializerOptions options
    ) => throw new NotSupportedException();
}
