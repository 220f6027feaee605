namespace MorvellanLogic;

partial class Player
{
    public static int[] Spells => [.. Instance?.spells ?? []];

    public static int[] ReinforcableSpells =>
        [.. OwnedSpells().Where(spell => CanReinforce(spell.Info)).Select(spell => spell.Key)];

    public static int[] ReinforcedSpells =>
        [.. OwnedSpells().Where(spell => spell.Info.rank > 0).Select(spell => spell.Key)];

    /// <summary>The orbs that the spells bring into a fight, plus the ether.</summary>
    public static SElement[] Elements =>
        [
            .. OwnedSpells().SelectMany(spell => spell.Info.elements ?? []),
            .. Enumerable.Repeat(SElement.Rainbow, EtherCount),
        ];

    public static bool HasSpell(string spellId) => HasSpell(SpellDef.GetKey(spellId));

    public static bool HasSpell(int spellKey) => Instance?.spells.Contains(spellKey) == true;

    public static void AddSpell(string spellId) => AddSpell(SpellDef.GetKey(spellId));

    public static void AddSpell(int spellKey) => Writable?.AddSpell_Internal(spellKey);

    public static bool DelSpell(string spellId) => DelSpell(SpellDef.GetKey(spellId));

    public static bool DelSpell(int spellKey)
    {
        if (Writable?.spells.Remove(spellKey) != true)
            return false;
        RaiseSpellsChanged();
        return true;
    }

    public static void ClearSpells() => Writable?.spells.Clear();

    protected virtual void AddSpell_Internal(int spellKey)
    {
        if (spellKey == SpellDef.KEY_UNKNOWN)
            return;
        spells.Add(spellKey);
        UnlockManager.MeetSpell(SpellDef.GetKey(spellKey));
        RaiseSpellsChanged();
    }

    /// <summary>Replaces the first copy of the spell with its reinforced form.</summary>
    protected virtual bool ReinforceSpell_Internal(int spellKey)
    {
        int place = spells.IndexOf(spellKey);
        if (place < 0 || !SpellManager.TryGetInfo(spellKey, out var info) || !CanReinforce(info))
            return false;
        spells[place] = SpellDef.GetKey(info.reinforcedName);
        RaiseSpellsChanged();
        return true;
    }

    protected static IEnumerable<(int Key, SSpellInfo Info)> OwnedSpells()
    {
        foreach (int key in Instance?.spells ?? [])
            if (SpellManager.TryGetInfo(key, out var info))
                yield return (key, info);
    }

    internal static bool CanReinforce(SSpellInfo spell) => SpellDef.Contains(spell.reinforcedName);

    static void RaiseSpellsChanged()
    {
        OnSpellChanged?.Invoke();
        OnElementChanged?.Invoke();
    }
}
