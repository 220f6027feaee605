using Value = System.Func<MorvellanLogic.SBuff, int>;

namespace MorvellanLogic;

/// <summary>
/// What a kind of buff is and does. Its enhanced form takes from it what it does not give itself.
/// </summary>
public sealed record SBuff(EBuff self, bool isDebuff = false)
{
    /// <summary>for an enhanced form the kind that it enhances</summary>
    public EBuff reference { get; init; }
    public bool showValue { get; init; } = true;

    /// <summary>no longer in use</summary>
    public bool isDeprecated { get; init; }

    /// <summary>below this value the buff goes away</summary>
    public int minValue { get; init; } = 1;

    /// <summary>the buffs that it deals with</summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>the numbers of the buff by position and by name</summary>
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// <summary>how it answers what happens in a fight</summary>
    public ActionPassiveUnit<SBuff>? actionUnit { get; init; }

    /// <summary>whom its numbers are for; nobody in the catalogue</summary>
    public Character? owner { get; init; }

    /// <summary>how much of it the owner holds, -1 for nothing</summary>
    public int value => owner?.GetBuff(self, -1) ?? 0;

    /// <summary>The enhanced form of a catalogue entry. Its kind is the next one.</summary>
    public SBuff? plus
    {
        get;
        init => field = value == null ? null : value with { self = self + 1, reference = self };
    }

    /// <summary>an enhanced form</summary>
    public SBuff()
        : this(EBuff.NONE) { }

    /// <summary>the kind, for an enhanced form the one that it enhances</summary>
    public EBuff basis => reference == EBuff.NONE ? self : reference;

    public int Func(int idx) => funcs![idx](this);

    public int Func(string name) => funcDic![name](this);

    /// <summary>takes what it lacks from the kind that it enhances</summary>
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
            actionUnit =
                actionUnit == null ? info.actionUnit : actionUnit.FillFrom(info.actionUnit),
        };

    /// <summary>a number that never changes</summary>
    public static Value Is(int value) => _ => value;

    /// <summary>the number on the icon</summary>
    public static int Own(SBuff buff) => buff.value;

    /// <summary>more of it for the holder</summary>
    public SAction Gain(int points) => SelfBuff(self, points);

    public SAction Lose(int points) => Gain(-points);

    public SAction Set(int points) => SAction.SetBuff(owner, self, points, owner!);

    public SAction Clear() => SAction.ClearBuff(owner, self);

    /// <summary>
    /// Counts points up. The action runs once for every full step, and the rest stays.
    /// </summary>
    public SAction Every(int step, int points, SAction action) =>
        SAction.SelfBuffAndIterate(owner, self, points, step, action);

    public SAction SelfBuff(EBuff buff, int points) => SAction.SelfBuff(owner, buff, points);

    public SAction SelfShield(int shield, EShieldType type = EShieldType.Plain) =>
        SAction.SelfShield(owner, shield, type);

    /// <summary>shield that a purple spell brings</summary>
    public SAction PassiveShield(int shield) => SelfShield(shield, EShieldType.Passive);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(owner, heal);

    /// <summary>costs the holder health, past every shield</summary>
    public SAction SelfPierce(int damage) =>
        SAction.Attack(owner, damage, EDamageType.Passive | EDamageType.Pierce, owner!);

    public SAction Give(Character target, EBuff buff, int points) =>
        SAction.Buff(owner, buff, points, target);

    /// <summary>for an opponent whom chance picks</summary>
    public SAction GiveOne(EBuff buff, int points) =>
        SAction.OnRandomTarget(owner, target => Give(target, buff, points));

    /// <summary>hits an opponent whom chance picks, as purple spells do</summary>
    public SAction AttackOne(int damage, EDamageType type = EDamageType.Passive) =>
        SAction.OnRandomTarget(owner, target => SAction.Attack(owner, damage, type, target));

    /// <summary>draws orbs of any colour</summary>
    public SAction Draw(int count) => SAction.Draw(owner, count, ETimeLimit.NOW, EElement.None);

    /// <summary>cools spells of the player that chance picks</summary>
    public SAction CoolAny(int count, int turns) =>
        SAction.Cooling(owner, ESpellSelectType.RANDOM, ESpellSelectFilter.None, turns, count);

    /// <summary>grey orbs join the player's spent ones</summary>
    public SAction AddGrey(int count) =>
        SAction.ElementAdd(owner, EElement.Grey, count, false, EElementCont.Used);

    /// <summary>
    /// Lets a relic have its say when the holder is the player and has it. Returns whether it did.
    /// </summary>
    public bool OnRelic(string relicId, Action<SRelic>? change = null) =>
        Player.OnCustomRelic(
            relicId,
            (relic, _) => change?.Invoke(relic),
            (_, player) => player == owner,
            showEffect: true
        );

    /// <summary>
    /// An enhanced form without a name of its own is called after the kind that it enhances.
    /// </summary>
    public string GetLocalizedNameTerm() =>
        OwnTerm("Name")
        ?? (BaseTerm("Name") is { } term ? term + "|Common/#Enhanced_Append" : "Common/#NULL");

    public string GetLocalizedDescTerm() => OwnTerm("Desc") ?? BaseTerm("Desc") ?? "Common/#NULL";

    /// <summary>the particles that some languages put behind the name</summary>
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
