namespace MorvellanLogic;

/// How a row of a catalogue answers what happens in a fight. T is the row: SBuff, SRelic or SSpellParams.
/// Every hook gets the row and the character it belongs to first, and returns what should happen; it
/// changes nothing itself.
public sealed class ActionPassiveUnit<T>
{
    public delegate SAction TimeHook(T row, Character holder);

    /// Hooks by the moment of the turn at which they run; 4 is the start and 6 the end of the holder's turn.
    public IReadOnlyDictionary<float, TimeHook>? onTimeActions { get; set; }

    /// after each activation of a cast spell
    public Func<T, Character, SSpellParams, SAction>? onSpellAction { get; set; }

    /// once for each spell that the player cast
    public Func<T, Character, SSpellParams, SAction>? onUseSpellAction { get; set; }

    /// the orbs that a cast has cost
    public Func<T, Character, SElement[], SAction>? onUsedAction { get; set; }

    public Func<T, Character, SElement, SAction>? onDrawAction { get; set; }

    /// the orbs dropped, and whether an enemy caused it
    public Func<T, Character, List<SElement>, bool, SAction>? onDropAction { get; set; }

    /// trigger, target, health lost, shield lost, kind of damage
    public Func<
        T,
        Character,
        SAction,
        Character,
        int,
        int,
        EDamageType,
        SAction
    >? onAfterAttackAction { get; set; }

    /// trigger, target, health gained
    public Func<T, Character, SAction, Character, int, SAction>? onAfterHealAction { get; set; }

    /// trigger, target, maximum health gained
    public Func<T, Character, SAction, Character, int, SAction>? onAfterHealMaxAction { get; set; }

    /// trigger, target, shield given
    public Func<T, Character, SAction, Character, int, SAction>? onAfterShieldAction { get; set; }

    /// trigger, target, kind of the buff, how much it changed
    public Func<
        T,
        Character,
        SAction,
        Character,
        EBuff,
        int,
        SAction
    >? onAfterBuffAction { get; set; }

    /// trigger, key of the summoned monster
    public Func<T, Character, SAction, string, SAction>? onAfterSummonAction { get; set; }

    /// trigger, what each card cooled by
    public Func<
        T,
        Character,
        SAction,
        IReadOnlyDictionary<SpellCore, int>,
        SAction
    >? onAfterCooling { get; set; }

    public Func<
        T,
        Character,
        SAction,
        IReadOnlyList<SpellCore>,
        SAction
    >? onAfterDestroied { get; set; }

    /// a hit would kill the holder
    public Func<T, Character, SAction, SActionAmount, SAction>? onDeathDoor { get; set; }

    /// who was killed, trigger, the deadly amount
    public Func<T, Character, Character, SAction, SActionAmount, SAction>? onKilled { get; set; }

    /// takes over every hook that it lacks itself
    public ActionPassiveUnit<T> FillFrom(ActionPassiveUnit<T>? unit)
    {
        if (unit == null)
            return this;
        onTimeActions ??= unit.onTimeActions;
        onSpellAction ??= unit.onSpellAction;
        onUseSpellAction ??= unit.onUseSpellAction;
        onUsedAction ??= unit.onUsedAction;
        onDrawAction ??= unit.onDrawAction;
        onDropAction ??= unit.onDropAction;
        onAfterAttackAction ??= unit.onAfterAttackAction;
        onAfterHealAction ??= unit.onAfterHealAction;
        onAfterHealMaxAction ??= unit.onAfterHealMaxAction;
        onAfterShieldAction ??= unit.onAfterShieldAction;
        onAfterBuffAction ??= unit.onAfterBuffAction;
        onAfterSummonAction ??= unit.onAfterSummonAction;
        onAfterCooling ??= unit.onAfterCooling;
        onAfterDestroied ??= unit.onAfterDestroied;
        onDeathDoor ??= unit.onDeathDoor;
        onKilled ??= unit.onKilled;
        return this;
    }
}
