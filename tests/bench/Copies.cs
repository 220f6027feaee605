using System.Collections;
using System.Reflection;

namespace Morvellan.Bench;

/// <summary>
/// Copies the state of a run and its fight as a whole. What never changes is shared.
/// </summary>
static class Copies
{
    const BindingFlags Own =
        BindingFlags.Instance
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.DeclaredOnly;

    static readonly Type[] shared =
    [
        typeof(string),
        typeof(SSpellInfo),
        typeof(Monster),
        typeof(CombatSavePoint),
        typeof(IEqualityComparer),
    ];

    static readonly Func<object, object> shallow = typeof(object)
        .GetMethod(nameof(MemberwiseClone), Own)!
        .CreateDelegate<Func<object, object>>();
    static readonly Dictionary<Type, FieldInfo[]> known = [];
    static readonly Dictionary<object, object> done = new(ReferenceEqualityComparer.Instance);

    public static T Of<T>(T state)
        where T : class
    {
        done.Clear();
        return (T)Copy(state);
    }

    static object Copy(object state)
    {
        if (done.TryGetValue(state, out object? copy))
            return copy;
        copy = shallow(state);
        if (!state.GetType().IsValueType)
            done[state] = copy;
        if (copy is not Array items)
            foreach (var field in Changing(state.GetType()))
            {
                if (field.GetValue(state) is { } value)
                    field.SetValue(copy, value is Delegate ? null : Copy(value));
            }
        else if (MayChange(items.GetType().GetElementType()!))
            for (int i = 0; i < items.Length; i++)
                if (items.GetValue(i) is { } item)
                    items.SetValue(Copy(item), i);
        return copy;
    }

    /// <summary>the fields that hold what may change</summary>
    static FieldInfo[] Changing(Type type)
    {
        if (known.TryGetValue(type, out var fields))
            return fields;
        List<FieldInfo> found = [];
        for (var level = type; level != null; level = level.BaseType)
            found.AddRange(level.GetFields(Own).Where(field => MayChange(field.FieldType)));
        return known[type] = [.. found];
    }

    static bool MayChange(Type type) =>
        type.IsValueType
            ? !type.IsPrimitive && !type.IsEnum && Changing(type).Length > 0
            : !Array.Exists(shared, one => one.IsAssignableFrom(type))
                && !type.Name.StartsWith(nameof(IEqualityComparer));
}
