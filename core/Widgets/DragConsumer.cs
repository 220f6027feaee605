namespace MorvellanCore;

/// <summary>
/// Takes the drags that start on its node, so that no scroll area behind it moves.
/// </summary>
public sealed class DragConsumer : Component, IDragHandler
{
    public void OnDragBegin(PointerEvent drag) { }

    public void OnDrag(PointerEvent drag) { }

    public void OnDragEnd(PointerEvent drag) { }
}
