namespace MorvellanUI;

/// <summary>
/// One of the seven start spells. A click on its card takes the selected spell if the slot offers
/// to, and otherwise says why not, or explains its own.
/// </summary>
public sealed class StartSpellSlot : Node
{
    readonly SpellTile tile = new() { Anchor = Vec2.Half, Active = false };
    readonly SlotButton changeButton = new(SlotButton.Swap, 72) { At = (30, 28), Active = false };
    readonly Picture padlock = new("Goods/lock")
    {
        At = (24, 24),
        Size = (60, 60),
        Active = false,
    };

    public StartSpellSlot()
    {
        Size = tile.Size;
        tile.Clicked += OnClick;
        tile.Add(new LongPress(Explain));
        changeButton.Clicked += OnClick;
    }

    /// <summary>Raised by a click while the slot is changeable.</summary>
    public event Action? onChange;

    public bool IsFixed
    {
        init => padlock.Active = value;
    }

    /// <summary>Says why the slot does not take the selected spell, if there is one.</summary>
    public string? RefusalTerm { get; set; }

    protected override Node[] Nodes => [tile, padlock, changeButton];

    /// <summary>An unknown key leaves the slot empty.</summary>
    public void SetSpell(int key)
    {
        tile.Active = SpellManager.TryGetInfo(key, out var spell);
        if (spell != null)
            tile.Id = spell.name;
    }

    public void SetChangeable(bool changeable) => changeButton.Active = changeable;

    void OnClick()
    {
        if (changeButton.Active)
        {
            onChange?.Invoke();
            tile.Punch((.15f, .15f), .3f, 2);
        }
        else if (RefusalTerm != null)
        {
            var box = new TooltipBox();
            box.SetTerms("Keyword/SpellSwaps_Title", RefusalTerm);
            TooltipManager.Instance?.ShowCustomTooltip(box, tile);
        }
        else
            Explain();
    }

    void Explain() => TooltipManager.Explain(new() { spells = { tile.Id } }, tile);
}
