namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// The nearest node of that name, breadth first. Inactive nodes may be left out with all below
    /// them.
    /// </summary>
    public static Node? FindDeepChild(Node? aParent, string aName, bool exceptDisabled = false) =>
        Descend(aParent, exceptDisabled)
            .FirstOrDefault(node => node.Name == aName && (!exceptDisabled || node.IsActive));

    /// <summary>
    /// Like FindDeepChild, but an inactive node can be found itself, while nothing below it is.
    /// </summary>
    public static Node? FindUnderValid(Node? aParent, string aName) =>
        Descend(aParent, onlyActive: true).FirstOrDefault(node => node.Name == aName);

    public static Node? FindDeepChildByTag(Node aParent, string tag) =>
        Descend(aParent).FirstOrDefault(node => node.Tag == tag);

    public static Node[] FindDeepChildrenByTag(Node aParent, string tag) =>
        [.. Descend(aParent).Where(node => node.Tag == tag)];

    public static bool IsChildOf(Node? transform, Node? parent)
    {
        while (transform != null && transform != parent)
            transform = transform.Parent;
        return transform != null;
    }

    public static int GetActiveChildCount(Node aParent) =>
        aParent.Children.Count(node => node.Active);

    /// <summary>
    /// Shows the first child of that name and hides those before it. Those after it stay as they
    /// are.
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

    /// <summary>"Scene/child/grandchild": a node below the first one of an open scene</summary>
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
    /// a node and all below it, the shallowest first; what lies in inactive ones may be left out
    /// </summary>
    static IEnumerable<Node> Descend(Node? top, bool onlyActive = false)
    {
        var waiting = new Queue<Node>(top == null ? [] : [top]);
        while (waiting.TryDequeue(out var node))
        {
            yield return node;
            if (!onlyActive || node.IsActive)
                foreach (var child in node.Children)
                    waiting.Enqueue(child);
        }
    }
}
