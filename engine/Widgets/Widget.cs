namespace MorvellanEngine;

/// <summary>
/// Something to press. What it looks like is for the class that derives from it or for its
/// children.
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

    /// <summary>held down, with the pointer still on it</summary>
    public virtual bool IsPressed => IsHeld && Covers(FromScreen(Pointer.Position));

    /// <summary>held down, wherever the pointer has moved since</summary>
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
    /// Interactable or the value has changed, or a press has begun or ended: a look answers here.
    /// </summary>
    protected virtual void OnStateChange() { }

    public virtual void OnPointerDown(PointerEvent touch) => IsHeld = Interactable;

    public virtual void OnPointerUp(PointerEvent touch) => IsHeld = false;
}
