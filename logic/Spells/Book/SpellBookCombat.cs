namespace MorvellanLogic;

/// <summary>The cards and orbs of one fight, as a save holds them.</summary>
public sealed class SpellBookCombat
{
    /// <summary>the number that the next card gets; a number is never given again</summary>
    public int sidx = 1;

    /// <summary>the orbs drawn in each turn, with what this fight and this turn add</summary>
    public int energe = 5,
        energeBattle,
        energeDisposable;

    /// <summary>
    /// the drawn orbs that outlast a turn, with what this fight adds for long and for once
    /// </summary>
    public int elementMax = 2,
        elementMaxBattle,
        elementMaxDisposable;

    public List<(int Index, SpellCore Card)> spells = [];

    /// <summary>the numbers of the cards that may not be cast this turn</summary>
    public List<int> denyIdList = [];

    /// <summary>the draw pile, drawn from its front, and the discard pile</summary>
    public List<SElement> unused = [],
        used = [];

    /// <summary>the drawn orbs, each with the colour that it counts as</summary>
    public List<(SElement Orb, EElement Category)> drawed = [];

    /// <summary>a new card; null for a spell that there is not</summary>
    public SpellCore? AddSpell(string name)
    {
        if (!SpellManager.TryGetInfo(name, out _))
            return null;
        var card = new SpellCore(name);
        spells.Add((sidx++, card));
        return card;
    }

    public int GetSIdx(SpellCore? core)
    {
        foreach (var (index, card) in spells)
            if (card == core)
                return index;
        return -1;
    }

    public SpellCore? GetSpell(int sidx) => spells.Find(spell => spell.Index == sidx).Card;
}
