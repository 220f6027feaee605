namespace MorvellanUI;

/// <summary>The page on which the player chooses the spells that a run begins with.</summary>
public sealed partial class LobbyStartSpell : LoadoutPanel
{
    public string CountString => $"{StartSpells.CurrentChangeCount}/{StartSpells.MaxChangeCount}";

    protected override UserPageData Pages => StartSpells.userSpellData;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (slot, key) in fixedSlots.Zip(StartSpells.Fixed))
            slot.SetSpell(key);
        foreach (var (index, slot) in changeableSlots.Index())
            slot.onChange += () => OnSlotChanged(index);
        grid.onSelectionChanged += Reload;
        grid.onFavoriteChanged += SaveToFirestore;
        reset.Clicked += Reset;
    }

    protected override void OnPageSelectionChanged()
    {
        grid.Init(StartSpells.Candidates);
        Reload();
    }

    void Reload()
    {
        foreach (var (index, slot) in changeableSlots.Index())
        {
            slot.SetSpell(StartSpells.Changeable[index]);
            slot.SetChangeable(grid.Selected is { } spell && StartSpells.CanPut(index, spell.key));
            slot.RefusalTerm = RefusalTerm(index);
        }
        countLabel.Text = CountString;
        reset.Interactable = StartSpells.CurrentChangeCount > 0;
        grid.Refresh();
    }

    string? RefusalTerm(int index) =>
        grid.Selected is not { key: var key } || key == StartSpells.Changeable[index] ? null
        : StartSpells.CopiesLeft(key) == 0 ? "Loadout/#StartSlot_NoCopy"
        : "Loadout/#StartSlot_NoSwap";

    void OnSlotChanged(int index)
    {
        if (grid.Selected is not { } spell || !StartSpells.Put(index, spell.key))
            return;
        SaveToFirestore();
        Reload();
    }

    void Reset()
    {
        if (StartSpells.Reset())
            SaveToFirestore();
        Reload();
    }
}

[Popup("StartSpell")]
public sealed class PopupStartSpell() : PopupLoadout("Loadout/#StartSpells")
{
    protected override Node Panel { get; } = new LobbyStartSpell();

    protected override void WriteToRun() => NewRun.TakeSpellPage();
}
