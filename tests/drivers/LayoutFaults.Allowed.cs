using System.Reflection;

namespace Morvellan.Drivers;

/// <summary>What the screens declare to look like a fault on purpose.</summary>
partial class LayoutFaults
{
    public static bool IsAllowed(SeenNode node, LayoutFault fault) =>
        node.Above.Any(it =>
            IsAllowed(it.Node.GetType(), fault)
            || it.Parent?.Above.Take(4)
                .SelectMany(holder => NodesHeldBy(holder.Node))
                .Any(held => held.Node == it.Node && IsAllowed(held.Member, fault)) == true
        );

    static bool IsAllowed(MemberInfo member, LayoutFault fault) =>
        member.GetCustomAttributes<AllowsAttribute>().Any(allowed => allowed.Fault == fault);

    static readonly Dictionary<Type, (FieldInfo, MemberInfo)[]> holders = [];

    /// <summary>The nodes in a node's own fields, each with the field or its property.</summary>
    public static IEnumerable<(MemberInfo Member, Node Node)> NodesHeldBy(Node holder)
    {
        foreach (var (field, member) in HoldersOf(holder.GetType()))
            if (field.GetValue(holder) is Node node)
                yield return (member, node);
    }

    static (FieldInfo, MemberInfo)[] HoldersOf(Type type)
    {
        if (holders.TryGetValue(type, out var known))
            return known;
        var result = new List<(FieldInfo, MemberInfo)>();
        for (var it = type; it != null && it != typeof(Node); it = it.BaseType)
            foreach (var field in it.GetFields(Members.OfInstance))
                if (typeof(Node).IsAssignableFrom(field.FieldType))
                    result.Add(
                        (
                            field,
                            field.Name.StartsWith('<')
                                ? it.GetProperty(
                                    field.Name[1..field.Name.IndexOf('>')],
                                    Members.OfInstance
                                ) ?? (MemberInfo)field
                                : field
                        )
                    );
        return holders[type] = [.. result];
    }
}
