namespace MorvellanEngine;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}

/// <summary>
/// Describes a press from start to end, or one turn of the wheel. Positions are in screen units.
/// </summary>
public sealed class PointerEvent(Node? target, Vec2 start)
{
    /// <summary>The topmost touchable node at the start position.</summary>
    public Node? Target { get; } = target;

    public Vec2 Start { get; } = start;
    public Vec2 Position { get; internal set; } = start;

    /// <summary>The movement since the last event.</summary>
    public Vec2 Delta { get; internal set; }

    /// <summary>
    /// The movement since the start or, for a wheel event, the distance to scroll.
    /// </summary>
    public Vec2 Travel => Position - Start;

    /// <summary>
    /// Whether the press ended because a drag took over or its node became inactive.
    /// </summary>
    public bool IsCancelled { get; internal set; }

    internal bool MayClick { get; private set; } = true;

    /// <summary>Prevents the release from counting as a click.</summary>
    public void CancelClick() => MayClick = false;
}

// Nodes and components handle events by implementing these interfaces. An event goes to all
// handlers of the nearest such node, from the hit node upwards, and no further.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent touch);
}

/// <summary>Sent once for every press that began on the node, wherever the press ends.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent touch);
}

/// <summary>
/// Sent when the node is pressed and released without a drag or a long press in between.
/// </summary>
public interface IPointerClick
{
    /// <summary>
    /// Whether the node lights up under the pointer. False for backdrops and disabled controls.
    /// </summary>
    bool InvitesClick => true;

    /// <summary>
    /// False for a node that answers the pointer in its own way, so that only the cursor changes.
    /// </summary>
    bool LightsUp => true;

    /// <summary>
    /// Whether clicks that follow each other quickly may go on here, also from what was there before. This
    /// also holds for the buttons on the node.
    /// </summary>
    bool TakesSeries => false;

    /// <summary>
    /// Whether a click here decides something that has to be seen first, as it pays, leaves or chooses for
    /// good. Clicks that began before the node came, as to hurry the game, then do not go on into it. This
    /// also holds for the buttons on the node.
    /// </summary>
    bool Decides => false;

    /// <summary>
    /// How long the node takes no click after it has appeared. This also holds for the buttons on the
    /// node.
    /// </summary>
    float GuardSeconds => Pointer.GuardSeconds;

    void OnPointerClick(PointerEvent touch);
}

/// <summary>Sent when the node is held for half a second without moving.</summary>
public interface ILongPress
{
    void OnLongPress(PointerEvent touch);
}

public interface IDragHandler
{
    /// <summary>
    /// The distance in units that a pointer pressed on the node must move to start a drag.
    /// </summary>
    float DragThreshold => Gesture.DragThreshold;

    /// <summary>
    /// Whether this handler accepts a drag that starts this way. If not, the next handler up the
    /// tree is asked. Called once per drag.
    /// </summary>
    bool Takes(PointerEvent gesture) => true;

    /// <summary>Called when the pointer is pressed on the node or one of its descendants.</summary>
    void OnTouch(PointerEvent touch) { }

    void OnDragBegin(PointerEvent drag);

    void OnDrag(PointerEvent drag);

    void OnDragEnd(PointerEvent drag);
}

public interface IWheelHandler
{
    /// <summary>
    /// Whether this handler accepts the event. If not, the next handler up the tree is asked.
    /// </summary>
    bool Takes(PointerEvent gesture) => true;

    void OnWheel(PointerEvent wheel);
}
