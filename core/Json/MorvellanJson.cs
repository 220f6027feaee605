using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace MorvellanCore;

/// <summary>
/// The JSON settings of all saves and assets. Public fields and public auto-properties are written
/// and read back, whatever their setters; computed properties are left out; missing keys keep their
/// defaults. A property that may store its value in a hand-written field must be marked
/// <c>[JsonInclude]</c> or <c>[JsonIgnore]</c>, or its type is refused with an exception.
/// </summary>
public static partial class MorvellanJson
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

    public static string Write(object? value) => JsonSerializer.Serialize(value, Options);

    /// <summary>
    /// Cheaper for a long text, which as a string would go to the large object heap.
    /// </summary>
    public static byte[] WriteUtf8(object? value) =>
        JsonSerializer.SerializeToUtf8Bytes(value, Options);

    public static T Read<T>(byte[] utf8) => Read<T>(Encoding.UTF8.GetString(utf8));

    /// <summary>Throws a <see cref="JsonException"/> for malformed text and for null.</summary>
    public static T Read<T>(string json) =>
        JsonSerializer.Deserialize<T>(json, Options)
        ?? throw new JsonException($"The {typeof(T).Name} is null.");

    const BindingFlags NonPublic = BindingFlags.Instance | BindingFlags.NonPublic;

    static void ArrangeMembers(JsonTypeInfo type)
    {
        foreach (var json in type.Properties.ToArray())
        {
            var member = (MemberInfo)json.AttributeProvider!;
            // Inherited members are written first.
            json.Order = Depth(member.DeclaringType);
            if (json.AssociatedParameter != null)
                continue;
            if (IsSaved(member))
                AddMissingAccessors(json, member);
            else
                type.Properties.Remove(json);
        }
    }

    static int Depth(Type? type) => type is null ? 0 : Depth(type.BaseType) + 1;

    static bool IsSaved(MemberInfo member)
    {
        if (
            member.GetCustomAttribute<JsonIgnoreAttribute>() is
            { Condition: JsonIgnoreCondition.Always }
        )
            return false;
        if (member is not PropertyInfo property || AutoField(property) != null)
            return true;
        if (property.IsDefined(typeof(JsonIncludeAttribute)))
            return property is { CanRead: true, CanWrite: true }
                ? true
                : throw Refusal(property, "needs a getter and a setter to be saved");
        if (property.CanWrite || HasUnsavedField(property))
            throw Refusal(
                property,
                "may hold a value that would be lost: mark it [JsonInclude] to save it, or [JsonIgnore]"
            );
        return false;
    }

    /// <summary>
    /// The serializer skips non-public accessors and read-only members in silence.
    /// </summary>
    static void AddMissingAccessors(JsonPropertyInfo json, MemberInfo member)
    {
        if (member is PropertyInfo property)
        {
            json.Get ??= property.GetValue;
            json.Set ??= property.CanWrite ? property.SetValue : AutoField(property)!.SetValue;
        }
        else
            json.Set ??= ((FieldInfo)member).SetValue;
    }

    static FieldInfo? AutoField(PropertyInfo property) =>
        property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", NonPublic);

    /// <summary>
    /// Looks for a field like <c>gold</c>, <c>_gold</c> or <c>m_gold</c> behind <c>Gold</c>.
    /// </summary>
    static bool HasUnsavedField(PropertyInfo property) =>
        new[] { "", "_", "m_" }.Any(prefix =>
            property.DeclaringType!.GetField(
                prefix + property.Name,
                NonPublic | BindingFlags.IgnoreCase
            )
                is { } field
            && !field.IsDefined(typeof(JsonIncludeAttribute))
        );

    static InvalidOperationException Refusal(PropertyInfo property, string reason) =>
        new($"{property.DeclaringType!.Name}.{property.Name} {reason}.");
}
