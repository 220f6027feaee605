using System.Reflection;

namespace Morvellan.Drivers;

/// <summary>
/// Remembers which widgets and pictures have been seen, and which labels with a text. What no scene ever shows was forgotten in
/// a list of nodes, stays inactive, or has no scene.
/// </summary>
public static class ShownParts
{
    static readonly HashSet<MemberInfo> shown = [],
        held = [],
        usable = [];
    static readonly HashSet<Type> kinds = [];

    /// <summary>Takes in what the open scenes show.</summary>
    public static void Note()
    {
        var all = SeenNode.All();
        var visible = all.Where(it => !it.IsGone).Select(it => it.Node).ToHashSet();
        foreach (var node in visible)
            for (var kind = node.GetType(); kind != null && kinds.Add(kind); )
                kind = kind.BaseType;
        foreach (var it in all)
        foreach (var (member, node) in LayoutFaults.NodesHeldBy(it.Node))
        {
            (
                visible.Contains(node)
                && node is not (Label { Text: "" } or Picture { Texture: null })
                    ? shown
                    : held
            ).Add(member);
            if (node is Widget { Interactable: true })
                usable.Add(member);
        }
    }

    /// <summary>The fields whose widget has been seen, but never enabled.</summary>
    public static IEnumerable<string> NeverEnabled(Assembly assembly) =>
        from member in shown.Except(usable)
        where member.Module.Assembly == assembly && IsWidget(member)
        select $"{member.DeclaringType!.Name}.{member.Name}";

    /// <summary>The fields, and the kinds of nodes, that have never been seen.</summary>
    public static IEnumerable<string> NeverSeen(Assembly assembly) =>
        [
            .. from member in held.Except(shown)
            where member.Module.Assembly == assembly
            select $"{member.DeclaringType!.Name}.{member.Name}",
            .. from kind in assembly.GetTypes()
            where kind.IsAssignableTo(typeof(Node)) && !kind.IsAbstract && !kinds.Contains(kind)
            select kind.Name,
        ];

    static bool IsWidget(MemberInfo member) =>
        (member as FieldInfo)?.FieldType.IsAssignableTo(typeof(Widget))
        ?? ((PropertyInfo)member).PropertyType.IsAssignableTo(typeof(Widget));
}
