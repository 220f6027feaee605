namespace MorvellanEngine;

/// <summary>
/// Tracks the primary button from press to release: which nodes receive events, and whether the
/// press becomes a click, a long press or a drag.
/// </summary>
sealed class Gesture
{
    /// <summary>
    /// The distance in units that a pressed pointer must usually move to start a drag.
    /// </summary>
    public const float DragThreshold = 12;

    const float LongPressSeconds = .5f;

    readonly PointerEvent touch;
    readonly double startTime = Clock.RealNow;
    readonly float threshold;
    Node? pressed,
        clicked,
        dragged;
    bool isOnDisabled,
        hasPassedDragThreshold,
        isLongPress;

    /// <summary>
    /// Begins a press. One that comes too early can only become a drag or a long press.
    /// </summary>
    public Gesture(PointerEvent touch, bool isTooEarly)
    {
        this.touch = touch;
        var draggable = InputHandlers.Nearest<IDragHandler>(touch.Target);
        threshold = draggable?.Get<IDragHandler>()?.DragThreshold ?? DragThreshold;
        for (var node = touch.Target; node != null; node = node.Parent)
            node.Send<IDragHandler>(handler => handler.OnTouch(touch));
        if (isTooEarly)
            return;
        pressed = InputHandlers.Nearest<IPointerUp>(touch.Target);
        clicked = InputHandlers.Nearest<IPointerClick>(touch.Target);
        isOnDisabled = clicked is Widget { Interactable: false };
        InputHandlers
            .Nearest<IPointerDown>(touch.Target)
            .Send<IPointerDown>(handler => handler.OnPointerDown(touch));
    }

    public bool IsDragging => dragged != null;

    public void Move(Vec2 position)
    {
        touch.Delta = position - touch.Position;
        touch.Position = position;
        if (!hasPassedDragThreshold && touch.Travel.Length > threshold)
            BeginDrag();
        else if (touch.Delta != Vec2.Zero)
            dragged.Send<IDragHandler>(handler => handler.OnDrag(touch));
    }

    public void Release(Node? over)
    {
        EndDrag();
        EndPress();
        var target = clicked;
        clicked = null;
        if (
            touch.MayClick
            && target != null
            && InputHandlers.Nearest<IPointerClick>(over) == target
            // A widget that was enabled since then was not meant.
            && !(isOnDisabled && target is Widget { Interactable: true })
        )
            target.Send<IPointerClick>(handler => handler.OnPointerClick(touch));
    }

    /// <summary>
    /// Cancels the press or drag of a node that became inactive, and detects a long press.
    /// </summary>
    public void Update()
    {
        if (dragged is { IsActive: false })
            Cancel(EndDrag);
        if (pressed is { IsActive: false })
            Cancel(EndPress);
        if (isLongPress || hasPassedDragThreshold || Clock.RealNow - startTime < LongPressSeconds)
            return;
        isLongPress = true;
        if (InputHandlers.Nearest<ILongPress>(touch.Target) is not { IsActive: true } holder)
            return;
        touch.CancelClick();
        holder.Send<ILongPress>(handler => handler.OnLongPress(touch));
    }

    public void CancelClick() => touch.CancelClick();

    public void LetGo(Node node)
    {
        if (IsWithin(dragged, node))
            Cancel(EndDrag);
        if (IsWithin(pressed, node))
            Cancel(EndPress);
        if (IsWithin(clicked, node))
            clicked = null;
    }

    /// <summary>Ends the press or drag without a click, whatever it began on.</summary>
    public void Cancel()
    {
        Cancel(EndDrag);
        Cancel(EndPress);
    }

    /// <summary>The first handler that accepts the drag keeps it until the release.</summary>
    void BeginDrag()
    {
        hasPassedDragThreshold = true;
        dragged = InputHandlers.Nearest<IDragHandler>(
            touch.Target,
            handler => handler.Takes(touch)
        );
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

    internal static bool IsWithin(Node? node, Node other)
    {
        for (; node != null; node = node.Parent)
            if (node == other)
                return true;
        return false;
    }
}

/// <summary>Finds and calls the input handlers of nodes.</summary>
static class InputHandlers
{
    /// <summary>
    /// Returns the nearest node, from this one upwards, with a handler that accepts the event.
    /// </summary>
    public static Node? Nearest<T>(Node? node, Func<T, bool>? accepts = null)
        where T : class
    {
        if (node is { TakesInput: false })
            return null;
        for (; node != null; node = node.Parent)
            foreach (var handler in Handlers<T>(node))
                if (accepts == null || accepts(handler))
                    return node;
        return null;
    }

    /// <summary>
    /// Calls all handlers of a node. An exception is logged and does not stop the others.
    /// </summary>
    public static void Send<T>(this Node? node, Action<T> invoke)
        where T : class
    {
        if (node.Exists())
            foreach (var handler in Handlers<T>(node))
                Log.Guard(() => invoke(handler));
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
