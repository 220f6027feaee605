namespace MorvellanEngine;

[Flags]
public enum Axes
{
    Horizontal = 1,
    Vertical = 2,
    Both = 3,
}

/// <summary>
/// A viewport onto larger content, scrolled by dragging or the wheel. It accepts gestures along its
/// axis and leaves the others to its ancestors.
/// </summary>
public class ScrollArea : Node, IDragHandler, IWheelHandler
{
    /// <summary>The stiffness of the spring that pulls overscrolled content back.</summary>
    const float SpringStiffness = 16;

    /// <summary>
    /// In units per second: below RestSpeed scrolling stops, and above FlickSpeed a press stops the
    /// scrolling without clicking.
    /// </summary>
    const float RestSpeed = 8,
        FlickSpeed = 150;

    Vec2 offset,
        lastDragOffset;
    Tween? glide;
    Func<Vec2>? goal;

    public ScrollArea() => Clips = IsTouchable = true;

    public event Action? Scrolled;

    /// <summary>Raised when the player begins a drag or turns the wheel.</summary>
    public event Action? ScrolledByHand;

    public Axes Axes { get; init; } = Axes.Vertical;

    /// <summary>
    /// The node that is scrolled. On the axis that does not scroll, it is sized to the viewport.
    /// </summary>
    public Node Content
    {
        get;
        set
        {
            var old = field;
            field = value;
            if (old.Parent != this)
                return;
            old.Destroy();
            old.Detach();
            Add(value);
        }
    } = new() { Name = "Content" };

    protected override Node[] Nodes => [Content];

    /// <summary>Whether dragging and the wheel scroll the content.</summary>
    public bool CanScroll { get; set; } = true;

    /// <summary>Whether the content can be dragged past its ends and springs back.</summary>
    public bool Bounces { get; set; } = true;

    /// <summary>
    /// The fraction of the velocity that is lost per second. At 0, scrolling never slows down.
    /// </summary>
    public float Deceleration { get; set; } = .865f;

    /// <summary>The velocity in units per second towards the end of the content.</summary>
    public Vec2 Velocity { get; set; }

    public bool IsDragged { get; private set; }

    /// <summary>Whether an animated scroll is running.</summary>
    public bool IsGliding => glide is { IsActive: true };

    public Vec2 ViewportSize => Extent;
    public Vec2 ContentSize => Content.Extent * Content.Scale;

    /// <summary>The scroll position in units from the content's upper left.</summary>
    public Vec2 Offset
    {
        get => offset;
        set
        {
            if (offset == value)
                return;
            offset = value;
            Content.At = -value;
            OnScroll();
            Scrolled?.Invoke();
        }
    }

    /// <summary>
    /// The scroll position from (0, 0) at the upper left to (1, 1) at the lower right.
    /// </summary>
    public Vec2 Normalised
    {
        get
        {
            var (min, max) = Limits;
            return (Fraction(offset.X, min.X, max.X), Fraction(offset.Y, min.Y, max.Y));
        }
        set
        {
            Settle();
            Stop();
            var (min, max) = Limits;
            Offset = min + (max - min) * value;
        }
    }

    protected bool IsVertical => Axes.HasFlag(Axes.Vertical);

    /// <summary>The minimum and maximum offset.</summary>
    protected virtual (Vec2 Min, Vec2 Max) Limits
    {
        get
        {
            var room = ContentSize - ViewportSize;
            return (Vec2.Zero, (MathF.Max(0, room.X), MathF.Max(0, room.Y)));
        }
    }

    public void Stop()
    {
        glide?.Kill();
        goal = null;
        Velocity = Vec2.Zero;
    }

    /// <summary>Scrolls to an offset, clamped to the limits, either at once or animated.</summary>
    public void ScrollTo(Vec2 offset, float seconds = 0) => Glide(() => offset, seconds);

    /// <summary>
    /// Scrolls until a point of the node (0 is its start, 1 its end) is at this fraction of the
    /// viewport.
    /// </summary>
    public void ScrollTo(Node node, float viewport = 0, float point = 0, float seconds = 0)
    {
        Vec2 Goal() =>
            node.PointIn(Content, node.Extent * point) * Content.Scale - ViewportSize * viewport;
        Glide(Goal, seconds);
    }

    /// <summary>
    /// Scrolls to a goal that is evaluated again every frame, because sizes may change on the way.
    /// </summary>
    protected void Glide(Func<Vec2> goal, float seconds)
    {
        Settle();
        Stop();
        this.goal = goal;
        if (seconds <= 0)
        {
            JumpTo(goal);
            return;
        }
        var from = offset;
        glide = Tween.Run(seconds, t => Offset = Vec2.Lerp(from, Clamp(goal()), t));
        glide.OwnedBy(this).InRealTime();
    }

    /// <summary>
    /// Decides between nested lists: a gesture across the axis goes to the outer list, and so does
    /// a vertical one when the content is too short to scroll.
    /// </summary>
    public bool Takes(PointerEvent gesture)
    {
        float dx = MathF.Abs(gesture.Travel.X),
            dy = MathF.Abs(gesture.Travel.Y);
        if (Axes == Axes.Both)
            return true;
        if (IsVertical && dx > dy)
            return false;
        return IsVertical && ContentSize.Y >= ViewportSize.Y || dy <= dx;
    }

