using System.Reflection;

namespace Morvellan.Tests;

/// <summary>
/// What the player can notice at one moment: place, opacity and look of every active node, which
/// nodes there are, and what a press can change without being seen.
/// </summary>
sealed class SeenState
{
    /// <summary>What the drawing of a cutout depends on.</summary>
    public static readonly Func<Cutout, object> KeyOf = typeof(Cutout)
        .GetProperty("BitmapKey", BindingFlags.Instance | BindingFlags.NonPublic)!
        .GetMethod!.CreateDelegate<Func<Cutout, object>>();

    static readonly FieldInfo[] settings = typeof(SettingSaveClass).GetFields();

    /// <summary>The state of each node, and of each unseen thing by its name.</summary>
    readonly Dictionary<object, object?> parts = new()
    {
        ["keyboard focus"] = Keys.Focus,
        ["requests to the server"] = FaultyLink.RequestCount,
        ["end of the game"] = GameWindow.IsClosing,
        ["settings"] = SettingSaveClass.Instance is { } all
            ? string.Join(' ', settings.Select(field => field.GetValue(all)))
            : "",
    };

    public SeenState()
    {
        foreach (var scene in Loop.Scenes)
            Add(scene);
    }

    /// <summary>
    /// What differs in a later state. A node that came or went is a change of its parent.
    /// </summary>
    public IEnumerable<object> ChangesTo(SeenState later) =>
        from part in parts
        where later.parts.TryGetValue(part.Key, out var now) && !Equals(now, part.Value)
        select part.Key;

    void Add(Node node)
    {
        var children = new HashCode();
        foreach (var child in node.Children)
            if (child.Active)
            {
                children.Add(child);
                Add(child);
            }
        parts[node] = (
            Round(node.At),
            Round(node.Size),
            Round(node.Scale * 100),
            MathF.Round(node.Turn),
            MathF.Round(node.Alpha * 20),
            children.ToHashCode(),
            node is Cutout cutout ? KeyOf(cutout) : null
        );
    }

    static Vec2 Round(Vec2 value) => new(MathF.Round(value.X), MathF.Round(value.Y));
}
