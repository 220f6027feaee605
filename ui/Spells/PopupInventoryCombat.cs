namespace MorvellanUI;

/// <summary>A read-only list of all the player's spells, in the fight or in the run.</summary>
[Popup("InventoryCombat")]
[Popup("Inventory", false)]
public sealed class PopupInventoryCombat : PopupBase
{
    public PopupInventoryCombat(bool forCombat = true)
    {
        spellListPanel = new()
        {
            popup = this,
            forCombat = forCombat,
            Count = 0,
        };
        Page = spellListPanel.OnPage();
        Page.TitleTerm = "PopupInventory/#UI_Inventory_Title";
    }

    public PopupSpellList spellListPanel { get; }

    protected override PopupPage Page { get; }

    public static void OpenRunSpellList() =>
        ViewManager
            .Show<PopupInventoryCombat>("Inventory")
            .spellListPanel.AddSpells(Player.Spells.Select(SpellDef.GetKey));

    public static PopupInventoryCombat OpenSpellList()
    {
        var popup = ViewManager.Show<PopupInventoryCombat>();
        popup.spellListPanel.AddSpells(SpellBookCharacter.Instance?.Spells ?? []);
        return popup;
    }
}
