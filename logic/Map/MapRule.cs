namespace MorvellanLogic;

/// <summary>How much of everything the generator places. Row limits include both ends.</summary>
sealed record MapRule
{
    public static readonly MapRule[] All =
    [
        new()
        {
            Lakes = 1,
            LakeRows = (0, int.MaxValue),
            Battles = 3,
            Forests = 2,
            Camps = 5,
        },
        new()
        {
            Voids = 5,
            VoidsMiddle = true,
            Lakes = 1,
            LakeRows = (2, 4),
            Battles = 5,
            Forests = 3,
            Camps = 7,
        },
        new()
        {
            Voids = 7,
            Lakes = 1,
            LakeRows = (3, 4),
            Elites = 1,
            EliteRows = (4, 6),
            Battles = 7,
            Forests = 5,
            Camps = 9,
        },
        new()
        {
            Voids = 8,
            Bridges = 2,
            BridgeGap = 2,
            Lakes = 2,
            LakeRows = (3, 6),
            Elites = 2,
            EliteRows = (4, 7),
            Battles = 9,
            Forests = 6,
            Camps = 11,
        },
        new()
        {
            IsByGroup = true,
            Voids = 3,
            Bridges = 2,
            BridgeGap = 4,
            Lakes = 3,
            Elites = 2,
            Battles = 2,
            Forests = 8,
            Camps = 16,
        },
    ];

    /// <summary>
    /// Whether the map is filled group by group; voids and battles then count per group.
    /// </summary>
    public bool IsByGroup { get; init; }
    public int Voids { get; init; }

    /// <summary>Whether one more tile is removed from the middle group.</summary>
    public bool VoidsMiddle { get; init; }
    public int Bridges { get; init; } = 1;
    public int BridgeGap { get; init; }
    public int Lakes { get; init; }
    public (int From, int To) LakeRows { get; init; }
    public int Elites { get; init; }
    public (int From, int To) EliteRows { get; init; }
    public int Battles { get; init; }
    public int Forests { get; init; }

    /// <summary>Normal camps, including the spare ones.</summary>
    public int Camps { get; init; }

    /// <summary>The first map has neither canal nor merchant, and one hole on each side.</summary>
    public bool IsSmall => Voids == 0;

    /// <summary>A map without elites has an elite camp as its boss.</summary>
    public bool HasEliteBoss => Elites == 0;
}
