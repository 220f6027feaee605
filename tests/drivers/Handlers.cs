using System.Reflection;

namespace Morvellan.Drivers;

/// <summary>Finds event handlers that were attached twice, or never removed.</summary>
public static class Handlers
{
    static readonly FieldInfo[] statics =
    [
        .. from name in (string[])["Engine", "Core", "Logic", "UI"]
        from type in Assembly.Load("Morvellan" + name).GetTypes()
        where !type.ContainsGenericParameters
        from field in EventsOf(type)
        where field.IsStatic
        select field,
    ];

    static readonly Dictionary<Type, FieldInfo[]> ofNodes = [];

    /// <summary>
    /// The handlers that an event of an active node, or a static one, would call twice. Two lambdas of
    /// one content are a copied line that should name another event.
    /// </summary>
    public static IEnumerable<string> Doubled() =>
        from source in (object?[])[null, .. Loop.Scenes.SelectMany(scene => scene.All<Node>())]
        from field in source == null ? statics : OfNode(source.GetType())
        let attached = HandlersOf(field, source)
        where attached.Length > 1
        from handlers in attached.GroupBy(it => (ContentOf(it.Method), it.Target))
        where handlers.Count() > 1
        select $"{field.DeclaringType!.Name}.{field.Name} calls {NameOf(handlers.First())} twice";

    /// <summary>The handlers of static events that belong to a destroyed node or component.</summary>
    public static IEnumerable<string> Forgotten() =>
        from field in statics
        from handler in HandlersOf(field, null)
        where OwnerOf(handler) is { IsDestroyed: true }
        select $"{field.DeclaringType!.Name}.{field.Name} still calls {NameOf(handler)}";

    static IEnumerable<FieldInfo> EventsOf(Type type) =>
        from found in type.GetEvents(Members.Declared)
        let field = type.GetField(found.Name, Members.Declared)
        where field != null
        select field;

    static FieldInfo[] OfNode(Type type)
    {
        if (ofNodes.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        for (var it = type; it != null && it != typeof(object); it = it.BaseType)
            fields.AddRange(EventsOf(it).Where(field => !field.IsStatic));
        return ofNodes[type] = [.. fields];
    }

    static Delegate[] HandlersOf(FieldInfo field, object? source) =>
        ((Delegate?)field.GetValue(source))?.GetInvocationList() ?? [];

    /// <summary>A lambda that uses local variables holds its node in a field.</summary>
    static Behaviour? OwnerOf(Delegate handler) =>
        handler.Target as Behaviour
        ?? handler
            .Target?.GetType()
            .GetFields(Members.Declared)
            .Where(field => field.Name.EndsWith("__this"))
            .Select(field => field.GetValue(handler.Target))
            .OfType<Behaviour>()
            .FirstOrDefault();

    static string ContentOf(MethodInfo method) =>
        method.DeclaringType
        + (
            method.Name.StartsWith('<') && method.GetMethodBody()?.GetILAsByteArray() is { } code
                ? Convert.ToHexString(code)
                : $"{method}"
        );

    static string NameOf(Delegate handler) =>
        $"{handler.Method.DeclaringType!.Name}.{handler.Method.Name}";
}
