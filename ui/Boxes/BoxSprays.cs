using static MorvellanUI.EffectSprays;

namespace MorvellanUI;

/// <summary>The particle effects of boxes and their prizes.</summary>
static class BoxSprays
{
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
