namespace MorvellanLogic;

/// <summary>
/// An event in a fight. Each event calls its own hook of a unit and returns the hook's action, or
/// null if the unit has no such hook. An event's Trigger is the action that caused it.
/// </summary>
interface ICombatEvent
{
    SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder);
}

public sealed record Attacked(
    SAction Trigger,
    Character Target,
    int LostHealth,
    int LostShield,
    EDamageType Type
) : ICombatEvent
{
    public Character Attacker => Trigger.from!;
    public bool IsDirect => Type.Has(EDamageType.Direct);
    public bool IsByRedSpell => Trigger.GetSpellCaster()?.Info.type == ESpellType.Red;

    /// <summary>Whether another character hit the given one directly.</summary>
    public bool Strikes(Character who) => IsDirect && Target == who && Attacker != who;

    /// <summary>Whether the given character lost health to the attack.</summary>
    public bool Hurts(Character who) => Target == who && LostHealth > 0;

    /// <summary>Whether the given character attacked and took health, possibly its own.</summary>
    public bool IsLandedBy(Character who) => Attacker == who && LostHealth > 0;

    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterAttackAction?.Invoke(row, holder, this);
}

public sealed record Healed(SAction Trigger, Character Target, int Gain) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterHealAction?.Invoke(row, holder, this);
}

public sealed record Strengthened(SAction Trigger, Character Target, int Gain) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterHealMaxAction?.Invoke(row, holder, this);
}

public sealed record Shielded(SAction Trigger, Character Target, int Gain) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterShieldAction?.Invoke(row, holder, this);
}

public sealed record Buffed(SAction Trigger, Character Target, EBuff Kind, int Gain) : ICombatEvent
{
    /// <summary>Whether the given character gained stacks of the buff.</summary>
    public bool Gives(Character who, EBuff kind) => Target == who && Kind == kind && Gain > 0;

    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterBuffAction?.Invoke(row, holder, this);
}

public sealed record Summoned(SAction Trigger, string Monster) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterSummonAction?.Invoke(row, holder, this);
}

public sealed record Cooled(SAction Trigger, IReadOnlyDictionary<SpellCore, int> Cards)
    : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterCooling?.Invoke(row, holder, this);
}

public sealed record CardsDestroyed(SAction Trigger, IReadOnlyList<SpellCore> Cards) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onAfterDestroied?.Invoke(row, holder, this);
}

public sealed record AtDeathDoor(SAction Trigger, SActionAmount Amount) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onDeathDoor?.Invoke(row, holder, this);
}

public sealed record Killed(Character Who, SAction Trigger, SActionAmount Amount) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onKilled?.Invoke(row, holder, this);
}

sealed record SpellActivated(SSpellParams Cast) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onSpellAction?.Invoke(row, holder, Cast);
}

sealed record SpellUsed(SSpellParams Cast) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onUseSpellAction?.Invoke(row, holder, Cast);
}

sealed record ElementsUsed(SElement[] Elements) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onUsedAction?.Invoke(row, holder, Elements);
}

sealed record ElementDrawn(SElement Element) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onDrawAction?.Invoke(row, holder, Element);
}

public sealed record ElementsDropped(List<SElement> Elements, bool ByEnemy) : ICombatEvent
{
    public SAction? CallHook<T>(ActionPassiveUnit<T> unit, T row, Character holder) =>
        unit.onDropAction?.Invoke(row, holder, this);
}
