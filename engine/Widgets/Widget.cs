namespace MorvellanEngine;

/// <summary>
/// The base of pressable controls. Subclasses or children provide the appearance.
/// </summary>
public abstract class Widget : Node, IPointerDown, IPointerUp
{
    protected Widget() => IsTouchable = true;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnStateChange();
        }
    } = true;

    /// <summary>Whether the widget is held down with the pointer still over it.</summary>
    public virtual bool IsPressed => IsHeld && Covers(FromScreen(Pointer.Position));

    /// <summary>Whether the widget is held down, wherever the pointer has moved since.</summary>
    protected bool IsHeld
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            OnStateChange();
        }
    }

    /// <summary>
    /// Called when Interactable or the value changes, and when a press starts or ends. Override it
    /// to update the appearance.
    /// </summary>
    protected virtual void OnStateChange() { }

    public virtual void OnPointerDown(PointerEvent touch) => IsHeld = Interactable;

    public virtual void OnPointerUp(PointerEvent touch) => IsHeld = false;
}
