namespace MorvellanEngine;

/// <summary>
/// Tracks the primary button from press to release: which nodes receive events, and whether the
/// press becomes a click, a long press or a drag.
/// </summary>
sealed class Gesture
{
    /// <summary>The distance in units that a pressed pointer must move to start a drag.</summary>
    const float Tremble = 12;

    const float LongPress = .5f;

    readonly PointerEvent touch;
    readonly double begin = Clock.RealNow;
    Node? pressed,
        clicked,
        dragged;
    bool isDecided,
        isLong;

    public Gesture(PointerEvent touch)
    {
        this.touch = touch;
        pressed = Handling.Nearest<IPointerUp>(touch.Target);
        clicked = Handling.Nearest<IPointerClick>(touch.Target);
        for (var node = touch.Target; node != null; node = node.Parent)
            node.Send<IDragHandler>(handler => handler.OnTouch(touch));
        Handling
            .Nearest<IPointerDown>(touch.Target)
            .Send<IPointerDown>(handler => handler.OnPointerDown(touch));
    }

    public void Move(Vec2 position)
    {
        touch.Delta = position - touch.Position;
        touch.Position = position;
        if (!isDecided && touch.Travel.Length > Tremble)
            Decide();
        else if (touch.Delta != Vec2.Zero)
            dragged.Send<IDragHandler>(handler => handler.OnDrag(touch));
    }

    public void Release(Node? over)
    {
        EndDrag();
        EndPress();
        var target = clicked;
        clicked = null;
        if (touch.MayClick && target != null && Handling.Nearest<IPointerClick>(over) == target)
            target.Send<IPointerClick>(handler => handler.OnPointerClick(touch));
    }

    /// <summary>
    /// Cancels the press or drag of a node that became inactive, and detects a long press.
    /// </summary>
    public void Watch()
    {
        if (dragged is { IsActive: false })
            Cancel(EndDrag);
        if (pressed is { IsActive: false })
            Cancel(EndPress);
        if (isLong || isDecided || Clock.RealNow - begin < LongPress)
            return;
        isLong = true;
        if (Handling.Nearest<ILongPress>(touch.Target) is not { IsActive: true } holder)
            return;
        touch.CancelClick();
        holder.Send<ILongPress>(handler => handler.OnLongPress(touch));
    }

    public void LetGo(Node node)
    {
        if (IsIn(dragged, node))
            Cancel(EndDrag);
        if (IsIn(pressed, node))
            Cancel(EndPress);
        if (IsIn(clicked, node))
            clicked = null;
    }

    /// <summary>The first handler that accepts the drag keeps it until the release.</summary>
    void Decide()
    {
        isDecided = true;
        dragged = Handling.Nearest<IDragHandler>(touch.Target, handler => handler.Takes(touch));
        if (dragged == null)
            return;
        touch.CancelClick();
        if (pressed != dragged)
            Cancel(EndPress);
        dragged.Send<IDragHandler>(handler => handler.OnDragBegin(touch));
    }

    void Cancel(Action end)
    {
        touch.IsCancelled = true;
        touch.CancelClick();
        end();
        touch.IsCancelled = false;
    }

    void EndDrag()
    {
        var node = dragged;
        dragged = null;
        node.Send<IDragHandler>(handler => handler.OnDragEnd(touch));
    }

    void EndPress()
    {
        var node = pressed;
        pressed = null;
        node.Send<IPointerUp>(handler => handler.OnPointerUp(touch));
    }

    static bool IsIn(Node? node, Node other)
    {
        for (; node != null; node = node.Parent)
            if (node == other)
                return true;
        return false;
    }
}

/// <summary>Finds and calls the input handlers of nodes.</summary>
static class Handling
{
    /// <summary>
    /// Returns the nearest node, from this one upwards, with a handler that accepts the event.
    /// </summary>
    public static Node? Nearest<T>(Node? node, Func<T, bool>? takes = null)
        where T : class
    {
        for (; node != null; node = node.Parent)
            foreach (var handler in Handlers<T>(node))
                if (takes == null || takes(handler))
                    return node;
        return null;
    }

    /// <summary>
    /// Calls all handlers of a node. An exception is logged and does not stop the others.
    /// </summary>
    public static void Send<T>(this Node? node, Action<T> tell)
        where T : class
    {
        if (node.Exists())
            foreach (var handler in Handlers<T>(node))
                Log.Guard(() => tell(handler));
    }

    static List<T> Handlers<T>(Node node)
        where T : class
    {
        var handlers = new List<T>();
        if (node is T self)
            handlers.Add(self);
        foreach (var component in node.Components)
            if (component.Enabled && component is T handler)
                handlers.Add(handler);
        return handlers;
    }
}
