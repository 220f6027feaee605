using System.Reflection;

namespace Morvellan.Drivers;

/// <summary>
/// Reads what a node of the game has been told to show, such as the colour of an orb or the number
/// of lit dots: the simple properties that its class declares and others can set.
/// </summary>
public static class Looks
{
    const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    /// <summary>
    /// These only tell the rows of a list apart, say that a hidden print of a card is out of date, or
    /// keep the width that a card's strip got when the hand opened.
    /// </summary>
    static readonly string[] unimportant = ["IsOdd", "IsStale", "IsWide", "Strip"];

    static readonly Dictionary<Type, PropertyInfo[]> properties = [];

    /// <summary>Null for a node without such properties.</summary>
    public static string? Of(Node node) =>
        PropertiesOf(node.GetType()) is { Length: > 0 } known
            ? $"{node.GetType().Name} {string.Join(' ', known.Select(it => $"{it.Name}={it.GetValue(node)}"))}"
            : null;

    static PropertyInfo[] PropertiesOf(Type type)
    {
        if (properties.TryGetValue(type, out var known))
            return known;
        var found = new List<PropertyInfo>();
        for (var it = type; it.Assembly != typeof(Node).Assembly; it = it.BaseType!)
            found.AddRange(
                from property in it.GetProperties(Own)
                where property.GetMethod?.IsPublic == true && property.SetMethod?.IsPublic == true
                where IsSimple(property.PropertyType) && !unimportant.Contains(property.Name)
                select property
            );
        return properties[type] = [.. found];
    }

    /// <summary>Fractions are left out, because most of them move.</summary>
    static bool IsSimple(Type type) =>
        type.IsEnum || type == typeof(bool) || type == typeof(int) || type == typeof(string);
}
