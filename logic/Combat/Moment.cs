namespace MorvellanLogic;

/// <summary>
/// The keys of timed hooks. A key decides in which <see cref="TimeWindow"/> a hook runs, and lower
/// keys run first. The keys of a turn refer to the turn of the hook's holder.
/// </summary>
public static class Moment
{
    public const float CombatStart = 1.5f;

    /// <summary>The first of three ticks that run before the holder loses its shield.</summary>
    public const float PoisonTick = 3.2f;
    public const float ParasiteTick = 3.21f;
    public const float ToyHammerTick = 3.211f;

    /// <summary>The shield is already lost, and the turn's orbs are not drawn yet.</summary>
    public const float BeforeDraw = 3.4f;

    /// <summary>The turn's orbs have been drawn.</summary>
    public const float TurnStart = 4;

    /// <summary>For hooks whose result the TurnEnd hooks must see.</summary>
    public const float BeforeTurnEnd = 5.8f;

    /// <summary>The player's spells have already cooled.</summary>
    public const float TurnEnd = 6;

    /// <summary>For hooks that must see the result of the TurnEnd hooks.</summary>
    public const float AfterTurnEnd = 6.6f;

    /// <summary>The last key of a turn.</summary>
    public const float TurnOver = 6.9f;

    /// <summary>The first of three keys that run after a fight that the player survived.</summary>
    public const float CombatEnd = 7;
    public const float CombatOver = 7.5f;
    public const float AfterCombatOver = 7.6f;
}
