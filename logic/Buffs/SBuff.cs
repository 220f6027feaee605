using MorvellanEngine;
using Value = System.Func<MorvellanLogic.SBuff, MorvellanLogic.Character?, int>;

namespace MorvellanLogic;

/// What a kind of buff is and does. Its enhanced form takes from it what it does not give itself.
public sealed record SBuff(EBuff self, bool isDebuff = false)
{
    /// for an enhanced form the kind that it enhances
    public EBuff reference { get; init; }
    public bool showValue { get; init; } = true;

    /// no longer in use
    public bool isDeprecated { get; init; }

    /// below this value the buff goes away
    public int minValue { get; init; } = 1;

    /// the buffs that it deals with
    public EBuff[]? buffs { get; init; }

    /// the numbers of the buff by position and by name
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// how it answers what happens in a fight
    public ActionPassiveUnit<SBuff>? actionUnit { get; init; }

    /// The enhanced form of a catalogue entry. Its kind is the next one.
    public SBuff? plus
    {
        get;
        init =>
            field =
                value == null
                    ? null
                    : value with
                    {
                        self = self + 1,
                        reference = self,
                    };
    }

    /// an enhanced form
    public SBuff()
        : this(EBuff.NONE) { }

    public int Func(int idx, Character? holder) => funcs![idx](this, holder);

    public int Func(string name, Character? holder) => funcDic![name](this, holder);

    /// takes what it lacks from the kind that it enhances
    public SBuff CopyFrom(SBuff info) =>
        this with
        {
            reference = info.self,
            showValue = info.showValue,
            isDeprecated = info.isDeprecated,
            isDebuff = info.isDebuff,
            minValue = info.minValue,
            buffs = buffs ?? info.buffs,
            funcs = funcs ?? info.funcs,
            funcDic = Catalogue.Join(funcDic, info.funcDic),
            actionUnit = actionUnit == null ? info.actionUnit : actionUnit.FillFrom(info.actionUnit),
        };

    /// a number that never changes
    public static Value Is(int value) => (_, _) => value;

    // ---- texts

    /// An enhanced form without a name of its own is called after the kind that it enhances.
    public string GetLocalizedNameTerm() =>
        OwnTerm("Name")
        ?? (BaseTerm("Name") is { } term ? term + "|Common/#Enhanced_Append" : "Common/#NULL");

    public string GetLocalizedDescTerm() => OwnTerm("Desc") ?? BaseTerm("Desc") ?? "Common/#NULL";

    /// the name with the particles that some languages add to it
    public string GetLocalizedULTerm() => OwnTerm("UL") ?? BaseTerm("UL") ?? "#NULL";

    public string GetLocalizedEGTerm() => OwnTerm("EG") ?? BaseTerm("EG") ?? "#NULL";

    public string GetLocalizedName() => Terms.Translate(GetLocalizedNameTerm());

    public string GetLocalizedDesc() => Terms.Translate(GetLocalizedDescTerm());

    public string GetLocalizedUL() => Terms.Translate(GetLocalizedULTerm());

    public string GetLocalizedEG() => Terms.Translate(GetLocalizedEGTerm());

    string? OwnTerm(string part) => Term(self, part);

    string? BaseTerm(string part) => reference == EBuff.NONE ? null : Term(reference, part);

    static string? Term(EBuff buff, string part)
    {
        string term = $"Buff/#Buff_{buff}_{part}";
        return Terms.Has(term) ? term : null;
    }
}
