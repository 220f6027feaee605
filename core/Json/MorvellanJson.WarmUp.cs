using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization.Metadata;

namespace MorvellanCore;

partial class MorvellanJson
{
    /// <summary>
    /// Writes a specimen of the type, so that the code for every type within it is compiled before
    /// a frame needs it. No instance constructor or setter of ours runs, so any thread may call it.
    /// </summary>
    public static string WarmUp<T>() => Write(Specimen(typeof(T), []));

    static object? Specimen(Type type, Type[] owners)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsAbstract || owners.Contains(type))
            return null;
        var info = Options.GetTypeInfo(type);
        object? Part(Type part) => Specimen(part, [.. owners, type]);

        if (info.Kind == JsonTypeInfoKind.None && !type.IsValueType)
            return type == typeof(string) ? "" : null;
        if (info.ElementType is { } element)
            return CollectionOf(info, Part(element));
        object specimen = RuntimeHelpers.GetUninitializedObject(type);
        foreach (var json in info.Properties)
        {
            var field = json.AttributeProvider is PropertyInfo property
                ? AutoField(property)
                : json.AttributeProvider as FieldInfo;
            field?.SetValue(specimen, Part(json.PropertyType));
        }
        return specimen;
    }

    static object? CollectionOf(JsonTypeInfo info, object? item)
    {
        if (info.Type.IsArray)
        {
            var array = Array.CreateInstanceFromArrayType(info.Type, 1);
            array.SetValue(item, 0);
            return array;
        }
        object? collection = info.CreateObject?.Invoke();
        (collection as IDictionary)?.Add(Specimen(info.KeyType!, [])!, item);
        (collection as IList)?.Add(item);
        return collection;
    }
}
