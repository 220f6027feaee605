using MorvellanEngine;

namespace MorvellanUI;

/// Explains its object, and whatever lies on it, when it is clicked or held.
public sealed class ExplainedByTouch : Component, IPointerClick, ILongPress
{
    public void OnPointerClick(PointerEvent touch) => Explain();

    public void OnLongPress(PointerEvent touch) => Explain();

    void Explain() => TooltipManager.Instance?.ShowTooltipGameObject(Owner);
}
