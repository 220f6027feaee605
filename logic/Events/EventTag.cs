namespace MorvellanLogic;

/// <summary>The special effects that an authored payment, reward or penalty can name.</summary>
public static class EventTag
{
    /// <summary>In a payment.</summary>
    public const string LoseAllSpells = "LoseAllSpells";

    /// <summary>In a reward: one spell offer for each spell owned before the payment.</summary>
    public const string SpellSelectAmountOfLost = "SpellSelectAmountOfLost";

    /// <summary>
    /// With a penalty: ends a chain once the chance of having come so far is below 10%.
    /// </summary>
    public const string BalancedRepeat = "BalancedRepeat";

    public const int HighestRoll = 6;

    /// <summary>With a penalty: adds a roll from 0 up to that loss.</summary>
    public const string DiceHealthMax = "DiceHealthMax",
        DiceHealth = "DiceHealth",
        DiceGold = "DiceGold";

    /// <summary>The next move may go to any lake.</summary>
    public const string MoveTileToLake = "MoveTileToLake";

    /// <summary>The next move goes to a random elite.</summary>
    public const string MoveTileToElit = "MoveTileToElit";

    /// <summary>Happens on the current tile, after the event.</summary>
    public const string MoveToLake = "MoveToLake",
        MoveToTresure = "MoveToTresure",
        RepeatLastCombat = "RepeatLastCombat";

    /// <summary>The next event tile plays "TollFee".</summary>
    public const string TollFee_Runaway = "TollFee_Runaway";

    internal static readonly string[] All =
    [
        LoseAllSpells,
        SpellSelectAmountOfLost,
        BalancedRepeat,
        DiceHealthMax,
        DiceHealth,
        DiceGold,
        MoveTileToLake,
        MoveTileToElit,
        MoveToLake,
        MoveToTresure,
        RepeatLastCombat,
        TollFee_Runaway,
    ];
}
