namespace Morvellan.Tests;

/// <summary>Both parts of a save, kept in memory.</summary>
sealed record SavedRun(string Part1, string Part2)
{
    public static SavedRun Take() =>
        new(
            MorvellanJson.Write(JourneyDataPart1.New(true)),
            MorvellanJson.Write(JourneyDataPart2.New(true))
        );

    public void Load()
    {
        Player.Clear();
        MorvellanJson.Read<JourneyDataPart1>(Part1)!.Install();
        MorvellanJson.Read<JourneyDataPart2>(Part2)!.Install();
    }
}
