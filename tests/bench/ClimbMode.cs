namespace Morvellan.Bench;

/// <summary>A range of percentages.</summary>
readonly record struct Aim(int Least, int Most)
{
    public bool Allows(double percent) => percent >= Least && percent <= Most;

    public override string ToString() =>
        Least == 0 ? $"at most {Most}"
        : Most == 100 ? $"at least {Least}"
        : $"{Least} to {Most}";
}

/// <summary>
/// A kind of player at a difficulty, and what such runs should be like. An attentive player thinks
/// about turns and offers, a plain one thinks less about both, and a sensible one estimates.
/// </summary>
sealed record ClimbMode(string Player, int Difficulty, Outfit Outfit)
{
    /// <summary>What an account has gained on the way to each difficulty.</summary>
    static readonly Outfit[] grown =
    [
        new(),
        new(),
        new(15, 6, 0),
        new(26, 9, 1),
        new(35, 8, 2),
        new(50, 11, 2),
    ];

    public static readonly ClimbMode[] All =
    [
        new("attentive", 0, grown[0]) { Won = new(95, 100) },
        new("attentive", 1, grown[1])
        {
            Won = new(60, 75),
            LostInAct1 = new(1, 5),
            FightDamage = new(7, 14),
            Unhurt = new(0, 35),
            BossDamage = new(20, 35),
        },
        .. Later("attentive"),
        new("plain", 0, grown[0]) { Won = new(95, 100) },
        new("plain", 1, grown[1])
        {
            Won = new(35, 55),
            LostInAct1 = new(0, 10),
            FightDamage = new(0, 18),
        },
        .. Later("plain"),
        .. grown.Select((outfit, difficulty) => new ClimbMode("sensible", difficulty, outfit)),
        new("gateway", 1, new(80, 12, 3)),
        new("gateway", 50, new(101, 12, 4)),
        new("wild", 0, new()),
    ];

    /// <summary>The share of the requested runs that are played.</summary>
    public float Share { get; init; } = 1;

    public Aim? Won { get; init; }
    public Aim? LostInAct1 { get; init; }

    // These hold in every act.
    public Aim? FightDamage { get; init; }
    public Aim? Unhurt { get; init; }
    public Aim? BossDamage { get; init; }

    public string Name => $"{Player}-{Difficulty}";

    /// <summary>The later difficulties only have to get harder, which fewer runs can tell.</summary>
    static IEnumerable<ClimbMode> Later(string player) =>
        from difficulty in Enumerable.Range(2, 4)
        select new ClimbMode(player, difficulty, grown[difficulty]) { Share = 1 / 3f };

    public void Start(int seed)
    {
        switch (Player)
        {
            case "wild":
                ScreenlessRun.StartWild(seed);
                break;
            case "gateway":
                ScreenlessRun.Start(seed, difficulty: 6, gatewayLevel: Difficulty, Outfit);
                break;
            case "sensible":
                ScreenlessRun.Start(seed, Difficulty, outfit: Outfit);
                break;
            default:
                ScreenlessRun.StartThinking(seed, Difficulty, Player == "attentive", Outfit);
                break;
        }
    }
}
