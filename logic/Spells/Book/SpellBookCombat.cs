namespace MorvellanLogic;

/// <summary>The saved state of one fight's cards and orbs.</summary>
public sealed class SpellBookCombat
{
    /// <summary>The index for the next card. Indexes are never reused.</summary>
    public int sidx = 1;

    /// <summary>
    /// The orbs drawn per turn: the base number, this fight's bonus and a one-time bonus.
    /// </summary>
    public int energe = 5,
        energeBattle,
        energeDisposable;

    /// <summary>
    /// The orbs kept between turns: the base number, this fight's bonus and a one-time bonus.
    /// </summary>
    public int elementMax = 2,
        elementMaxBattle,
        elementMaxDisposable;

    public List<(int Index, SpellCore Card)> spells = [];

    /// <summary>The indexes of the cards that may not be cast this turn.</summary>
    public List<int> denyIdList = [];

    /// <summary>
    /// The draw pile (unused), drawn from the front, and the discard pile (used).
    /// </summary>
    public List<SElement> unused = [],
        used = [];

    /// <summary>The drawn orbs, each with the colour that it counts as.</summary>
    public List<(SElement Orb, EElement Category)> drawed = [];

    /// <summary>Adds a card. Returns null if the spell is unknown.</summary>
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
