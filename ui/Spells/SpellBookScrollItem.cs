namespace MorvellanUI;

/// <summary>
/// Routes pointer input on a card: vertical drags and clicks go to the card, horizontal drags to
/// the enclosing list.
/// </summary>
public sealed class SpellBookScrollItem : Component, IDragHandler, IPointerClick
{
    /// <summary>How far the pointer of a hurried player moves during a click.</summary>
    public const float Slip = 30;

    public event Action<PointerEvent>? OnBeginDragEvent,
        OnDragEvent,
        OnEndDragEvent,
        OnClickUEvent;

    /// <summary>The list opens the card under the pointer instead of lighting it.</summary>
    public bool LightsUp => false;

    public float DragThreshold => Slip;

    public bool Takes(PointerEvent gesture) =>
        MathF.Abs(gesture.Travel.X) <= MathF.Abs(gesture.Travel.Y);

    public void OnDragBegin(PointerEvent drag) => OnBeginDragEvent?.Invoke(drag);

    public void OnDrag(PointerEvent drag) => OnDragEvent?.Invoke(drag);

    public void OnDragEnd(PointerEvent drag) => OnEndDragEvent?.Invoke(drag);

    public void OnPointerClick(PointerEvent touch) => OnClickUEvent?.Invoke(touch);
}
