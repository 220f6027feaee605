using SkiaSharp;
using Pointer = MorvellanEngine.Pointer;

namespace Morvellan.Tests;

/// <summary>Finds what the player can press, and names it for whoever has to mend it.</summary>
static class Pressables
{
    /// <summary>The points of a node at which a player may aim, the middle first.</summary>
    static readonly Vec2[] aims =
    [
        .. from y in (float[])[.5f, .25f, .75f, .1f, .9f]
        from x in (float[])[.5f, .25f, .75f, .1f, .9f]
        select new Vec2(x, y),
    ];

    /// <summary>
    /// Everything on screen that invites a press, also where it is covered. What an open tooltip
    /// darkens is pressed in other scenes.
    /// </summary>
    public static IEnumerable<Node> OnScreen() =>
        (
            TooltipManager.Instance is { HasOverlay: true } tooltips
                ? tooltips.All<Node>()
                : Playing.OnScreen<Node>()
        ).Where(static node => node.TakesInput && InvitesPress(node));

    /// <summary>
    /// Whether anything listens to the widget: a handler of one of its events, a component, or its
    /// own class. Text fields are read when the player goes on.
    /// </summary>
    public static bool IsHeard(Widget widget)
    {
        if (widget is TextField || widget.Components.OfType<IPointerClick>().Any())
            return true;
        for (var type = widget.GetType(); type != typeof(Widget); type = type.BaseType!)
            if (
                type.Assembly != typeof(Widget).Assembly
                    && type.GetMethod("Click", Members.OfInstance) != null
                || type.GetEvents(Members.OfInstance)
                    .Any(it => type.GetField(it.Name, Members.OfInstance)?.GetValue(widget) != null)
            )
                return true;
        return false;
    }

    /// <summary>The widgets that take clicks once nothing covers them.</summary>
    public static IEnumerable<Widget> Widgets() =>
        Playing
            .OnScreen<Widget>()
            .Where(static it => it is { Interactable: true, IsTouchable: true } && !IsPassedBy(it));

    static bool IsPassedBy(Node? node) =>
        node != null && (node.LetsTouchesThrough || IsPassedBy(node.Parent));

    /// <summary>A point at which a press reaches the node, or null if it is covered.</summary>
    public static Vec2? PointOn(Node node)
    {
        foreach (var aim in aims)
        {
            var point = node.ToScreen.MapPoint(node.Extent * aim);
            if (
                SKRect.Create(Screen.Size.X, Screen.Size.Y).Contains(point)
                && Pointer.HitsAt(point) is [{ TakesInput: true } hit, ..]
                && ReceiverOf(hit) == node
            )
                return point;
        }
        return null;
    }

    /// <summary>
    /// The place in the code that the node comes from: the classes around it, the field that holds
    /// it, and its term or icon. Cells of one list share it.
    /// </summary>
    public static string PlaceOf(Node node)
    {
        var parts = new List<string>();
        for (var above = node; above != null; above = above.Parent)
        {
            string name = above.GetType() == typeof(Node) ? "" : above.GetType().Name;
            if (above.Parent != null && FieldOf(above) is { } field)
                name = $"{name} {field}";
            if (name != "" && (parts.Count == 0 || parts[^1] != name))
                parts.Add(name);
            if (above is Showable)
            {
                parts[^1] = above.Name == above.GetType().Name ? name : $"{name} \"{above.Name}\"";
                break;
            }
        }
        parts.Reverse();
        string shown =
            FieldOf(node) != null || node is not (StiffButton or Toggle) ? ""
            : node.Find<Label>() is { Term: not ("" or Label.NoTerm) } label ? $" \"{label.Term}\""
            : node.Find<Picture>() is { } icon && icon.Path.StartsWith("Icon/")
                ? $" \"{icon.Path}\""
            : "";
        return string.Join(" > ", parts) + shown;
    }

    /// <summary>
    /// Text fields and sliders answer the press itself, and the tab that is open has nothing to do.
    /// </summary>
    static bool InvitesPress(Node node) =>
        node switch
        {
            TextField or Slider or Toggle { IsOn: true, Group.AllowsNone: false } => false,
            Widget widget => widget.Interactable,
            _ => node.Get<IPointerClick>() is { InvitesClick: true },
        };

    static Node? ReceiverOf(Node? hit)
    {
        while (hit is not (null or Widget) && hit.Get<IPointerClick>() == null)
            hit = hit.Parent;
        return hit;
    }

    /// <summary>The field of an ancestor that holds the node.</summary>
    static string? FieldOf(Node node)
    {
        for (var owner = node.Parent; owner != null; owner = owner.Parent)
        {
            for (
                var type = owner.GetType();
                type != typeof(Node) && type != null;
                type = type.BaseType
            )
                foreach (var field in type.GetFields(Members.OfInstance))
                    if (
                        field.FieldType.IsAssignableTo(typeof(Node))
                        && ReferenceEquals(field.GetValue(owner), node)
                    )
                        return field.Name.Split('<', '>') is [_, var property, _]
                            ? property
                            : field.Name;
            if (owner is Showable)
                break;
        }
        return null;
    }
}
