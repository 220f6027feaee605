using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI.Spells;

/// The player's cards, to look at.
public sealed class PopupInventory : PopupBase
{
    public PopupInventory()
    {
        Spells = new() { popup = this, At = (516, 820), Count = 0 };
        Page = new PopupPage
        {
            Anchor = Vec2.Half,
            Size = (1032, 1640),
            TitleTerm = "PopupSpellList/#UI_SpellList_Title",
            Children = [Spells],
        };
    }

    public PopupSpellList Spells { get; }

    protected override Node Page { get; }
}
