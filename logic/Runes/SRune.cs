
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

    /// no rune, but what stands in a place without one
    Etc,
    End,
}

/// What a rune is and does. It has one number for each rank.
public sealed record SRune(ERuneType type, string name, int[] values)
{
    public delegate SAction TimeHook(SRune rune, CharacterPlayer player, int rank);

    /// the buffs that it deals with
    public EBuff[]? buffs { get; init; }

    /// after each spell that the player casts
    public Func<SRune, CharacterPlayer, int, SSpellParams, SAction>? onSpellAction { get; init; }

    /// by the moment of the turn, as with relics and buffs
    public Dictionary<float, TimeHook>? onTimeActions { get; init; }

    public int GetValue(int rank) => values[rank];

    // ---- texts

    public string GetLocalizedNameTerm() => $"Rune/#{name}_Name";

    public string GetLocalizedGroupTerm() => $"Rune/#{name}_Group";

    public string GetLocalizedDescTerm() => $"Rune/#{name}";

    public string GetLocalizedTypeTerm() => $"Rune/#RuneType_{type}";

    public string GetLocalizedRankTerm(int rank) => $"Rune/#RuneRank_{rank}";

    /// what the description asks for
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

    /// Rune_Persist counts in halves: what is left over may add one.
    string Number(int value) =>
        name != "Rune_Persist" ? $"{value}"
        : value % 2 == 0 ? $"{value / 2}"
        : $"{value / 2}~{value / 2 + 1}";
}
