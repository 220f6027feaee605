using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// An object of a scene: a rectangle with a place in its parent, children, components and a look. A
/// screen is a node whose Nodes say what stands on it.
/// </summary>
public class Node : Behaviour
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Node[]? drawOrder;
    bool isBuilt,
        isBroken;

    public Node() => Name = GetType().Name;

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    public override Node Owner => this;
    public Node? Parent { get; private set; }

    /// <summary>what a screen's layout puts on it; made when it is first looked at</summary>
    protected virtual Node[] Nodes => [];

    public IReadOnlyList<Node> Children
    {
        get => Built;
        init
        {
            foreach (var child in value)
                Add(child);
        }
    }

    public IReadOnlyList<Component> Components
    {
        get => components;
        init
        {
            foreach (var component in value)
                Add(component);
        }
    }

    /// <summary>its own switch; whether it can be seen also depends on its parents</summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Awaken();
            Parent?.Unsettle();
        }
    } = true;

    public override bool IsActive => Active && Parent is { IsActive: true };

    /// <summary>from the anchor to the pivot</summary>
    public Vec2 At { get; set; }

    /// <summary>
    /// its size, or, where its anchors lie apart, how much it is larger than the space between them
    /// </summary>
    public Vec2 Size
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Resized();
        }
    }

    /// <summary>
    /// the point of this node that lies at At and that it turns and grows about, from (0, 0) to (1,
    /// 1)
    /// </summary>
    public Vec2 Pivot { get; set; } = Vec2.Half;

    /// <summary>
    /// the point of the parent that At counts from, from (0, 0) at its upper left to (1, 1)
    /// </summary>
    public Vec2 Anchor
    {
        get => AnchorMin;
        set => AnchorMin = AnchorMax = value;
    }

    public Vec2 AnchorMin { get; set; }
    public Vec2 AnchorMax { get; set; }
    public Vec2 Scale { get; set; } = Vec2.One;

    /// <summary>degrees clockwise</summary>
    public float Turn { get; set; }

    /// <summary>opacity, for its children too</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>nodes with a higher order lie above their siblings</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Parent?.drawOrder = null;
        }
    }

    /// <summary>whether children are cut off at its edge</summary>
    public bool Clips { get; set; }

    public float Width => Extent.X;
    public float Height => Extent.Y;

    /// <summary>its real size</summary>
    public Vec2 Extent =>
        AnchorMin == AnchorMax || Parent == null
            ? Size
            : (AnchorMax - AnchorMin) * Parent.Extent + Size;

    /// <summary>its own rectangle, which begins at (0, 0)</summary>
    public SKRect Bounds => new(0, 0, Width, Height);

    /// <summary>from its own units to its parent's</summary>
    public SKMatrix ToParent
    {
        get
        {
            var extent = Extent;
            var room = Parent?.Extent ?? Vec2.Zero;
            var pivot = room * (AnchorMin + (AnchorMax - AnchorMin) * Pivot) + At;
            var (left, top) = Pivot * extent;
            if (Turn == 0)
                return new(
                    Scale.X,
                    0,
                    pivot.X - left * Scale.X,
                    0,
                    Scale.Y,
                    pivot.Y - top * Scale.Y,
                    0,
                    0,
                    1
                );
            var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
            float a = cos * Scale.X,
                b = -sin * Scale.Y,
                c = sin * Scale.X,
                d = cos * Scale.Y;
            return new(
                a,
                b,
                pivot.X - a * left - b * top,
                c,
                d,
                pivot.Y - c * left - d * top,
                0,
                0,
                1
            );
        }
    }

    /// <summary>from its own units to those of the screen</summary>
    public SKMatrix ToScreen => Parent == null ? ToParent : Parent.ToScreen.PreConcat(ToParent);

    public Vec2 FromScreen(Vec2 point) =>
        ToScreen.TryInvert(out var inverse) ? inverse.MapPoint(point) : new(float.NaN, float.NaN);

    /// <summary>a point given in this node's units, in those of another</summary>
    public Vec2 PointIn(Node other, Vec2 point) => other.FromScreen(ToScreen.MapPoint(point));

    /// <summary>makes it fill its parent but for these margins</summary>
    public void Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax, Pivot) = (Vec2.Zero, Vec2.One, Vec2.Half);
        At = ((left - right) / 2, (top - bottom) / 2);
        Size = (-left - right, -top - bottom);
    }

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent)
                return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            parent.Regroup();
        }
    }

    /// <summary>What lives elsewhere moves here and lives on.</summary>
    public T Add<T>(T child, int? index = null)
        where T : Node
    {
        if (child.IsDestroyed)
            throw new InvalidOperationException($"{child.Name} has been destroyed");
        for (Node? above = this; above != null; above = above.Parent)
            if (above == child)
                throw new InvalidOperationException($"{child.Name} cannot be put into itself");
        child.Leave();
        var family = Built;
        family.Insert(Math.Clamp(index ?? family.Count, 0, family.Count), child);
        child.Parent = this;
        Regroup();
        child.Resized();
        child.Awaken();
        return child;
    }

    public void Add(Component component)
    {
        components.Add(component);
        component.SitOn(this);
    }

    /// <summary>takes it out of its parent, from where it may move elsewhere</summary>
    public void Detach()
    {
        if (Parent == null)
            return;
        Leave();
        Awaken();
    }

    void Leave()
    {
        Parent?.children.Remove(this);
        Parent?.Regroup();
        Parent = null;
    }

    /// <summary>destroys all children and lets go of them at once</summary>
    public void Clear()
    {
        foreach (var child in Built.ToArray())
        {
            child.Destroy();
            child.Detach();
        }
    }

    /// <summary>this node or a component on it, whichever is a T</summary>
    public T? Get<T>()
        where T : class
    {
        if (this is T self)
            return self;
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    /// <summary>the first T on this node or below it, depth first</summary>
    public T? Find<T>(bool evenInactive = false)
        where T : class => All<T>(evenInactive).FirstOrDefault();

    /// <summary>every T on this node and below it, depth first</summary>
    public IEnumerable<T> All<T>(bool evenInactive = false)
        where T : class
    {
        if (!Active && !evenInactive)
            yield break;
        if (this is T self)
            yield return self;
        foreach (var component in components.OfType<T>())
            yield return component;
        foreach (var child in Built)
        foreach (var found in child.All<T>(evenInactive))
            yield return found;
    }

    /// <summary>the first T on this node or above it</summary>
    public T? FindAbove<T>()
        where T : class
    {
        for (Node? node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    internal bool IsUnsettled { get; private set; } = true;

    /// <summary>
    /// Lays out everything below it and then itself. The loop does it before drawing; call it where
    /// a size is needed at once.
    /// </summary>
    public void Settle()
    {
        for (int pass = 0; IsUnsettled && pass < 4; pass++)
        {
            foreach (var child in Built)
                if (child.Active)
                    child.Settle();
            IsUnsettled = false;
            Log.Guard(Arrange);
        }
        IsUnsettled = false;
    }

    /// <summary>asks for a new layout before the next drawing</summary>
    public void Unsettle()
    {
        for (Node? node = this; node is { IsUnsettled: false }; node = node.Parent)
            node.IsUnsettled = true;
    }

    /// <summary>places the children and fits its own size to them</summary>
    protected virtual void Arrange() { }

    /// <summary>its size, or its parent's, has changed</summary>
    protected virtual void OnResize() { }

    void Resized()
    {
        OnResize();
        Unsettle();
        foreach (var child in children)
            if (child.AnchorMin != child.AnchorMax)
                child.Resized();
    }

    /// <summary>
    /// whether the pointer hits it; widgets are touchable, other nodes only when asked
    /// </summary>
    public bool IsTouchable { get; set; }

    /// <summary>touches go through it and all that stands on it</summary>
    public bool LetsTouchesThrough { get; set; }

    /// <summary>whether a point in its own units hits it</summary>
    public virtual bool Covers(Vec2 point) => Bounds.Contains(point);

    /// <summary>adds what is touched at a point of the parent, from the uppermost down</summary>
    internal void Collect(Vec2 outside, List<Node> hits)
    {
        if (!Active || LetsTouchesThrough || !ToParent.TryInvert(out var inverse))
            return;
        Vec2 point = inverse.MapPoint(outside);
        if (Clips && !Bounds.Contains(point))
            return;
        var order = InOrder;
        for (int i = order.Length - 1; i >= 0; i--)
            order[i].Collect(point, hits);
        if (IsTouchable && Covers(point))
            hits.Add(this);
    }

    /// <summary>what lies under its children</summary>
    protected virtual void Draw(Canvas canvas) { }

    /// <summary>what lies over its children</summary>
    protected virtual void DrawAbove(Canvas canvas) { }

    private protected virtual void DrawChildren(Canvas canvas)
    {
        foreach (var child in InOrder)
            child.Render(canvas);
    }

    internal void Render(Canvas canvas)
    {
        if (!Active || Alpha <= 0)
            return;
        var outside = canvas.Enter(ToParent, Alpha);
        if (Clips)
            canvas.Clip(Bounds);
        if (!isBroken)
            Show(canvas);
        DrawChildren(canvas);
        DrawAbove(canvas);
        if (Clips)
            canvas.Unclip();
        canvas.Leave(outside);
    }

    /// <summary>a part of it as it looks at this moment, with all that stands on it</summary>
    public Bitmap Photograph(SKRect area) =>
        Bitmaps.Paint(
            area,
            Screen.PixelScale,
            target =>
            {
                var canvas = new Canvas(target, target.TotalMatrix, target.DeviceClipBounds);
                Show(canvas);
                DrawChildren(canvas);
                DrawAbove(canvas);
            }
        );

    /// <summary>A look that cannot be drawn is reported once and left out.</summary>
    void Show(Canvas canvas)
    {
        try
        {
            Draw(canvas);
        }
        catch (Exception error)
        {
            isBroken = true;
            Log.Exception(error);
        }
    }

    /// <summary>children from the lowest to the highest</summary>
    internal Node[] InOrder => drawOrder ??= [.. Built.OrderBy(static child => child.Order)];

    internal void Forget(Component component) => components.Remove(component);

    internal void Awaken()
    {
        if (IsActive)
        {
            Bear();
            Raise();
        }
        else
            Rest();
    }

    internal override void Perish()
    {
        foreach (var child in children.ToArray())
            child.Perish();
        foreach (var component in components.ToArray())
            component.Perish();
        base.Perish();
        Detach();
    }

    List<Node> Built
    {
        get
        {
            if (isBuilt)
                return children;
            isBuilt = true;
            foreach (var node in Nodes)
                Add(node);
            return children;
        }
    }

    void Bear()
    {
        Create();
        foreach (var component in components.ToArray())
            if (component.Enabled)
                component.Create();
        foreach (var child in Built.ToArray())
            if (child.IsActive)
                child.Bear();
    }

    void Raise()
    {
        SetLive(IsActive);
        foreach (var component in components.ToArray())
            component.SetLive(component.IsActive);
        foreach (var child in Built.ToArray())
            if (child.IsActive)
                child.Raise();
    }

    void Rest()
    {
        SetLive(false);
        foreach (var component in components.ToArray())
            component.SetLive(false);
        foreach (var child in children.ToArray())
            child.Rest();
    }

    void Regroup()
    {
        drawOrder = null;
        Unsettle();
    }
}
