namespace MorvellanUI;

/// <summary>Explains its object, and whatever lies on it, when it is clicked or held.</summary>
public sealed class ExplainedByTouch : Component, IPointerClick, ILongPress
{
    /// <summary>where the explanation stands, when that is not the object itself</summary>
    public Node? Beside { get; init; }

    public void OnPointerClick(PointerEvent touch) => Explain();

    public void OnLongPress(PointerEvent touch) => Explain();

    void Explain() => TooltipManager.Explain(TooltipManager.GetTooltipInfo(Owner), Beside ?? Owner);
}
