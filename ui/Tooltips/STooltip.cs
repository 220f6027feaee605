namespace MorvellanUI;

/// <summary>
/// Something on the screen that a tooltip can explain. It adds what it shows to the tooltip.
/// </summary>
public interface IExplained
{
    void Explain(STooltip info);
}

/// <summary>What a tooltip explains: a card for each entry, in this order.</summary>
public sealed class STooltip
{
    /// <summary>with the value to show</summary>
    public Dictionary<EBuff, int> buffs { get; init; } = [];

    /// <summary>whose buffs they are; those without an entry are the player's</summary>
    public Dictionary<EBuff, Character?> buffOwners { get; init; } = [];
    public Dictionary<string, (int value, bool isDisabled)> relics { get; init; } = [];
    public List<string> spells { get; init; } = [];
    public List<(EEnemyActionType type, int value, int repeat)> intentions { get; init; } = [];
    public List<(string id, int rank)> runes { get; init; } = [];
    public List<(ESnack type, int grade)> snacks { get; init; } = [];
    public List<string> characterIds { get; init; } = [];
    public List<string> keywords { get; init; } = [];

    public bool HasContent() =>
        buffs.Count
            + relics.Count
            + spells.Count
            + intentions.Count
            + runes.Count
            + snacks.Count
            + characterIds.Count
            + keywords.Count
        > 0;

    public STooltip Copy() =>
        new()
        {
            buffs = new(buffs),
            buffOwners = new(buffOwners),
            relics = new(relics),
            spells = [.. spells],
            intentions = [.. intentions],
            runes = [.. runes],
            snacks = [.. snacks],
            characterIds = [.. characterIds],
            keywords = [.. keywords],
        };

    /// <summary>
    /// Leaves out what another tooltip explains already. A rune or a snack counts whatever its
    /// grade.
    /// </summary>
    public void Exclude(STooltip shown)
    {
        foreach (var buff in shown.buffs.Keys)
            buffs.Remove(buff);
        foreach (string relic in shown.relics.Keys)
            relics.Remove(relic);
        spells.RemoveAll(shown.spells.Contains);
        intentions.RemoveAll(shown.intentions.Contains);
        runes.RemoveAll(rune => shown.runes.Exists(other => other.id == rune.id));
        snacks.RemoveAll(snack => shown.snacks.Exists(other => other.type == snack.type));
        characterIds.RemoveAll(shown.characterIds.Contains);
        keywords.RemoveAll(shown.keywords.Contains);
    }

    public void Add(Buff buff)
    {
        buffs[buff.Type] = buff.Value;
        buffOwners[buff.Type] = buff.Owner;
    }

    /// <summary>
    /// What a monster is about to do: one entry for each kind in it, or one for what nobody knows.
    /// </summary>
    public void AddIntention(EEnemyActionType types, int value, int repeat)
    {
        if (types == 0)
            intentions.Add((0, 0, 0));
        foreach (var type in Enum.GetValues<EEnemyActionType>())
            if (type != 0 && types.HasFlag(type) && !intentions.Contains((type, value, repeat)))
                intentions.Add((type, value, repeat));
    }

    /// <summary>the buffs that a spell deals with, not the spell itself</summary>
    public void AddBuffsOf(SpellCore spell)
    {
        if (spell.Info.buffs is not { } listed)
            return;
        if (spell.Info.PassiveBuff is { } passive)
            listed = passive.buffs ?? [];
        else
            foreach (var (buff, count) in GivenBy(spell))
                buffs[buff] = Math.Max(count, 1);
        foreach (var buff in listed)
            buffs.TryAdd(buff, 1);
    }

    static (EBuff, int)[] GivenBy(SpellCore spell)
    {
        using var look = Player.Look();
        var cast = new SSpellParams(spell.Info, CharacterPlayer.Instance, spell) { to = [] };
        return [.. spell.Info.actionFunc?.Invoke(cast).GetBuffs(false) ?? []];
    }
}
