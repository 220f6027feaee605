namespace MorvellanLogic;

/// <summary>
/// The hooks of a catalogue entry; T is SBuff, SRelic or SSpellParams. A hook receives the entry,
/// its holder and the event, and returns the action that should follow without changing anything
/// itself. Timed hooks are indexed by their <see cref="Moment"/>: <c>new() { [TurnStart] = (row,
/// holder) =&gt; ... }</c>.
/// </summary>
public sealed class ActionPassiveUnit<T>
{
    public delegate SAction TimeHook(T row, Character holder);

    public Dictionary<float, TimeHook>? onTimeActions { get; set; }

    public TimeHook this[float moment]
    {
        set => (onTimeActions ??= [])[moment] = value;
    }

    /// <summary>
    /// Runs after each activation of a spell; one cast can activate several times.
    /// </summary>
    public Func<T, Character, SSpellParams, SAction>? onSpellAction { get; set; }

    /// <summary>Runs once for each spell that the player casts.</summary>
    public Func<T, Character, SSpellParams, SAction>? onUseSpellAction { get; set; }

    /// <summary>Runs after a paid cast, with the orbs that were spent.</summary>
    public Func<T, Character, SElement[], SAction>? onUsedAction { get; set; }

    public Func<T, Character, SElement, SAction>? onDrawAction { get; set; }
    public Func<T, Character, ElementsDropped, SAction>? onDropAction { get; set; }
    public Func<T, Character, Attacked, SAction>? onAfterAttackAction { get; set; }
    public Func<T, Character, Healed, SAction>? onAfterHealAction { get; set; }
    public Func<T, Character, Strengthened, SAction>? onAfterHealMaxAction { get; set; }
    public Func<T, Character, Shielded, SAction>? onAfterShieldAction { get; set; }

    /// <summary>Runs after any buff action, including one that lowers the buff.</summary>
    public Func<T, Character, Buffed, SAction>? onAfterBuffAction { get; set; }
    public Func<T, Character, Summoned, SAction>? onAfterSummonAction { get; set; }
    public Func<T, Character, Cooled, SAction>? onAfterCooling { get; set; }
    public Func<T, Character, CardsDestroyed, SAction>? onAfterDestroied { get; set; }

    /// <summary>
    /// Runs when the holder is about to die. Restoring health prevents the death.
    /// </summary>
    public Func<T, Character, AtDeathDoor, SAction>? onDeathDoor { get; set; }

    /// <summary>Runs when any character is killed.</summary>
    public Func<T, Character, Killed, SAction>? onKilled { get; set; }

    /// <summary>Copies from the other unit every hook that this one lacks.</summary>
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
