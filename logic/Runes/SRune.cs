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

    /// <summary>no rune, but what stands in a place without one</summary>
    Etc,
    End,
}

/// <summary>What a rune is and does. It has one number for each rank.</summary>
public sealed record SRune(ERuneType type, string name, int[] values)
{
    public delegate SAction TimeHook(SRune rune, CharacterPlayer player, int rank);

    /// <summary>the buffs that it deals with</summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>after each spell that the player casts</summary>
    public Func<SRune, CharacterPlayer, int, SSpellParams, SAction>? onSpellAction { get; init; }

    /// <summary>by the moment of the turn, as with relics and buffs</summary>
    public Dictionary<float, TimeHook>? onTimeActions { get; init; }

    public int GetValue(int rank) => values[rank];

    public string GetLocalizedNameTerm() => $"Rune/#{name}_Name";

    public string GetLocalizedGroupTerm() => $"Rune/#{name}_Group";

    public string GetLocalizedDescTerm() => $"Rune/#{name}";

    public string GetLocalizedTypeTerm() => $"Rune/#RuneType_{type}";

    public string GetLocalizedRankTerm(int rank) => $"Rune/#RuneRank_{rank}";

    /// <summary>what the description asks for</summary>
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

    /// <summary>Rune_Persist counts in halves: what is left over may add one.</summary>
    string Number(int value) =>
        name != "Rune_Persist" ? $"{value}"
        : value % 2 == 0 ? $"{value / 2}"
        : $"{value / 2}~{value / 2 + 1}";
}
