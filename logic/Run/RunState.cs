namespace MorvellanLogic;

/// <summary>Owns everything that lasts for one run.</summary>
sealed class RunState
{
    RunState() { }

    public static RunState Current { get; private set; } = new();

    /// <summary>Restarting a fight replaces the player and keeps the rest of the run.</summary>
    public Player? Player { get; set; }

    public OrderedDictionary<int, Relic> LiveRelics { get; } = [];

    /// <summary>A snapshot of <see cref="LiveRelics"/>, or null after they have changed.</summary>
    public Relic[]? HeldRelics { get; set; }

    public PoolManager.State Pools { get; } = new();
    public SpecialEventDataRuntime? Events { get; set; }
    public CampData? Camps { get; set; }
    public MapData? Map { get; set; }
    public EMapEvent MapEvent { get; set; }

    /// <inheritdoc cref="SnackManager.SetMapGameState"/>
    public bool IsWaitingOnMap { get; set; }

    /// <summary>How many <c>Player.Preview</c> scopes are open.</summary>
    public int PreviewDepth { get; set; }

    /// <summary>The copy of the run's generator that the open previews draw from.</summary>
    public RandomGenerator? PreviewGenerator { get; set; }

    /// <summary>
    /// Makes another run, or an empty one, the current one, and returns the previous one.
    /// </summary>
    public static RunState Replace(RunState? next = null)
    {
        var previous = Current;
        Current = next ?? new();
        return previous;
    }

    /// <summary>Drops the current run and its fight.</summary>
    public static void Reset()
    {
        FightState.Reset();
        Current = new();
    }
}
