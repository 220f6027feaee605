namespace MorvellanLogic;

/// <summary>Owns everything that lasts for one fight.</summary>
sealed class FightState
{
    public static FightState Current { get; private set; } = new();

    public Combat? Combat { get; set; }
    public CombatData? Data { get; set; }
    public CharacterPlayer? Player { get; set; }
    public SpellBookCharacter? Book { get; set; }

    /// <summary>How many actions are running inside one another.</summary>
    public int ActionDepth { get; set; }

    /// <summary>Makes another state the current one, and returns the previous one.</summary>
    public static FightState Replace(FightState next)
    {
        var previous = Current;
        Current = next;
        return previous;
    }

    /// <summary>Ends the current fight, finished or not, and starts with empty state.</summary>
    public static void Reset()
    {
        var ended = Replace(new());
        ended.Player?.Leave();
        ended.Book?.ClearSpells();
    }
}
