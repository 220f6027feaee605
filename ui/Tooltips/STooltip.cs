namespace MorvellanUI;

/// <summary>A node or component that adds its own entries to a tooltip.</summary>
public interface IExplained
{
    void Explain(STooltip info);
}

/// <summary>
/// The content of a tooltip: one card per entry, in the order of these properties.
/// </summary>
public sealed class STooltip
{
    /// <summary>Each buff with the value to display.</summary>
    public Dictionary<EBuff, int> buffs { get; init; } = [];

    /// <summary>The owner of each buff; the player if there is no entry.</summary>
    public Dictionary<EBuff, Character?> buffOwners { get; init; } = [];
    public Dictionary<string, (int value, bool isDisabled)> relics { get; init; } = [];
    public List<string> spells { get; init; } = [];
    public List<(EEnemyActionType type, int value, int repeat)> intentions { get; init; } = [];
    public List<(string id, int rank)> runes { get; init; } = [];
    public List<(ESnack type, int grade)> snacks { get; init; } = [];
    public List<string> characterIds { get; init; } = [];
    public List<string> keywords { get; init; } = [];

    /// <summary>The number N in the text of a keyword.</summary>
    public Dictionary<string, int> keywordNumbers { get; init; } = [];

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
            keywordNumbers = new(keywordNumbers),
        };

    /// <summary>
    /// Removes the entries that another tooltip already shows. Runes and snacks match regardless of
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
    /// Adds one intention per flag, or the "unknown" intention if no flag is set.
    /// </summary>
    public void AddIntention(EEnemyActionType types, int value, int repeat)
    {
        if (types == 0)
            intentions.Add((0, 0, 0));
        foreach (var type in Enum.GetValues<EEnemyActionType>())
            if (type != 0 && types.HasFlag(type) && !intentions.Contains((type, value, repeat)))
                intentions.Add((type, value, repeat));
    }

    /// <summary>Adds what a spell gives or mentions, but not the spell itself.</summary>
    public void AddMentionsOf(SpellCore spell)
    {
        AddBuffsOf(spell);
        keywords.AddRange(RuleWords.Of(spell.Info).Except(keywords));
    }

    void AddBuffsOf(SpellCore spell)
    {
        if (spell.Info is { buffs: not null, PassiveBuff: null })
            foreach (var (buff, count) in GivenBy(spell))
                buffs[buff] = Math.Max(count, 1);
        foreach (var buff in spell.Info.ExplainedBuffs)
            buffs.TryAdd(buff, 1);
    }

    static (EBuff, int)[] GivenBy(SpellCore spell)
    {
        using var preview = Player.Preview();
        var cast = new SSpellParams(spell.Info, CharacterPlayer.Instance, spell) { to = [] };
        return [.. spell.Info.actionFunc?.Invoke(cast).GetBuffs(false) ?? []];
    }
}
