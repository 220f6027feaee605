using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// a card of the fan
sealed class HandCard : Node
{
    readonly Spell spell = new() { forCombat = true, Anchor = Vec2.Half, IsLit = true };

    public HandCard(SpellCore core)
    {
        Size = spell.Size;
        spell.SetCore(core);
        Add(Item);
    }

    public SpellBookScrollItem Item { get; } = new();

    public Spell Spell => spell;

    public SpellCore Core => spell.GetCore()!;

    /// whether its numbers may have changed
    public bool IsStale { get; set; }

    protected override Node[] Nodes => [spell];

    public void Show(bool isMiddle, int order)
    {
        spell.IsSmall = !isMiddle;
        if (Order != order)
            Order = order;
        if (!IsStale)
            return;
        IsStale = false;
        spell.UpdateTooltip();
    }

    /// It cannot be cast now.
    public void Refuse() => spell.Shake(14, .3f);
}
