namespace MorvellanServer;

public sealed record ServerOptions
{
    /// <summary>The database. Without one the server keeps everything in memory.</summary>
    public string? File { get; init; }

    /// <summary>Where the database is copied after it has been opened and checked.</summary>
    public string? Backup { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public Random Random { get; init; } = new();

    /// <summary>Decides in which time zone days and weeks turn.</summary>
    public string Location { get; init; } = "asia-northeast3";

    /// <summary>The region code that this server's players have on the leaderboards.</summary>
    public string Nation { get; init; } = "KR";

    /// <summary>The operator's settings, notices and presents.</summary>
    public string OperatorFile { get; init; } = Tables.PathOf("server/operator");

    /// <summary>
    /// False for a player's own server. It starts with the shipped file if the operator's is damaged.
    /// </summary>
    public bool HasOperator { get; init; } = true;

    /// <summary>
    /// Whether the receipts of simulated purchases, which anybody can make, count.
    /// </summary>
    public bool HonoursSimulatedReceipts { get; init; } = true;

    /// <summary>
    /// How many players may share a network address. What an address can use up grows with it.
    /// </summary>
    public int PlayersPerAddress { get; init; } = 50;

    /// <summary>
    /// Gets unexpected failures, on the server's thread. One that repeats comes ever more rarely.
    /// </summary>
    public Action<Exception> Failed { get; init; } = Console.Error.WriteLine;
}
