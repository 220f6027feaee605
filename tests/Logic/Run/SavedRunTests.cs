/*
 * Fills a PlayerJourney, sends it through MorvellanJson and compares it with the loaded copy field
 * by field. Reflection finds the fields, so a newly added public one is covered without naming it
 * in the comparison, and the test fails until it gets a value here.
 */
namespace Morvellan.Tests;

public sealed class SavedRunTests
{
    /// <summary>
    /// Compares the objects and not their JSON, which would lack a lost field on both sides.
    /// </summary>
    [Fact]
    public void A_loaded_run_has_every_field_of_the_saved_one()
    {
        // Each value has to differ from that of a new PlayerJourney. One equal to the default
        // would look the same after being lost.
        var run = new PlayerJourney
        {
            health = 62,
            healthMax = 91,
            etherCount = 2,
            spells = [1, 5],
            relics = [(20, 2)],
            runes = [(751, 3)],
            difficulty = new(),
            flags = { ["Visited"] = 1 },
            gameId = 12345,
            seasonId = 4,
            intro = new(),
            score = new(),
            pet = Enum.GetValues<EPet>()[^1],
            gold = 214,
            elapsed = 1500,
            firstEquippedSnacks = [60, 71, 23, -1, -1, -1],
            snacks = [60, 71, 0, -1, -1, -1],
            createdSnacksInGame = [71],
            startSpellList = [3],
            banSpellList = [19],
            banRelicList = [66],
            maxBanSpellSlots = 2,
            maxBanRelicSlots = 3,
        };
        run.randomGenerator.Reset(7, null);

        var loaded = MorvellanJson.Read<PlayerJourney>(MorvellanJson.Write(run));

        // GetFields returns public fields; the static ones are left out because they do not belong
        // to the run.
        foreach (var field in typeof(PlayerJourney).GetFields().Where(field => !field.IsStatic))
        {
            // Compares with a fresh run to enforce that rule, and names the field that needs a
            // value.
            Assert.True(
                MorvellanJson.Write(field.GetValue(run))
                    != MorvellanJson.Write(field.GetValue(new PlayerJourney())),
                $"Give {field.Name} a value in this test, so that its loss would show"
            );
            Assert.Equivalent(field.GetValue(run), field.GetValue(loaded), strict: true);
        }
    }
}
