namespace MorvellanServer;

/// <summary>
/// What the server knows of the game's runes or snacks. A test holds the table against the
/// catalogues.
/// </summary>
/// <param name="All">The keys of the unfused runes, or the snack types.</param>
/// <param name="NotPlain">Those that do not exist at the lowest grade.</param>
public sealed record Kinds(int[] All, int[] NotPlain)
{
    public const int Grades = 5;

    static readonly Dictionary<string, Kinds> table = Tables.Load<Dictionary<string, Kinds>>(
        "economy/kinds"
    );

    public static Kinds Runes => table["runes"];
    public static Kinds Snacks => table["snacks"];

    /// <summary>The kinds that exist at a grade, counted from 0.</summary>
    public int[] At(int grade) =>
        grade switch
        {
            0 => [.. All.Except(NotPlain)],
            > 0 and < Grades => All,
            _ => [],
        };
}
