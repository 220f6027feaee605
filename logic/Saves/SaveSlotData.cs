namespace MorvellanLogic;

/// <summary>How a run is entered.</summary>
public enum EStartType
{
    /// <summary>An account's first run.</summary>
    First,

    /// <summary>Any other new run.</summary>
    Low,
    Mid,
    Load,

    /// <summary>After a revive.</summary>
    CheckPoint,
}

/// <summary>What a slot knows about its run, besides the run's own state.</summary>
public sealed class SaveSlotData
{
    /// <summary>Identifies the run to the server, so that a repeated report counts once.</summary>
    public string saveKey = "";
    public string saveVersion = "";
    public EStartType startType;
    public EStartType clearType = EStartType.Low;

    /// <summary>
    /// Set when the run has ended. While the run is still valid, its report is pending.
    /// </summary>
    public EGameEndType? endType;

    /// <summary>
    /// When the run ended, in milliseconds since 1970. It names the run's record.
    /// </summary>
    public long endTime;

    /// <summary>
    /// How many paid things the run has received. It stands here because a revive or a restart
    /// rolls the run itself back.
    /// </summary>
    public int payments;
}
