namespace MorvellanUI;

/// <summary>The tooltip that tells what a gateway level means for something.</summary>
public static class TooltipUnlockGatewayLevel
{
    /// <summary>
    /// A level below 1 stands for the gateway as such. The kind is "Level" for what a win opens, and
    /// "Item" for what is found there.
    /// </summary>
    public static void Show(int level, Node target, string kind = "Level")
    {
        var box = NoticePage.Box(box =>
            box.SetKeyword(level < 1 ? "GatewayLevel0" : $"Gateway{kind}N")
        );
        TextParameters.On(box).Set("Level", $"{level}");
        TooltipManager.ClearTooltips();
        TooltipManager.Instance?.ShowCustomTooltip(box, target);
    }
}
