namespace MorvellanUI;

/// <summary>One of the seven start spells. A click on its card explains the spell.</summary>
public sealed class StartSpellSlot : Node
{
    readonly SpellTile tile;
    readonly SlotButton changeButton = new(SlotButton.Swap, 72) { At = (30, 28), Active = false };
    readonly Picture padlock = new("Goods/lock")
    {
        At = (24, 24),
        Size = (60, 60),
        Active = false,
    };

    public StartSpellSlot(float scale = .62f)
    {
        tile = new(scale) { Anchor = Vec2.Half, Active = false };
        Size = tile.Size;
        tile.Clicked += () => TooltipManager.Explain(new() { spells = { tile.Id } }, tile);
        changeButton.Clicked += () =>
        {
            onChange?.Invoke();
            tile.Punch((.15f, .15f), .3f, 2);
        };
    }

    /// <summary>Raised by the change button.</summary>
    public event Action? onChange;

    public bool IsFixed
    {
        init => padlock.Active = value;
    }

    protected override Node[] Nodes => [tile, padlock, changeButton];

    /// <summary>An unknown key leaves the slot empty.</summary>
    public void SetSpell(int key)
    {
        tile.Active = SpellManager.TryGetInfo(key, out var spell);
        if (spell != null)
            tile.Id = spell.name;
    }

    public void SetChangeable(bool changeable) => changeButton.Active = changeable;
}
