using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>An active node as it stands on the screen, after all that its ancestors do to it.</summary>
public sealed class SeenNode
{
    readonly SKMatrix toScreen;

    SeenNode(Node node, SeenNode? parent)
    {
        (Node, Parent) = (node, parent);
        toScreen = parent == null ? node.ToParent : parent.toScreen.PreConcat(node.ToParent);
        Alpha = node.Alpha * (parent?.Alpha ?? 1);
        Scroller = node is ScrollArea ? this : parent?.Scroller;
        Area = toScreen.MapRect(node.Bounds);
        Clip = parent?.Clip ?? Screen.Window;
        if (node.Clips)
            Clip = SKRect.Intersect(Clip, Area);
        Ink = toScreen.MapRect(InkOf(node));
        Visible = SKRect.Intersect(Ink, Clip);
    }

    public Node Node { get; }
    public SeenNode? Parent { get; }
    public float Alpha { get; }

    /// <summary>The scroll area that the node is or lies in.</summary>
    public SeenNode? Scroller { get; }

    /// <summary>The node's bounds on the screen.</summary>
    public SKRect Area { get; }

    /// <summary>The area that ancestors clip the node to.</summary>
    public SKRect Clip { get; }

    /// <summary>The area of the letters of a text, or of the texture of a picture.</summary>
    public SKRect Ink { get; }

    /// <summary>The part of the ink that is not clipped.</summary>
    public SKRect Visible { get; }

    /// <summary>The node and its descendants, in drawing order.</summary>
    public IReadOnlyList<SeenNode> Branch { get; private set; } = [];

    /// <summary>How much larger than its own size the node appears.</summary>
    public float Scale =>
        MathF.Sqrt(MathF.Abs(toScreen.ScaleX * toScreen.ScaleY - toScreen.SkewX * toScreen.SkewY));

    /// <summary>How much higher than its own height the node appears.</summary>
    public float HeightScale => new Vec2(toScreen.SkewX, toScreen.ScaleY).Length;

    /// <summary>Whether the node appears upside down or mirrored.</summary>
    public bool IsOverturned => MathF.Min(toScreen.ScaleX, toScreen.ScaleY) < -.3f * Scale;

    public bool IsGone => Alpha < .01f || Scale < .01f;

    public bool IsText => Node is Label { Typed: > 0 } && Ink is { Width: > 0, Height: > 0 };

    public bool IsPicture => Node is Picture && Ink is { Width: > 0, Height: > 0 };

    /// <summary>Whether the node is a control that the pointer can reach.</summary>
    public bool IsButton =>
        Node is Widget { IsTouchable: true } && !Above.Any(it => it.Node.LetsTouchesThrough);

    /// <summary>The node and its ancestors, innermost first.</summary>
    public IEnumerable<SeenNode> Above
    {
        get
        {
            for (var it = this; it != null; it = it.Parent)
                yield return it;
        }
    }

    /// <summary>All active nodes of the open scenes, in drawing order.</summary>
    public static List<SeenNode> All()
    {
        var all = new List<SeenNode>();
        foreach (var scene in Loop.Scenes)
            Add(scene, null);
        return all;

        void Add(Node node, SeenNode? parent)
        {
            if (!node.Active)
                return;
            var seen = new SeenNode(node, parent);
            int start = all.Count;
            all.Add(seen);
            foreach (var child in node.Children.OrderBy(child => child.Order))
                Add(child, seen);
            seen.Branch = all[start..];
        }
    }

    static SKRect InkOf(Node node)
    {
        switch (node)
        {
            case Label label:
                return string.IsNullOrWhiteSpace(label.Text) ? SKRect.Empty : label.TextArea;
            case Picture { Texture: null }:
                return SKRect.Empty;
            case Picture { Texture.Proportion: var proportion }:
                float height = MathF.Min(node.Height, node.Width / proportion),
                    width = height * proportion;
                return SKRect.Create(
                    (node.Width - width) / 2,
                    (node.Height - height) / 2,
                    width,
                    height
                );
            default:
                return node.Bounds;
        }
    }
}
