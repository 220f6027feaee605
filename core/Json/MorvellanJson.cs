using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace MorvellanCore;

/// <summary>
/// How the whole system writes and reads JSON: what holds a value, under its own name. Keys that
/// are missing keep their defaults.
/// </summary>
public static class MorvellanJson
{
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        NumberHandling =
            JsonNumberHandling.AllowReadingFromString
            | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new EnumConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ArrangeMembers } },
    };

    static void ArrangeMembers(JsonTypeInfo type)
    {
        // A property that only shows what a field holds would be written twice.
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (IsComputed(type.Properties[i]))
                type.Properties.RemoveAt(i);
        // What is inherited comes first.
        foreach (var member in type.Properties)
            member.Order = Depth((member.AttributeProvider as MemberInfo)?.DeclaringType);
    }

    static int Depth(Type? type) => type is null ? 0 : Depth(type.BaseType) + 1;

    static bool IsComputed(JsonPropertyInfo json) =>
        json is { AssociatedParameter: null, AttributeProvider: PropertyInfo property }
        && property.DeclaringType!.GetField(
            $"<{property.Name}>k__BackingField",
            BindingFlags.Instance | BindingFlags.NonPublic
        )
            is null;
}
