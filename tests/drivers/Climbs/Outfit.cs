namespace Morvellan.Drivers;

/// <summary>What an account brings to a run: its level and a page of runes of one rank.</summary>
public sealed record Outfit(int Level = 1, int Runes = 0, int RuneRank = 0)
{
    /// <summary>A page that serves any book, most useful first.</summary>
    static readonly string[] page =
    [
        "Rune_RedPower",
        "Rune_BluePower",
        "Rune_HealByWin",
        "Rune_HP",
        "Rune_Attack",
        "Rune_Shield",
        "Rune_Relic",
        "Rune_Ether",
        "Rune_ArmorEveryCombat",
        "Rune_Enchant",
        "Rune_Regeneration",
        "Rune_Draw",
    ];

    public void Equip()
    {
        int fifths = Level / 5,
            tenths = Level / 10;
        Player.HealthMax += 2 * (Level - 1 - fifths);
        Player.Health = Player.HealthMax;
        Player.AddRelicValue("BasicStatsPower", fifths - tenths);
        Player.AddRelicValue("BasicStatsResist", tenths);
        foreach (string rune in page.Take(Runes))
            Player.AddRune(rune, RuneRank, -1);
    }
}
