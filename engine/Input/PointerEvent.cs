namespace MorvellanEngine;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}

/// What a handler is told about a press, from its beginning to its end, or about a turn of the
/// wheel. Places are in units of the screen.
public sealed class PointerEvent(Node? target, Vec2 start)
{
    /// the uppermost touchable node where it began
    public Node? Target { get; } = target;

    public Vec2 Start { get; } = start;
    public Vec2 Position { get; internal set; } = start;

    /// how far it has moved since the last event
    public Vec2 Delta { get; internal set; }

    /// how far it has moved since it began; of a wheel, how far it turns what lies under it
    public Vec2 Travel => Position - Start;

    /// It ended because a drag took over or because its node has gone.
    public bool IsCancelled { get; internal set; }

    internal bool MayClick { get; private set; } = true;

    /// the release will be no click, whatever it hits
    public void CancelClick() => MayClick = false;
}

// A node or a component on it handles what it implements. An event goes to the nearest such node at
// or above the one that was hit, there to every handler, and no further.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent touch);
}

/// Sent once for every press that began on it, wherever it ends.
public interface IPointerUp
{
    void OnPointerUp(PointerEvent touch);
}

/// pressed and released on it, without a drag or a long press between
public interface IPointerClick
{
    void OnPointerClick(PointerEvent touch);
}

/// held for half a second without moving
public interface ILongPress
{
    void OnLongPress(PointerEvent touch);
}

public interface IDragHandler
{
    /// Whether a drag that begins this way is its own. Otherwise the next handler above is asked.
    /// Decided once per drag.
    bool Takes(PointerEvent gesture) => true;

    /// the pointer went down on it or on anything in it
    void OnTouch(PointerEvent touch) { }

    void OnDragBegin(PointerEvent drag);

    void OnDrag(PointerEvent drag);

    void OnDragEnd(PointerEvent drag);
}

public interface IWheelHandler
{
    /// as for drags, decided for every turn
    bool Takes(PointerEvent gesture) => true;

    void OnWheel(PointerEvent wheel);
}
