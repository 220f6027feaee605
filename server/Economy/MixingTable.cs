namespace MorvellanServer;

/// <summary>Two snacks of one grade are mixed into one of a random kind.</summary>
/// <param name="GradeUpPercent">The chance that general mixing gives the next grade.</param>
/// <param name="AshesPerPair">The price of reinforced mixing, which always gives it.</param>
public sealed record MixingTable(int GradeUpPercent, int AshesPerPair)
{
    /// <summary>Snacks of this grade stay in it, and reinforced mixing refuses them.</summary>
    public const int MaxGrade = Kinds.Grades - 1;

    public static MixingTable Shipped { get; } = Tables.Load<MixingTable>("economy/mixing");
}
