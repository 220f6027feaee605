using System.Text.Json;

namespace MorvellanServer;

/// <summary>The value of a tree node, a document or a collection at one moment.</summary>
public sealed record Snapshot(string Key, JsonNode? Value)
{
    public static Snapshot Missing { get; } = new("", null);

    public bool Exists => Value != null;

    /// <summary>In key order: decimal keys by their value, then the others.</summary>
    public IEnumerable<Snapshot> Children =>
        Value
            .Members.Select(member => new Snapshot(member.Key, member.Value))
            .OrderBy(child => long.TryParse(child.Key, out long number) ? number : long.MaxValue)
            .ThenBy(child => child.Key, StringComparer.Ordinal);

    /// <summary>The descendant at a path such as "Keys/totalAmount". It may not exist.</summary>
    public Snapshot this[string path] =>
        path.Split('/')
            .Aggregate(this, (parent, key) => new(key, (parent.Value as JsonObject)?[key]));

    public string? Text => Value.Text;
    public long? Whole => Value.Whole;
    public int? Int => (int?)Whole;
    public double? Number => Value.Number;
    public bool? Flag => Value.Flag;

    /// <summary>The numbers of a document's array or of a tree node's children.</summary>
    public List<int> Ints => [.. Children.Select(child => child.Int ?? 0)];

    /// <summary>
    /// Maps a tree node to a record. Children "0", "1", ... are read as an array.
    /// </summary>
    public T? As<T>() => WithArrays().Deserialize<T>(Json.Options);

    JsonNode? WithArrays()
    {
        var children = Children.ToArray();
        if (children.Length == 0)
            return Value?.DeepClone();
        return children.Index().All(child => child.Item.Key == $"{child.Index}")
            ? new JsonArray([.. children.Select(child => child.WithArrays())])
            : new JsonObject(children.Select(c => KeyValuePair.Create(c.Key, c.WithArrays())));
    }
}
