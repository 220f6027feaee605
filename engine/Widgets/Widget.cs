namespace MorvellanEngine;

/// Something to press. What it looks like is for the class that derives from it or for its
/// children.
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

    /// held down, with the pointer still on it
    public virtual bool IsPressed => IsHeld && Covers(FromScreen(Pointer.Position));

    /// held down, wherever the pointer has moved since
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

    /// Interactable or the value has changed, or a press has begun or ended: a look answers here.
    protected virtual void OnStateChange() { }

    public virtual void OnPointerDown(PointerEvent touch) => IsHeld = Interactable;

    public virtual void OnPointerUp(PointerEvent touch) => IsHeld = false;
}
