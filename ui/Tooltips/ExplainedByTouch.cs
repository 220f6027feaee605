namespace MorvellanUI;

/// <summary>
/// Opens the tooltips of its node and the node's descendants on a click or a long press.
/// </summary>
public sealed class ExplainedByTouch : Component, IPointerClick, ILongPress
{
    /// <summary>The node to place the tooltips beside; by default the owner.</summary>
    public Node? Beside { get; init; }

    public void OnPointerClick(PointerEvent touch) => Explain();

    public void OnLongPress(PointerEvent touch) => Explain();

    void Explain() => TooltipManager.Explain(TooltipManager.GetTooltipInfo(Owner), Beside ?? Owner);
}
