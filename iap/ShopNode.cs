using System.Text.Json;
using System.Text.Json.Nodes;

namespace IAP;

/// <summary>A node of the shop's layout. A key that is missing or mistyped reads as null.</summary>
public sealed record ShopNode(string Name, JsonNode? Value)
{
    public JsonNode? this[string key] => (Value as JsonObject)?[key];

    /// <summary>The children, in file order.</summary>
    public IEnumerable<ShopNode> Content => Of(this["content"]);

    /// <summary>The nodes that an object lists, in file order.</summary>
    public static IEnumerable<ShopNode> Of(JsonNode? nodes) =>
        (nodes as JsonObject ?? []).Select(node => new ShopNode(node.Key, node.Value));

    /// <summary>The array under a key, if it begins with this many numbers.</summary>
    public float[]? Numbers(string key, int count) =>
        this[key] is JsonArray items
        && items.Take(count).Select(item => (float?)item.Number).OfType<float>().ToArray()
            is var numbers
        && numbers.Length == count
            ? numbers
            : null;

    /// <summary>This node or the first below it that has the name.</summary>
    public ShopNode? Find(string name) =>
        Name == name
            ? this
            : Content.Select(child => child.Find(name)).FirstOrDefault(it => it != null);
}

partial class IAPManager
{
    /// <summary>The shop's categories. Empty if the file cannot be read.</summary>
    public static IReadOnlyList<ShopNode> iapLayoutJ => field ??= LoadLayout();

    static ShopNode[] LoadLayout()
    {
        try
        {
            return [.. ShopNode.Of(Tables.Load<JsonObject>("shop/iap-layout"))];
        }
        catch (Exception error) when (error is JsonException or IOException or ArgumentException)
        {
            Log.Error($"The shop's layout cannot be read: {error.Message}");
            return [];
        }
    }
}
