namespace MorvellanUI;

/// <summary>A read-only list of all the player's spells in the fight.</summary>
[Popup("InventoryCombat")]
public sealed class PopupInventoryCombat : PopupBase
{
    public PopupInventoryCombat()
    {
        spellListPanel = new()
        {
            popup = this,
            forCombat = true,
            Count = 0,
        };
        Page = spellListPanel.OnPage();
        Page.TitleTerm = "PopupInventory/#UI_Inventory_Title";
    }

    public PopupSpellList spellListPanel { get; }

    protected override PopupPage Page { get; }

    public static void OpenSpellList() =>
        ViewManager
            .Show<PopupInventoryCombat>()
            .spellListPanel.AddSpells(SpellBookCharacter.Instance?.Spells ?? []);
}
