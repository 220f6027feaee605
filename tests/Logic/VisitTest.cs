/*
 * Prepares a run for tests of visits and checks that a visit can be resumed from its saves.
 * AssertSurvivesKills plays the visit once and collects a JSON snapshot at each save request, then
 * restores player, pools and record from each snapshot and plays again. Player and PoolManager are
 * static state, so a restore must replace both before the visit continues.
 */
namespace Morvellan.Tests;

/// <summary>A run with filled pools, 50 of 100 health, 300 gold and three spells.</summary>
public abstract class VisitTest : RunTest
{
    protected VisitTest() => StartVisitor();

    protected static string Vitals => $"{Player.Health}/{Player.HealthMax}";

    public static void StartVisitor()
    {
        PlayerJourney.StartGame(new() { spells = ["Fireball", "Fireball", "Shield"], relics = [] });
        Player.Instance!.randomGenerator.Reset(1, null);
        Player.SetDifficulty(0, -1);
        PoolManager.ResetPool([], [], false);
        (Player.HealthMax, Player.Health, PlayerJourney.Gold) = (100, 50, 300);
    }

    /// <summary>
    /// Plays a visit, then plays it again from each save that it made, and asserts that all end
    /// with the same belongings.
    /// </summary>
    protected static void AssertSurvivesKills<T>(T record, Func<T, Task> visit)
    {
        List<string> saves = [];
        // The subscription ends with the first play. Otherwise the replays would add to the list
        // while the loop below walks through it, which throws.
        using (
            new SaveRequests(() =>
                saves.Add(
                    MorvellanJson.Write((PlayerJourney.JInstance, PoolManager.Serialize(), record))
                )
            )
        )
            Finish(new(visit(record)));
        string expected = Belongings();

        // Without a save the loop would check nothing and the test would pass.
        Assert.NotEmpty(saves);
        foreach (string save in saves)
        {
            var (player, pools, loaded) = MorvellanJson.Read<(PlayerJourney, PoolData, T)>(save);
            Player.Clear();
            Player.Instance = player;
            PoolManager.Deserialize(pools);
            Finish(new(visit(loaded)));
            Assert.Equal(expected, Belongings());
        }
    }

    /// <summary>
    /// The belongings are compared as JSON text, so the order of spells and relics matters too.
    /// </summary>
    static string Belongings() =>
        MorvellanJson.Write(
            (
                Vitals,
                PlayerJourney.Gold,
                Player.EtherCount,
                Player.Spells,
                Player.Relics,
                Player.Instance!.flags
            )
        );
}
