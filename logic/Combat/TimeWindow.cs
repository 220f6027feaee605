namespace MorvellanLogic;

/// <summary>
/// The time keys from From up to, but not including, To. Each phase of a fight opens its windows in
/// the order listed here; a window runs the timed hooks whose <see cref="Moment"/> lies in it.
/// </summary>
public readonly record struct TimeWindow(float From, float To)
{
    /// <summary>Follows the monsters' set-up and the difficulty's opening penalties.</summary>
    public static readonly TimeWindow CombatStart = new(0, 3);

    /// <summary>
    /// Opens the turn of either side, while its shields from the last round stand.
    /// </summary>
    public static readonly TimeWindow BeforeShieldLoss = new(3, 3.4f);

    public static readonly TimeWindow BeforeDraw = new(3.4f, 3.5f);
    public static readonly TimeWindow AfterDraw = new(3.5f, 4.01f);

    /// <summary>Follows the refresh of the cards' states; the player moves next.</summary>
    public static readonly TimeWindow BeforeFirstMove = new(4.01f, 5);

    /// <summary>Follows the player's last move and the penalty for orbs left in hand.</summary>
    public static readonly TimeWindow AfterLastMove = new(5, 5.2f);

    public static readonly TimeWindow BeforeCooling = new(5.2f, 5.3f);
    public static readonly TimeWindow AfterCooling = new(5.3f, 7);

    /// <summary>Monsters draw no orbs, so one window spans the rest of the turn's start.</summary>
    public static readonly TimeWindow AfterShieldLoss = new(BeforeDraw.From, BeforeFirstMove.To);

    /// <summary>Monsters cool no spells, so one window spans the whole end of the turn.</summary>
    public static readonly TimeWindow TurnEnd = new(AfterLastMove.From, AfterCooling.To);

    /// <summary>Opens only if the player has survived.</summary>
    public static readonly TimeWindow CombatEnd = new(7, 10);

    public bool Contains(float key) => From <= key && key < To;
}
