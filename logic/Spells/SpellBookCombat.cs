namespace MorvellanLogic;

/// The cards and orbs of one fight, as a save holds them.
public sealed class SpellBookCombat
{
    public int sidx = 1;
    public List<(int Idx, SpellCore Core)> spells = [];
    public List<SElement> unused = [];
    public List<SElement> used = [];

    public SpellCore? AddSpell(string name)
    {
        if (!SpellManager.TryGetInfo(name, out _))
            return null;
        var core = new SpellCore(name);
        spells.Add((sidx++, core));
        return core;
    }
}
