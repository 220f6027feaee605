namespace MorvellanCore;

/// <summary>Hands pointer events on to whoever asks for them.</summary>
public class PointerEventHandler : Component, IPointerDown, IPointerUp, IPointerClick
{
    public Action<PointerEvent>? onPointerDown,
        onPointerUp,
        onPointerClick;
    public bool interactable = true;

    public void OnPointerDown(PointerEvent touch) => Tell(onPointerDown, touch);

    public void OnPointerUp(PointerEvent touch) => Tell(onPointerUp, touch);

    public void OnPointerClick(PointerEvent touch) => Tell(onPointerClick, touch);

    void Tell(Action<PointerEvent>? callback, PointerEvent touch)
    {
        if (interactable)
            callback?.Invoke(touch);
    }
}
