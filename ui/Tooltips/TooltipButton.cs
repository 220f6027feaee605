namespace MorvellanUI;

/// <summary>Opens a custom tooltip when its node is clicked or held.</summary>
public sealed class TooltipButton : Component, IPointerClick, ILongPress
{
    /// <summary>The node to highlight and place the tooltip beside; by default the owner.</summary>
    public Node? focus { get; set; }

    public required Template prefab { get; init; }
    public bool showOverlay { get; set; } = true;
    public bool Click { get; set; } = true;
    public bool LongClick { get; set; } = true;

    /// <summary>Raised with the tooltip that has opened.</summary>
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
            showOverlay
        );
        if (tooltip != null)
            OnTooltip?.Invoke(tooltip);
    }
}