    /// <summary>A quick click on a row slides a little, and a finger even more.</summary>
    public float DragThreshold => 20;

    public void OnTouch(PointerEvent touch)
    {
        if (!CanScroll)
            return;
        if (IsGliding || Velocity.Length > FlickSpeed)
            touch.CancelClick();
        // The second half of a double click does not hold up what the first one has begun.
        if (!IsGliding || !Pointer.WasTooEarly)
            Stop();
    }

    public void OnDragBegin(PointerEvent drag)
    {
        IsDragged = CanScroll;
        if (IsDragged)
        {
            Stop();
            ScrolledByHand?.Invoke();
        }
        lastDragOffset = offset;
    }

    public void OnDrag(PointerEvent drag)
    {
        if (!IsDragged)
            return;
        var next = offset - Resist(drag.Delta * AxisMask);
        Offset = Bounces ? next : Clamp(next);
    }

    public void OnDragEnd(PointerEvent drag) => IsDragged = false;

    public void OnWheel(PointerEvent wheel)
    {
        if (!CanScroll)
            return;
        var turn = wheel.Travel;
        if (!IsVertical && turn.X == 0)
            turn = (turn.Y, 0);
        var from = IsGliding && goal != null ? Clamp(goal()) : offset;
        ScrollTo(from - turn * AxisMask, .18f);
        ScrolledByHand?.Invoke();
    }

    protected override void OnUpdate()
    {
        float seconds = Clock.RealDelta;
        if (seconds <= 0 || IsGliding)
            return;
        if (IsDragged)
        {
            var speed = (offset - lastDragOffset) / seconds;
            lastDragOffset = offset;
            Velocity = Vec2.Lerp(Velocity, speed, MathF.Min(1, 15 * seconds));
            return;
        }
        var (min, max) = Limits;
        var (x, dx) = Coast(offset.X, Velocity.X, min.X, max.X, seconds);
        var (y, dy) = Coast(offset.Y, Velocity.Y, min.Y, max.Y, seconds);
        Velocity = (dx, dy);
        Offset = (x, y);
    }

    protected override void OnDisable()
    {
        IsDragged = false;
        Velocity = Vec2.Zero;
    }

    protected override void Arrange()
    {
        (Content.Anchor, Content.Pivot, Content.At) = (Vec2.Zero, Vec2.Zero, -offset);
        var size = Content.Size;
        Content.Size = Axes switch
        {
            Axes.Vertical => (Width, size.Y),
            Axes.Horizontal => (size.X, Height),
            _ => size,
        };
    }

    /// <summary>Called when the offset has changed.</summary>
    protected virtual void OnScroll() { }

    protected Vec2 Clamp(Vec2 offset)
    {
        var (min, max) = Limits;
        return (Math.Clamp(offset.X, min.X, max.X), Math.Clamp(offset.Y, min.Y, max.Y));
    }

    Vec2 AxisMask => (Axes.HasFlag(Axes.Horizontal) ? 1 : 0, IsVertical ? 1 : 0);

    void JumpTo(Func<Vec2> goal)
    {
        // Rows that first become visible at the goal may be taller than estimated.
        for (int pass = 0; pass < 3; pass++)
        {
            Offset = Clamp(goal());
            Settle();
        }
    }

    /// <summary>Damps a drag more the further the content is past its ends.</summary>
    Vec2 Resist(Vec2 move)
    {
        var overshoot = offset - Clamp(offset);
        return (Resist(move.X, overshoot.X, Width), Resist(move.Y, overshoot.Y, Height));
    }

    static float Resist(float move, float overshoot, float room) =>
        overshoot * move < 0 ? move * MathF.Max(0, .6f - 1.5f * MathF.Abs(overshoot) / room) : move;

    (float Position, float Speed) Coast(
        float position,
        float speed,
        float min,
        float max,
        float seconds
    )
    {
        float end = Math.Clamp(position, min, max),
            overshoot = position - end;
        if (overshoot == 0 || !Bounces)
        {
            if (MathF.Abs(speed) < RestSpeed)
                return (end, 0);
            float next = position + speed * seconds;
            return (
                Bounces ? next : Math.Clamp(next, min, max),
                speed * MathF.Pow(1 - Deceleration, seconds)
            );
        }
        float push = speed + SpringStiffness * overshoot,
            decay = MathF.Exp(-SpringStiffness * seconds);
        overshoot = (overshoot + push * seconds) * decay;
        speed = (speed - push * SpringStiffness * seconds) * decay;
        return MathF.Abs(overshoot) < .5f && MathF.Abs(speed) < RestSpeed * SpringStiffness
            ? (end, 0)
            : (end + overshoot, speed);
    }

    static float Fraction(float position, float min, float max) =>
        max > min && float.IsFinite(max - min) ? (position - min) / (max - min) : 0;
}
