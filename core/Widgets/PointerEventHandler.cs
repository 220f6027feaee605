/*
 * Sends all three pointer events through Forward, which drops them while interactable is false or
 * when no callback is set.
 */
namespace MorvellanCore;

/// <summary>Forwards pointer events to callbacks.</summary>
public class PointerEventHandler : Component, IPointerDown, IPointerUp, IPointerClick
{
    public Action<PointerEvent>? onPointerDown,
        onPointerUp,
        onPointerClick;
    public bool interactable = true;

    public void OnPointerDown(PointerEvent touch) => Forward(onPointerDown, touch);

    public void OnPointerUp(PointerEvent touch) => Forward(onPointerUp, touch);

    public void OnPointerClick(PointerEvent touch) => Forward(onPointerClick, touch);

    void Forward(Action<PointerEvent>? callback, PointerEvent touch)
    {
        // Checked per event, so switching interactable off between press and release suppresses
        // the release too.
        if (interactable)
            callback?.Invoke(touch);
    }
}
