namespace MorvellanUI;

/// <summary>Lets its object open a tooltip of its own when it is clicked or held.</summary>
public sealed class TooltipButton : Component, IPointerClick, ILongPress
{
    /// <summary>what the tooltip stands beside and lights; without it the object itself</summary>
    public Node? focus { get; set; }

    /// <summary>makes the tooltip</summary>
    public required Template prefab { get; init; }
    public bool showOverlay { get; set; } = true;
    public bool clickThroughOverlay { get; set; }
    public bool Click { get; set; } = true;
    public bool LongClick { get; set; } = true;

    /// <summary>given the tooltip that has opened</summary>
    public event Action<Node>? OnTooltip;

    public void OnPointerClick(PointerEvent touch)
    {
        if (Click)
            ShowTooltip();
    }

    public void OnLongPress(PointerEvent touch)
    {
        if (LongClick)
            ShowTooltip();
    }

    public void ShowTooltip()
    {
        TooltipManager.ClearTooltips();
        var tooltip = TooltipManager.Instance?.ShowCustomTooltip(
            prefab(),
            focus ?? Owner,
            showOverlay,
            clickThroughOverlay
        );
        if (tooltip != null)
            OnTooltip?.Invoke(tooltip);
    }
}
