using System.Runtime.CompilerServices;

namespace MorvellanLogic;

/// <summary>
/// One effect of a fight, with the effects that follow from it. It says what should happen and
/// changes nothing itself: ActionManager carries it out, tooltips and intentions only read it. A
/// list in brackets stands for actions one after the other.
/// </summary>
[CollectionBuilder(typeof(SAction), nameof(InOrder))]
public sealed partial record SAction
{
    public enum EType
    {
        None,
        Attack,
        Shield,
        Buff,
        BuffSet,
        Heal,
        HealMax,
        Summon,
        Phase,
        Steal,
        Return,
        Draw,
        AddDrawCapacity,
        Gold,
        ElementAdd,
        ElementDel,
        ElementReinforce,
        ElementDrop,
        SpellNew,
        SpellCooling,
        SpellHeating,
        SpellRevive,
        SpellReinforce,
        SpellDeny,
        SpellAllow,
        SpellDestroy,
        SpellClone,
        SpellUse,
        RelicAddValue,
        Custom,
        Redefine,
        Runaway,
        CreateRandomSnack,
    }

    static readonly SAction none = new(EType.None);

    public SAction(EType type)
    {
        this.type = type;
        effectId = type switch
        {
            EType.Attack => "Attack",
            EType.Shield => "Shield",
            _ => "",
        };
    }

    public EType type { get; init; }

    /// <summary>damage, shield, stacks, orbs, gold: what the kind counts</summary>
    public int value { get; init; }
    public int repeat { get; init; } = 1;

    /// <summary>
    /// small parameters of the kind, in the order in which its builder gives them
    /// </summary>
    public int[] options { get; init; } = [];

    /// <summary>the cards or names of spells that a spell-book kind names</summary>
    public IReadOnlyList<object>? extras { get; init; }
    public Character? from { get; init; }

    /// <summary>the targets; null for kinds that need none</summary>
    public Character[]? to { get; init; }
    public IActionCaster? caster { get; init; }
    public bool randomTarget { get; init; }
    public string effectId { get; init; }
    public Action<SAction>? customAction { get; init; }

    /// <summary>
    /// tested when the runner reaches the action; false skips it and its children
    /// </summary>
    public Predicate<SAction>? condition { get; init; }
    public Func<SAction, SAction>? redefineAction { get; init; }
    public SAction[]? children { get; init; }

    public bool IsNone() => type == EType.None && children == null;

    /// <summary>whether carrying it out would do anything</summary>
    public bool IsValid() =>
        condition?.Invoke(this) != false
        && (type != EType.None || (children != null && Array.Exists(children, a => a.IsValid())));

    public SpellCore? GetSpellCaster() => caster as SpellCore;

    public Relic? GetRelicCaster() => caster as Relic;

    public Buff? GetBuffCaster() => caster as Buff;

    public Character? GetCharCaster() => caster as Character;

    /// <summary>the buffs that the whole tree would give</summary>
    public IEnumerable<(EBuff, int)> GetBuffs(bool checkCondition)
    {
        if (type == EType.Buff)
            yield return ((EBuff)options[0], value);
        foreach (var child in children ?? [])
        foreach (var buff in child.GetBuffs(checkCondition))
            yield return buff;
    }

    /// <summary>
    /// Names the numbers of this action and its children for a text: C0 how often, V0 how much, and
    /// so on from count upwards. Returns the next free number.
    /// </summary>
    public int SetTooltipParameters(IDictionary<string, string> holder, bool forCombat, int count)
    {
        if (type != EType.None)
        {
            var shown = redefineAction is { } redefine ? redefine(this).SetCaster(caster) : this;
            int amount = forCombat ? shown.PreviewAmount() : shown.value;
            string text = amount == shown.value ? $"{amount}" : $"<color=#dd2222>{amount}</color>";
            holder[$"C{count}"] = $"<nobr>{repeat}</nobr>";
            holder[$"V{count}"] = $"<nobr>{text}</nobr>";
            count++;
        }
        foreach (var child in children ?? [])
            count = child.SetTooltipParameters(holder, forCombat, count);
        return count;
    }

    /// <summary>
    /// what the first repeat would come to, on its one target if there is only one
    /// </summary>
    int PreviewAmount()
    {
        if (GetAmounts(false, null) is not [var first, ..])
            return value;
        if (to is [{ IsPresent: true } target])
            foreach (var (character, amount) in first.pValue ?? [])
                if (character == target)
                    return amount;
        return first.value;
    }
}

/// <summary>what one repeat of an action comes to</summary>
public sealed record SActionAmount(int value)
{
    /// <summary>what each target gets; null when the action names no targets</summary>
    public List<(Character, int)>? pValue { get; init; }
    public EDamageType damageType { get; init; }

    /// <summary>what follows from counting it, mostly the loss of buffs that were used up</summary>
    public List<SAction>? chainedActions { get; init; }
}
