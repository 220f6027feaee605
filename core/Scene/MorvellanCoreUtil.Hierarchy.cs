namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// Finds the nearest node with this name, breadth first. With exceptDisabled, inactive nodes
    /// and their descendants are skipped.
    /// </summary>
    public static Node? FindDeepChild(Node? aParent, string aName, bool exceptDisabled = false) =>
        BreadthFirst(aParent, exceptDisabled)
            .FirstOrDefault(node => node.Name == aName && (!exceptDisabled || node.IsActive));

    /// <summary>
    /// Like FindDeepChild, but searches below active nodes only. An inactive node itself can be
    /// found.
    /// </summary>
    public static Node? FindUnderValid(Node? aParent, string aName) =>
        BreadthFirst(aParent, onlyActive: true).FirstOrDefault(node => node.Name == aName);

    public static Node? FindDeepChildByTag(Node aParent, string tag) =>
        BreadthFirst(aParent).FirstOrDefault(node => node.Tag == tag);

    public static Node[] FindDeepChildrenByTag(Node aParent, string tag) =>
        [.. BreadthFirst(aParent).Where(node => node.Tag == tag)];

    public static bool IsChildOf(Node? transform, Node? parent)
    {
        while (transform != null && transform != parent)
            transform = transform.Parent;
        return transform != null;
    }

    public static int GetActiveChildCount(Node aParent) =>
        aParent.Children.Count(node => node.Active);

    /// <summary>
    /// Activates the first child with this name and deactivates the children before it. Later
    /// children are unchanged.
    /// </summary>
    public static Node? SetActiveOnly(Node parent, string name)
    {
        foreach (var child in parent.Children.ToArray())
        {
            child.Active = child.Name == name;
            if (child.Active)
                return child;
        }
        return null;
    }

    public static void SortChildren(Node aParent)
    {
        var sorted = aParent.Children.OrderBy(node => node.Name);
        foreach (var (index, child) in sorted.ToArray().Index())
            child.SiblingIndex = index;
    }

    public static void ClearChildren(Node transform) => transform.Clear();

    public static void ClearChildrenExcept(Node transform, params Node[] excepts)
    {
        foreach (var child in transform.Children.Except(excepts).ToArray())
        {
            child.Active = false;
            child.Destroy();
        }
    }

    public static Node? GetRectTransform(Behaviour? component) => component?.Owner;

    /// <summary>
    /// Finds a node by a path such as "Scene/child/grandchild", starting at the first node of that
    /// open scene.
    /// </summary>
    public static Node? FindObjectInSceneByPath(string fullPath)
    {
        if (fullPath.Split('/') is not [var name, .. [_, ..] steps])
            return null;
        var found = Loop
            .Scenes.FirstOrDefault(scene => scene.Name == name)
            ?.Children.FirstOrDefault();
        foreach (var step in steps)
            found = found?.Children.FirstOrDefault(child => child.Name == step);
        return found;
    }

    /// <summary>
    /// Enumerates a node and its descendants breadth first. With onlyActive, the children of
    /// inactive nodes are skipped.
    /// </summary>
    static IEnumerable<Node> BreadthFirst(Node? top, bool onlyActive = false)
    {
        var queue = new Queue<Node>(top == null ? [] : [top]);
        while (queue.TryDequeue(out var node))
        {
            yield return node;
            if (!onlyActive || node.IsActive)
                foreach (var child in node.Children)
                    queue.Enqueue(child);
        }
    }
}
