namespace MorvellanUI;

partial class TooltipManager
{
    readonly FocusOverlay overlay = new();

    /// <summary>
    /// opens what a card's text speaks of in a strip of its own, in place of those of the cards
    /// beside it
    /// </summary>
    public void ShowSubTooltips(TooltipBox box, bool setOverlay)
    {
        foreach (var sibling in box.Parent?.Children.OfType<TooltipBox>().ToArray() ?? [])
            CloseStrip(sibling);
        if (setOverlay)
            overlay.SetUp(box);
        if (AddStrip(GetSubTooltips(box)) is { } strip)
            subStrips[box] = strip;
        Arrange(default);
        isShowingTooltips = true;
    }

    /// <summary>closes the strip that a card has opened, and those opened from there</summary>
    public void CloseStrip(TooltipBox parent)
    {
        if (!subStrips.Remove(parent, out var strip))
            return;
        foreach (var card in strip.Children.OfType<TooltipBox>())
            CloseStrip(card);
        tooltipGroups.RemoveAll(group => group.strip == strip);
        strip.Destroy();
        strip.Detach();
    }

    /// <summary>the buffs and keywords that a card's text speaks of</summary>
    public static STooltip GetSubTooltips(TooltipBox box)
    {
        var info = new STooltip();
        foreach (var buff in box.Buffs)
        {
            info.buffs[buff] = BuffManager.GetInfo(buff).minValue;
            info.buffOwners[buff] = box.Owner;
        }
        if (box.SpeaksOfPiercing)
            info.keywords.Add("관통");
        return info;
    }

    /// <summary>none when everything in it is explained already</summary>
    TooltipStrip? AddStrip(
        STooltip info,
        bool replaceNegativeValue = false,
        bool hideIconValue = false
    )
    {
        info = info.Copy();
        foreach (var (_, shown) in tooltipGroups)
            info.Exclude(shown);
        if (!info.HasContent())
            return null;
        var strip = new TooltipStrip();
        foreach (var card in TooltipBox.For(info, replaceNegativeValue, hideIconValue))
            strip.Add(card);
        tooltipContainer.Add(strip);
        tooltipGroups.Add((strip, info));
        return strip;
    }
}
