using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// An element of the scene tree: a rectangle positioned in its parent, with children and
/// components. A screen is a node that declares its content in Nodes.
/// </summary>
public class Node : Behaviour
{
    const int MaxLayoutPasses = 4;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Node[]? drawOrder;
    bool isBuilt,
        hasDrawFailed;

    public Node() => Name = GetType().Name;

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Keeps a failed test from printing the whole scene.</summary>
    public override string ToString() => Name;

    public override Node Owner => this;
    public Node? Parent { get; private set; }

    /// <summary>
    /// The children that a subclass declares. Read once, when the children are first needed.
    /// </summary>
    protected virtual Node[] Nodes => [];

    public IReadOnlyList<Node> Children
    {
        get => BuiltChildren;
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

    /// <summary>
    /// The node's own on/off flag. IsActive also takes its ancestors into account.
    /// </summary>
    public bool Active
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SyncActiveState();
            Parent?.Unsettle();
        }
    } = true;

    public override bool IsActive => Active && Parent is { IsActive: true };

    /// <summary>The offset from the anchor to the pivot.</summary>
    public Vec2 At { get; set; }

    /// <summary>
    /// The node's size or, if AnchorMin and AnchorMax differ, the amount added to the space between
    /// them.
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
    /// The point of this node that is placed at At and about which it rotates and scales, from (0,
    /// 0) to (1, 1).
    /// </summary>
    public Vec2 Pivot { get; set; } = Vec2.Half;

    /// <summary>
    /// The point of the parent that At is relative to, from (0, 0) at the upper left to (1, 1).
    /// </summary>
    public Vec2 Anchor
    {
        get => AnchorMin;
        set => AnchorMin = AnchorMax = value;
    }

    public Vec2 AnchorMin { get; set; }
    public Vec2 AnchorMax { get; set; }
    public Vec2 Scale { get; set; } = Vec2.One;

    /// <summary>The rotation in degrees clockwise.</summary>
    public float Turn { get; set; }

    /// <summary>The opacity, which also applies to the children.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Nodes with a higher order are drawn above their siblings.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Parent?.drawOrder = null;
        }
    }

    /// <summary>Whether children are clipped to this node's bounds.</summary>
    public bool Clips { get; set; }

    public float Width => Extent.X;
    public float Height => Extent.Y;

    /// <summary>The actual size, including any stretch between the anchors.</summary>
    public Vec2 Extent =>
        AnchorMin == AnchorMax || Parent == null
            ? Size
            : (AnchorMax - AnchorMin) * Parent.Extent + Size;

    /// <summary>The node's rectangle in local coordinates, starting at (0, 0).</summary>
    public SKRect Bounds => new(0, 0, Width, Height);

    /// <summary>The transform from local coordinates to the parent's.</summary>
    public SKMatrix ToParent
    {
        get
        {
            var extent = Extent;
            var parentSize = Parent?.Extent ?? Vec2.Zero;
            var pivot = parentSize * (AnchorMin + (AnchorMax - AnchorMin) * Pivot) + At;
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

    /// <summary>The transform from local coordinates to screen coordinates.</summary>
    public SKMatrix ToScreen => Parent == null ? ToParent : Parent.ToScreen.PreConcat(ToParent);

    public Vec2 FromScreen(Vec2 point) =>
        ToScreen.TryInvert(out var inverse) ? inverse.MapPoint(point) : new(float.NaN, float.NaN);

    /// <summary>Converts a point from this node's coordinates to another node's.</summary>
    public Vec2 PointIn(Node other, Vec2 point) => other.FromScreen(ToScreen.MapPoint(point));

    /// <summary>Stretches this node over its parent, leaving these margins.</summary>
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
            parent.OnChildrenChanged();
        }
    }

    /// <summary>
    /// Adds a child. A child of another parent is moved here without being disabled in between.
    /// </summary>
    public T Add<T>(T child, int? index = null)
        where T : Node
    {
        if (child.IsDestroyed)
            throw new InvalidOperationException($"{child.Name} has been destroyed");
        for (Node? above = this; above != null; above = above.Parent)
            if (above == child)
                throw new InvalidOperationException($"{child.Name} cannot be put into itself");
        child.RemoveFromParent();
        var siblings = BuiltChildren;
        siblings.Insert(Math.Clamp(index ?? siblings.Count, 0, siblings.Count), child);
        child.Parent = this;
        OnChildrenChanged();
        child.Resized();
        child.SyncActiveState();
        return child;
    }

    public void Add(Component component)
    {
        components.Add(component);
        component.AttachTo(this);
    }

    /// <summary>Removes this node from its parent without destroying it.</summary>
    public void Detach()
    {
        if (Parent == null)
            return;
        RemoveFromParent();
        SyncActiveState();
    }

    void RemoveFromParent()
    {
        Parent?.children.Remove(this);
        Parent?.OnChildrenChanged();
        Parent = null;
    }

    /// <summary>Detaches all children now and destroys them at the end of the frame.</summary>
    public void Clear()
    {
        foreach (var child in BuiltChildren.ToArray())
        {
            child.Destroy();
            child.Detach();
        }
    }

    /// <summary>Returns this node if it is a T, otherwise its first component that is.</summary>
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

    /// <summary>Returns the first T on this node or its descendants, depth first.</summary>
    public T? Find<T>(bool evenInactive = false)
        where T : class => All<T>(evenInactive).FirstOrDefault();

    /// <summary>Returns every T on this node and its descendants, depth first.</summary>
    public IEnumerable<T> All<T>(bool evenInactive = false)
        where T : class
    {
        if (!Active && !evenInactive)
            yield break;
        if (this is T self)
            yield return self;
        foreach (var component in components.OfType<T>())
            yield return component;
        foreach (var child in BuiltChildren)
        foreach (var found in child.All<T>(evenInactive))
            yield return found;
    }

    /// <summary>Returns the nearest T on this node or its ancestors.</summary>
    public T? FindAbove<T>()
        where T : class
    {
        for (Node? node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    internal bool NeedsLayout { get; private set; } = true;

    /// <summary>
    /// Lays out the descendants and then this node. The loop does this before drawing; call it
    /// directly when a size is needed immediately.
    /// </summary>
    public void Settle()
    {
        for (int pass = 0; NeedsLayout && pass < MaxLayoutPasses; pass++)
        {
            SettleChildren();
            NeedsLayout = false;
            Log.Guard(Arrange);
        }
        if (!NeedsLayout)
            return;
        Log.Warning($"The layout of {this} changes in every pass");
        // A child that still needed layout would not report its next change.
        SettleChildren();
        NeedsLayout = false;
    }

    void SettleChildren()
    {
        foreach (var child in BuiltChildren)
            if (child.Active)
                child.Settle();
    }

    /// <summary>Requests a layout of this node and its ancestors before the next draw.</summary>
    public void Unsettle()
    {
        for (Node? node = this; node is { NeedsLayout: false }; node = node.Parent)
            node.NeedsLayout = true;
    }

    /// <summary>Override to position the children and fit this node's size to them.</summary>
    protected virtual void Arrange() { }

    /// <summary>
    /// Called when the node's size has changed, directly or by stretching with its parent.
    /// </summary>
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
    /// Whether the pointer can hit this node. By default only widgets are touchable.
    /// </summary>
    public bool IsTouchable { get; set; }

    /// <summary>Whether the pointer ignores this node and all its descendants.</summary>
    public bool LetsTouchesThrough { get; set; }

    /// <summary>
    /// Keeps all input from this node and its descendants, which still shield what lies below them.
    /// Setting it cancels a press in progress and takes the keyboard focus away.
    /// </summary>
    public bool IgnoresInput
    {
        get;
        set
        {
            field = value;
            if (!value)
                return;
            Pointer.LetGo(this);
            if (Keys.Focus is Node { TakesInput: false })
                Keys.Focus = null;
        }
    }

    /// <summary>
    /// False if this node or an ancestor ignores input. Check it before polling keys.
    /// </summary>
    public bool TakesInput => !IgnoresInput && Parent is not { TakesInput: false };

    /// <summary>Whether a point in local coordinates hits this node.</summary>
    public virtual bool Covers(Vec2 point) => Bounds.Contains(point);

    /// <summary>Adds the nodes hit at a point in the parent's coordinates, topmost first.</summary>
    internal void CollectHits(Vec2 outside, List<Node> hits)
    {
        if (!Active || LetsTouchesThrough || !ToParent.TryInvert(out var inverse))
            return;
        Vec2 point = inverse.MapPoint(outside);
        if (Clips && !Bounds.Contains(point))
            return;
        var order = ChildrenInDrawOrder;
        for (int i = order.Length - 1; i >= 0; i--)
            order[i].CollectHits(point, hits);
        if (IsTouchable && Covers(point))
            hits.Add(this);
    }

    /// <summary>Draws below the children.</summary>
    protected virtual void Draw(Canvas canvas) { }

    /// <summary>Draws above the children.</summary>
    protected virtual void DrawAbove(Canvas canvas) { }

    private protected virtual void DrawChildren(Canvas canvas)
    {
        foreach (var child in ChildrenInDrawOrder)
            child.Render(canvas);
    }

    internal void Render(Canvas canvas)
    {
        if (!Active || Alpha <= 0)
            return;
        var outside = canvas.Enter(ToParent, Alpha);
        if (Clips)
            canvas.Clip(Bounds);
        bool wasLit = canvas.IsLit;
        canvas.IsLit |= canvas.Hovered == this;
        if (!hasDrawFailed)
            TryDraw(canvas);
        DrawChildren(canvas);
        DrawAbove(canvas);
        canvas.IsLit = wasLit;
        if (Clips)
            canvas.Unclip();
        canvas.Leave(outside);
    }

    /// <summary>Renders an area of this node and its descendants to a new bitmap.</summary>
    public Bitmap Photograph(SKRect area) => Bitmaps.Paint(area, Screen.PixelScale, DrawOffScreen);

    /// <summary>Draws this node and its descendants, with its upper left at (0, 0).</summary>
    public void DrawOffScreen(SKCanvas target)
    {
        var canvas = new Canvas(target, target.TotalMatrix, target.DeviceClipBounds);
        TryDraw(canvas);
        DrawChildren(canvas);
        DrawAbove(canvas);
    }

    /// <summary>If Draw throws, the exception is logged and the node is not drawn again.</summary>
    void TryDraw(Canvas canvas)
    {
        try
        {
            Draw(canvas);
        }
        catch (Exception error)
        {
            hasDrawFailed = true;
            canvas.Blend = SKBlendMode.SrcOver;
            Log.Exception(error);
        }
    }

    /// <summary>The children from bottom to top.</summary>
    internal Node[] ChildrenInDrawOrder =>
        drawOrder ??= [.. BuiltChildren.OrderBy(static child => child.Order)];

    internal void RemoveComponent(Component component) => components.Remove(component);

    internal void SyncActiveState()
    {
        if (IsActive)
        {
            CreateSubtree();
            EnableSubtree();
        }
        else
            DisableSubtree();
    }

    internal override void DestroyNow()
    {
        foreach (var child in children.ToArray())
            child.DestroyNow();
        foreach (var component in components.ToArray())
            component.DestroyNow();
        base.DestroyNow();
        Detach();
    }

    List<Node> BuiltChildren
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

    void CreateSubtree()
    {
        Create();
        foreach (var component in components.ToArray())
            if (component.Enabled)
                component.Create();
        foreach (var child in BuiltChildren.ToArray())
            if (child.IsActive)
                child.CreateSubtree();
    }

    void EnableSubtree()
    {
        SetRunning(IsActive);
        foreach (var component in components.ToArray())
            component.SetRunning(component.IsActive);
        foreach (var child in BuiltChildren.ToArray())
            if (child.IsActive)
                child.EnableSubtree();
    }

    void DisableSubtree()
    {
        SetRunning(false);
        foreach (var component in components.ToArray())
            component.SetRunning(false);
        foreach (var child in children.ToArray())
            child.DisableSubtree();
    }

    void OnChildrenChanged()
    {
        drawOrder = null;
        Unsettle();
    }
}
