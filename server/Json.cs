using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace MorvellanServer;

/// <summary>
/// Lenient readers for JSON from outside: a value of the wrong type reads as null.
/// </summary>
public static class Json
{
    internal static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        IncludeFields = true,
    };

    static readonly JsonSerializerOptions AsWritten = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    extension(JsonNode? node)
    {
        public string? Text =>
            node?.GetValueKind() == JsonValueKind.String ? node.GetValue<string>() : null;

        /// <summary>A whole number, also when it is written as text.</summary>
        public long? Whole =>
            node is JsonValue
            && long.TryParse(
                node.Text ?? node.ToJsonString(),
                NumberStyles.AllowLeadingSign,
                CultureInfo.InvariantCulture,
                out long whole
            )
                ? whole
                : null;

        public double? Number =>
            node?.GetValueKind() == JsonValueKind.Number
                ? double.Parse(node.ToJsonString(), CultureInfo.InvariantCulture)
                : null;

        /// <summary>A boolean, also when it is written as text.</summary>
        public bool? Flag =>
            node is JsonValue && bool.TryParse(node.Text ?? node.ToJsonString(), out bool flag)
                ? flag
                : null;

        /// <summary>The whole numbers of an array.</summary>
        public long[] Wholes => [.. (node as JsonArray ?? []).Select(item => item.Whole ?? 0)];

        /// <summary>
        /// The members of an object, or the items of an array under their indices.
        /// </summary>
        public IEnumerable<(string Key, JsonNode? Value)> Members =>
            node switch
            {
                JsonObject map => map.Select(member => (member.Key, member.Value)),
                JsonArray list => list.Select((item, index) => ($"{index}", item)),
                _ => [],
            };
    }

    public static JsonNode? From(object? value) =>
        value is JsonNode node
            ? node.DeepClone()
            : JsonSerializer.SerializeToNode(value, AsWritten);

    public static byte[] ToUtf8(object? value) =>
        JsonSerializer.SerializeToUtf8Bytes(value, AsWritten);
}
