namespace MorvellanEngine;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}

/// <summary>
/// What a handler is told about a press, from its beginning to its end, or about a turn of the
/// wheel. Places are in units of the screen.
/// </summary>
public sealed class PointerEvent(Node? target, Vec2 start)
{
    /// <summary>the uppermost touchable node where it began</summary>
    public Node? Target { get; } = target;

    public Vec2 Start { get; } = start;
    public Vec2 Position { get; internal set; } = start;

    /// <summary>how far it has moved since the last event</summary>
    public Vec2 Delta { get; internal set; }

    /// <summary>
    /// how far it has moved since it began; of a wheel, how far it turns what lies under it
    /// </summary>
    public Vec2 Travel => Position - Start;

    /// <summary>It ended because a drag took over or because its node has gone.</summary>
    public bool IsCancelled { get; internal set; }

    internal bool MayClick { get; private set; } = true;

    /// <summary>the release will be no click, whatever it hits</summary>
    public void CancelClick() => MayClick = false;
}

// A node or a component on it handles what it implements. An event goes to the nearest such node at
// or above the one that was hit, there to every handler, and no further.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent touch);
}

/// <summary>Sent once for every press that began on it, wherever it ends.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent touch);
}

/// <summary>pressed and released on it, without a drag or a long press between</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent touch);
}

/// <summary>held for half a second without moving</summary>
public interface ILongPress
{
    void OnLongPress(PointerEvent touch);
}

public interface IDragHandler
{
    /// <summary>
    /// Whether a drag that begins this way is its own. Otherwise the next handler above is asked.
    /// Decided once per drag.
    /// </summary>
    bool Takes(PointerEvent gesture) => true;

    /// <summary>the pointer went down on it or on anything in it</summary>
    void OnTouch(PointerEvent touch) { }

    void OnDragBegin(PointerEvent drag);

    void OnDrag(PointerEvent drag);

    void OnDragEnd(PointerEvent drag);
}

public interface IWheelHandler
{
    /// <summary>as for drags, decided for every turn</summary>
    bool Takes(PointerEvent gesture) => true;

    void OnWheel(PointerEvent wheel);
}
