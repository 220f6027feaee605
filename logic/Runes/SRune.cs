namespace MorvellanLogic;

public enum ERuneType
{
    Relic,
    Spell,
    Element,
    Health,
    Power,
    Damage,
    Buff,
    Heal,
    Merchant,
    Fog,
    Gold,
    Debuff,

    /// <summary>The placeholders Rune_None and Rune_Unknown.</summary>
    Etc,
    End,
}

/// <summary>The catalogue entry of a rune, with one value per rank.</summary>
public sealed record SRune(ERuneType type, string name, int[] values)
{
    public delegate SAction TimeHook(SRune rune, CharacterPlayer player, int rank);

    /// <summary>
    /// The buffs that the description refers to as B0, B1 and so on. Hooks may read them too.
    /// </summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>Runs after each spell that the player casts.</summary>
    public Func<SRune, CharacterPlayer, int, SSpellParams, SAction>? onSpellAction { get; init; }

    /// <summary>The timed hooks, keyed by <see cref="Moment"/>.</summary>
    public Dictionary<float, TimeHook>? onTimeActions { get; init; }

    public int GetValue(int rank) => values[rank];

    public string GetLocalizedNameTerm() => $"Rune/#{name}_Name";

    public string GetLocalizedGroupTerm() => $"Rune/#{name}_Group";

    public string GetLocalizedDescTerm() => $"Rune/#{name}";

    public string GetLocalizedTypeTerm() => $"Rune/#RuneType_{type}";

    public string GetLocalizedRankTerm(int rank) => $"Rune/#RuneRank_{rank}";

    /// <summary>Returns the values of the description's placeholders.</summary>
    public Dictionary<string, string> GetParameterDic(int rank)
    {
        var parameters = new Dictionary<string, string>
        {
            ["Name"] = $"{{[T:{GetLocalizedNameTerm()}]}}",
            ["N0"] = $"<nobr>{Number(GetValue(rank))}</nobr>",
        };
        for (int i = 0; i < buffs?.Length; i++)
            if (BuffManager.TryGetInfo(buffs[i], out var buff))
                parameters[$"B{i}"] = $"{{[T:{buff.GetLocalizedNameTerm()}]}}";
        return parameters;
    }

    public string GetDescription(int rank)
    {
        string text = Terms.Find(GetLocalizedDescTerm()) ?? "";
        foreach (var (parameter, value) in GetParameterDic(rank))
            text = text.Replace($"{{[{parameter}]}}", value);
        return Terms.Fill(text);
    }

    /// <summary>Rune_Persist counts in halves, so an odd value is shown as a range.</summary>
    string Number(int value) =>
        name != "Rune_Persist" ? $"{value}"
        : value % 2 == 0 ? $"{value / 2}"
        : $"{value / 2}~{value / 2 + 1}";
}
