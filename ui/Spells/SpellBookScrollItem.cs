namespace MorvellanUI;

/// <summary>
/// Sorts what the pointer does to a card: sideways drags are left to the list that it lies in, all
/// others are the card's own.
/// </summary>
public sealed class SpellBookScrollItem : Component, IDragHandler, IPointerClick
{
    public event Action<PointerEvent>? OnBeginDragEvent,
        OnDragEvent,
        OnEndDragEvent,
        OnClickUEvent;

    public bool Takes(PointerEvent gesture) =>
        MathF.Abs(gesture.Travel.X) <= MathF.Abs(gesture.Travel.Y);

    public void OnDragBegin(PointerEvent drag) => OnBeginDragEvent?.Invoke(drag);

    public void OnDrag(PointerEvent drag) => OnDragEvent?.Invoke(drag);

    public void OnDragEnd(PointerEvent drag) => OnEndDragEvent?.Invoke(drag);

    public void OnPointerClick(PointerEvent touch) => OnClickUEvent?.Invoke(touch);
}
