/*
 * Clones an object graph by reflection and keeps its shape: two references to one object still
 * meet in one copy. Of empties the table of copies, then Copy clones an object shallowly and goes
 * on into its fields or elements. IsMutable and MutableFields decide by declared type which of
 * them need this. The tables are static and unlocked, so calls must not overlap.
 */
using System.Collections;
using System.Reflection;

namespace Morvellan.Bench;

/// <summary>
/// Deep-copies the state of a run or a fight. Immutable objects are shared and delegates are
/// dropped.
/// </summary>
static class Copies
{
    const BindingFlags DeclaredMembers =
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

    /// <summary>
    /// MemberwiseClone is protected, so a delegate made by reflection calls it on objects of other
    /// types.
    /// </summary>
    static readonly Func<object, object> shallow = typeof(object)
        .GetMethod(nameof(MemberwiseClone), DeclaredMembers)!
        .CreateDelegate<Func<object, object>>();
    static readonly Dictionary<Type, FieldInfo[]> fieldsByType = [];
    static readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    public static T Of<T>(T state)
        where T : class
    {
        copies.Clear();
        return (T)Copy(state);
    }

    static object Copy(object state)
    {
        if (copies.TryGetValue(state, out object? copy))
            return copy;
        copy = shallow(state);
        // The copy is registered before its fields are visited, so that a cycle finds it instead
        // of recursing without end. A boxed value has no identity to keep.
        if (!state.GetType().IsValueType)
            copies[state] = copy;
        if (copy is not Array items)
            foreach (var field in MutableFields(state.GetType()))
            {
                if (field.GetValue(state) is { } value)
                    field.SetValue(copy, value is Delegate ? null : Copy(value));
            }
        else if (IsMutable(items.GetType().GetElementType()!))
            for (int i = 0; i < items.Length; i++)
                if (items.GetValue(i) is { } item)
                    items.SetValue(Copy(item), i);
        return copy;
    }

    /// <summary>The fields of a type that can refer to mutable state.</summary>
    static FieldInfo[] MutableFields(Type type)
    {
        if (fieldsByType.TryGetValue(type, out var fields))
            return fields;
        List<FieldInfo> found = [];
        // Reflection on a derived type leaves out the private fields of its bases, hence the walk
        // through each level.
        for (var level = type; level != null; level = level.BaseType)
            found.AddRange(
                level.GetFields(DeclaredMembers).Where(field => IsMutable(field.FieldType))
            );
        return fieldsByType[type] = [.. found];
    }

    /// <summary>
    /// A struct is judged by its fields, and a primitive must stop here because an int's own field
    /// is an int. The name test catches the generic comparer interface, which does not derive from
    /// the plain one.
    /// </summary>
    static bool IsMutable(Type type) =>
        type.IsValueType
            ? !type.IsPrimitive && !type.IsEnum && MutableFields(type).Length > 0
            : !Array.Exists(shared, one => one.IsAssignableFrom(type))
                && !type.Name.StartsWith(nameof(IEqualityComparer));
}
