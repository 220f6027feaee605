/*
 * Reports what changed between two JSON trees or two dictionaries. FindDiff sends pairs of
 * non-empty objects or arrays to a Diff overload, which goes through their entries and calls
 * FindDiff again through AddChange. An empty result means equality, and AddChange relies on that
 * to leave out unchanged entries. Values are cloned, because a JsonNode can have only one parent
 * and these still belong to the inputs.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// Returns the differences in the structure of the inputs, with "-" for an old value and "+"
    /// for a new one.
    /// </summary>
    public static JsonObject FindDiff(JsonNode? leftJson, JsonNode? rightJson) =>
        (leftJson, rightJson) switch
        {
            _ when JsonNode.DeepEquals(leftJson, rightJson) => [],
            (JsonObject { Count: > 0 } left, JsonObject { Count: > 0 } right) => Diff(left, right),
            (JsonObject { Count: > 0 } left, JsonArray { Count: > 0 }) => Diff(
                left,
                new JsonObject()
            ),
            (JsonArray { Count: > 0 } left, JsonArray { Count: > 0 } right) => Diff(left, right),
            _ => new() { ["-"] = leftJson?.DeepClone(), ["+"] = rightJson?.DeepClone() },
        };

    static JsonObject Diff(JsonObject left, JsonObject right)
    {
        // Three passes order the result: removed names, added names, then changed ones. Comparing
        // {a: 1, b: 2} with {b: 3, c: 4} gives a with "-" 1, c with "+" 4, and b with "-" 2 and
        // "+" 3.
        JsonObject diff = [];
        foreach (var (name, value) in left)
            if (!right.ContainsKey(name))
                diff[name] = OneSided("-", value);
        foreach (var (name, value) in right)
            if (!left.ContainsKey(name))
                diff[name] = OneSided("+", value);
        // A name whose value is JSON null is still found, so a change from 1 to null counts as a
        // change and not as a removal.
        foreach (var (name, value) in left)
            if (right.TryGetPropertyValue(name, out var now))
                AddChange(diff, name, value, now);
        return diff;
    }

    /// <summary>
    /// Compares by position and does not align the items, so one inserted in front shifts the rest:
    /// [1, 2] against [0, 1, 2] reports changes at 0 and 1 and an addition at 2.
    /// </summary>
    static JsonObject Diff(JsonArray left, JsonArray right)
    {
        JsonObject diff = [];
        for (var i = 0; i < Math.Max(left.Count, right.Count); i++)
        {
            var key = i.ToString(CultureInfo.InvariantCulture);
            if (i >= left.Count)
                diff[key] = OneSided("+", right[i]);
            else if (i >= right.Count)
                diff[key] = OneSided("-", left[i]);
            else
                AddChange(diff, key, left[i], right[i]);
        }
        return diff;
    }

    static void AddChange(JsonObject diff, string key, JsonNode? left, JsonNode? right)
    {
        if (FindDiff(left, right) is { Count: > 0 } change)
            diff[key] = change;
    }

    static JsonObject OneSided(string sign, JsonNode? value) =>
        new() { [sign] = value?.DeepClone() };

    /// <summary>
    /// Returns the entries of dict2 that dict1 lacks or holds with another value.
    /// </summary>
    public static Dictionary<string, long> CompareDictionaries(
        Dictionary<string, long> dict1,
        Dictionary<string, long> dict2
    ) =>
        dict2
            .Where(entry => !dict1.TryGetValue(entry.Key, out var old) || old != entry.Value)
            .ToDictionary();
}
