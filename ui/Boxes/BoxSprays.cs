using static MorvellanUI.EffectSprays;

namespace MorvellanUI;

/// <summary>The particle effects of boxes and their prizes.</summary>
static class BoxSprays
{
    const int MostPictures = 12;

    static readonly string[] runes =
    [
        "Rune_Attack",
        "Rune_Shield",
        "Rune_Light",
        "Rune_HP",
        "Rune_Draw",
    ];
    static readonly ESnack[] snacks =
    [
        ESnack.HealJelly,
        ESnack.RandomStarCandy,
        ESnack.GoldJelly,
        ESnack.RunawayJelly,
    ];

    /// <summary>Light that is drawn into a closed box.</summary>
    public static readonly Spray Gathering = EffectSprays.Gathering(Lamp, 18) with
    {
        Reach = 400,
        Speed = -420,
        Life = .8f,
        Over = .8f,
        Loops = true,
        Alpha = static t => 3 * t,
    };

    /// <summary>A reward is goods, or any rune or snack of a grade, such as "runeT3".</summary>
    public static string PictureOf(string reward) =>
        reward[..^1] switch
        {
            "runeT" => $"Rune/{runes[reward[^1] - '1']}",
            "snackT" => $"Snack/{snacks[(reward[^1] - '1') % snacks.Length]}",
            _ => $"Goods/{reward}",
        };

    public static Spray Knock(SKColor colour, int strength) =>
        Twinkles(colour, 8 * strength) with
        {
            Size = 70,
            Reach = 190,
            Speed = 160 + 120 * strength,
            Life = .6f,
            Parts = [Ring(colour, 200 + 30 * strength), Rays(colour, 5 * strength)],
        };

    /// <summary>A flash, confetti, and a fountain of the box's contents.</summary>
    public static Spray Pop(SKColor colour, string[] pictures)
    {
        Spray Fountain(Spray spray) =>
            spray with
            {
                Spread = 56,
                Speed = 1350,
                Brake = 0,
                Gravity = (0, 1700),
                Life = 1.5f,
                Variety = .25f,
            };
        var prizes = Enumerable
            .Range(0, pictures.Length > 0 ? MostPictures : 0)
            .Select(i =>
                Fountain(new()) with
                {
                    Material = new(pictures[i % pictures.Length]),
                    Count = 1,
                    Size = 116,
                    Delay = .05f + .05f * i,
                    Spin = 160,
                }
            );
        return Knock(colour, 4) with
        {
            Parts =
            [
                Ring(colour, 340),
                Rays(colour, 20),
                .. ((SKColor[])[colour, Lamp, Cream]).Select(paper =>
                    Fountain(Scraps(paper, 20)) with
                    {
                        Over = .5f,
                        Spread = 80,
                    }
                ),
                .. prizes,
            ],
        };
    }

    /// <summary>Stars around a prize: the higher its grade, the more and the wider.</summary>
    public static Spray OfGrade(int grade, SKColor colour) =>
        Twinkles(colour, 7 * grade) with
        {
            Size = 80,
            Speed = 130 * grade,
            Reach = 70,
            Life = .5f + .15f * grade,
            Parts = [Ring(colour, 60 * grade), Scraps(colour, 12 * (grade - BoxCard.RareGrade))],
        };
}
