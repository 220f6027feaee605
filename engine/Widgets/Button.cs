namespace MorvellanEngine;

public class Button : Widget, IPointerClick
{
    public event Action? Clicked;

    public void OnPointerClick(PointerEvent touch) => Click();

    /// <summary>what a click does; nothing while it is not interactable</summary>
    public virtual void Click()
    {
        if (Interactable)
            Clicked?.Invoke();
    }
}

/// <summary>
/// Lets any touchable node answer when it is held for a while. No click follows then.
/// </summary>
public sealed class LongPress(Action happened) : Component, ILongPress
{
    public void OnLongPress(PointerEvent touch) => happened();
}
