using Value = System.Func<MorvellanLogic.SBuff, int>;

namespace MorvellanLogic;

/// <summary>
/// The catalogue entry of a buff. An enhanced form inherits whatever it does not set itself.
/// </summary>
public sealed record SBuff(EBuff self, bool isDebuff = false)
{
    /// <summary>For an enhanced form, the buff that it enhances; otherwise NONE.</summary>
    public EBuff reference { get; init; }
    public bool showValue { get; init; } = true;

    /// <summary>Whether the buff is left out of <see cref="BuffManager.AllBuffs"/>.</summary>
    public bool isDeprecated { get; init; }

    /// <summary>The buff is removed when its value falls below this.</summary>
    public int minValue { get; init; } = 1;

    /// <summary>
    /// The buffs that the description refers to as B0, B1 and so on. Hooks may read them too.
    /// </summary>
    public EBuff[]? buffs { get; init; }

    /// <summary>
    /// The numbers that hooks and the description share: by index here, by name in funcDic.
    /// </summary>
    public Value[]? funcs { get; init; }
    public Dictionary<string, Value>? funcDic { get; init; }

    /// <summary>The hooks that react to events in a fight.</summary>
    public ActionPassiveUnit<SBuff>? actionUnit { get; init; }

    /// <summary>The holder of the buff, or null for the entry in the catalogue.</summary>
    public Character? owner { get; init; }

    /// <summary>
    /// The owner's points of this buff: -1 if the owner lacks it, 0 if there is no owner.
    /// </summary>
    public int value => owner?.GetBuff(self, -1) ?? 0;

    /// <summary>
    /// The enhanced form of this entry, which gets the next <see cref="EBuff"/> value.
    /// </summary>
    public SBuff? plus
    {
        get;
        init => field = value == null ? null : value with { self = self + 1, reference = self };
    }

    /// <summary>
    /// Creates an enhanced form; assigning it to <see cref="plus"/> sets its kind.
    /// </summary>
    public SBuff()
        : this(EBuff.NONE) { }

    /// <summary>The base kind, which is the same for a buff and its enhanced form.</summary>
    public EBuff basis => reference == EBuff.NONE ? self : reference;

    public int Func(int idx) => funcs![idx](this);

    public int Func(string name) => funcDic![name](this);

    /// <summary>Returns this enhanced form, completed from the entry that it enhances.</summary>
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

    /// <summary>A constant, for funcs and funcDic.</summary>
    public static Value Is(int value) => _ => value;

    /// <summary>The current value (the number on the icon), for funcs and funcDic.</summary>
    public static int Own(SBuff buff) => buff.value;

    /// <summary>Adds points to this buff.</summary>
    public SAction Gain(int points) => SelfBuff(self, points);

    public SAction Lose(int points) => Gain(-points);

    public SAction Set(int points) => SAction.SetBuff(owner, self, points, owner!);

    public SAction Clear() => SAction.ClearBuff(owner, self);

    /// <summary>
    /// Adds points, then runs the action once for every full step. The remainder is kept.
    /// </summary>
    public SAction Every(int step, int points, SAction action) =>
        SAction.SelfBuffAndIterate(owner, self, points, step, action);

    public SAction SelfBuff(EBuff buff, int points) => SAction.SelfBuff(owner, buff, points);

    public SAction SelfShield(int shield, EShieldType type = EShieldType.Plain) =>
        SAction.SelfShield(owner, shield, type);

    /// <summary>Gives the holder shield that counts as coming from a passive spell.</summary>
    public SAction PassiveShield(int shield) => SelfShield(shield, EShieldType.Passive);

    public SAction SelfHeal(int heal) => SAction.SelfHeal(owner, heal);

    /// <summary>Deals damage to the holder that ignores shield.</summary>
    public SAction SelfPierce(int damage) =>
        SAction.Attack(owner, damage, EDamageType.Passive | EDamageType.Pierce, owner!);

    public SAction Give(Character target, EBuff buff, int points) =>
        SAction.Buff(owner, buff, points, target);

    /// <summary>Gives a buff to a random opponent.</summary>
    public SAction GiveOne(EBuff buff, int points) =>
        SAction.OnRandomTarget(owner, target => Give(target, buff, points));

    /// <summary>Attacks a random opponent.</summary>
    public SAction AttackOne(int damage, EDamageType type = EDamageType.Passive) =>
        SAction.OnRandomTarget(owner, target => SAction.Attack(owner, damage, type, target));

    /// <summary>Draws orbs of any colour.</summary>
    public SAction Draw(int count) => SAction.Draw(owner, count, ETimeLimit.NOW, EElement.None);

    /// <summary>Shortens the cooldown of random spells of the player.</summary>
    public SAction CoolAny(int count, int turns) =>
        SAction.Cooling(owner, ESpellSelectType.RANDOM, ESpellSelectFilter.None, turns, count);

    /// <summary>Adds grey orbs to the player's used orbs.</summary>
    public SAction AddGrey(int count) =>
        SAction.ElementAdd(owner, EElement.Grey, count, false, EElementCont.Used);

    /// <summary>
    /// If the holder is the player and has the relic, plays the relic's effect, calls <c>change</c>
    /// and returns true.
    /// </summary>
    public bool OnRelic(string relicId, Action<SRelic>? change = null) =>
        Player.OnCustomRelic(
            relicId,
            (relic, _) => change?.Invoke(relic),
            (_, player) => player == owner,
            showEffect: true
        );

    /// <summary>
    /// An enhanced form without a name of its own uses the base name with a suffix.
    /// </summary>
    public string GetLocalizedNameTerm() =>
        OwnTerm("Name")
        ?? (BaseTerm("Name") is { } term ? term + "|Common/#Enhanced_Append" : "Common/#NULL");

    public string GetLocalizedDescTerm() => OwnTerm("Desc") ?? BaseTerm("Desc") ?? "Common/#NULL";

    /// <summary>
    /// UL and EG are the Korean object and subject particles that follow the name.
    /// </summary>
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
