namespace MorvellanUI;

partial class TooltipManager
{
    readonly FocusOverlay overlay = new();

    /// <summary>
    /// Opens a strip for the terms that a card mentions, closing those opened by its siblings.
    /// </summary>
    public void ShowSubTooltips(TooltipBox box, bool setOverlay)
    {
        foreach (var sibling in box.Parent?.Children.OfType<TooltipBox>().ToArray() ?? [])
            CloseStrip(sibling);
        if (setOverlay && !isPointing)
            FocusOn(box.Description);
        if (AddStrip(GetSubTooltips(box)) is { } strip)
            subStrips[box] = strip;
        if (isPointing)
        {
            ShowPassively(box);
            return;
        }
        Arrange(default);
    }

    /// <summary>
    /// Closes the strip that a card opened, and recursively the strips opened from it.
    /// </summary>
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

    /// <summary>The buffs and keywords that a card's description mentions.</summary>
    public static STooltip GetSubTooltips(TooltipBox box) =>
        GetSubTooltips(box.Buffs, box.DescTerm, box.Owner);

    public static STooltip GetSubTooltips(
        IEnumerable<EBuff> buffs,
        string descTerm,
        Character? owner
    )
    {
        var info = new STooltip();
        foreach (var buff in buffs.Union(RuleWords.BuffsIn(descTerm)))
        {
            info.buffs[buff] = BuffManager.GetInfo(buff).minValue;
            info.buffOwners[buff] = owner;
        }
        info.keywords.AddRange(RuleWords.In(descTerm));
        return info;
    }

    /// <summary>
    /// Removes the entries that are already shown from the content, and returns null if none is left.
    /// </summary>
    TooltipStrip? AddStrip(
        STooltip info,
        bool replaceNegativeValue = false,
        bool hideIconValue = false
    )
    {
        ReplacePassive();
        foreach (var (_, shown) in tooltipGroups)
            info.Exclude(shown);
        if (!info.HasContent())
            return null;
        var strip = isPointing ? new TooltipStrip { ColumnHeight = PassiveHeight } : new();
        foreach (var card in TooltipBox.For(info, replaceNegativeValue, hideIconValue))
            strip.Add(card);
        tooltipContainer.Add(strip);
        tooltipGroups.Add((strip, info.Copy()));
        return strip;
    }
}
