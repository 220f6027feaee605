namespace MorvellanUI;

/// <summary>The tooltip that tells which gateway level unlocks something.</summary>
public static class TooltipUnlockGatewayLevel
{
    /// <summary>A level below 1 stands for the gateway as such.</summary>
    public static void Show(int level, Node target)
    {
        var box = NoticePage.Box(box =>
            box.SetKeyword(level < 1 ? "GatewayLevel0" : "GatewayLevelN")
        );
        TextParameters.On(box).Set("Level", $"{level}");
        TooltipManager.ClearTooltips();
        TooltipManager.Instance?.ShowCustomTooltip(box, target);
    }
}
