namespace MorvellanEngine;

/// Something to press. What it looks like is for the class that derives from it or for its children.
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

    /// held down at this moment
    public bool IsPressed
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

    /// Interactable, IsPressed or the value has changed: a look answers here.
    protected virtual void OnStateChange() { }

    public virtual void OnPointerDown(PointerEvent touch) => IsPressed = Interactable;

    public virtual void OnPointerUp(PointerEvent touch) => IsPressed = false;
}
