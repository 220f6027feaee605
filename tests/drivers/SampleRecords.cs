/*
 * Builds play records from the game's own tables and writes them as JSON files. Full makes one
 * record with filled lists; StoreHistory takes a new one for each run, varies its fields and
 * passes the text to Store. The files go into a folder named after FirebaseDatabase.userID below
 * UserFolder.Path, so both must be set before anything is stored.
 */
using System.Text;

namespace Morvellan.Drivers;

/// <summary>Finished runs for the history and the record's popup.</summary>
public static class SampleRecords
{
    /// <summary>A won gateway run with something in every list.</summary>
    public static PlayRecord Full()
    {
        // The ranges further down throw unless at least five relics and four spells are found
        // here.
        int[] relics =

            [
                .. Relic
                    .infos.Where(relic => relic.dropType == EDropType.Mid)
                    .Select(relic => RelicDef.GetKey(relic.name)),
            ],
            spells =

            [
                .. SpellManager
                    .infos.Where(spell => spell.dropType is EDropType.Low or EDropType.Top)
                    .Where((_, i) => i % 7 == 0)
                    .Select(spell => SpellDef.GetKey(spell.name)),
            ];
        return new()
        {
            dateTime1 = new(2025, 3, 9, 7, 5, 0, TimeSpan.Zero),
            difficulty = PlayRecord.Gateway,
            gatewayLevel = 12,
            score = 12_340,
            playDurationMinutes = 74,
            relics = string.Concat(relics.Take(14).Select(key => $"/{key}:3")),
            pages = string.Concat(spells.Take(14).Select(key => $"/{key}")),
            runes = string.Concat(
                RuneDef.AllIds.Take(9).Select((id, i) => $"/{RuneDef.GetKey(id)}:{i % 5}")
            ),
            snacks = "/13/24/32/44",
            scoreDetail = ScoreDef
                .ScoreValue.Keys.Take(9)
                .ToDictionary(score => $"{score}", _ => 3),
            startSpellList = spells[..4],
            banSpellList = spells[^3..],
            banRelicList = relics[^5..],
        };
    }

    /// <summary>
    /// Stores runs of every difficulty and ending for the signed-in player, one a day.
    /// </summary>
    public static void StoreHistory(int count)
    {
        for (int i = 0; i < count; i++)
        {
            // The remainder is taken before 300 is added, so scores stay from 300 to 15,299: run 6
            // gets 16,386 % 15,000 + 300 = 1,686.
            var record = Full();
            (record.difficulty, record.gameEndType, record.score) = (
                i % 7,
                i % 3,
                300 + i * 2731 % 15_000
            );
            (record.dateTime1, record.gatewayLevel) = (
                record.dateTime1.AddHours(25 * i),
                i % 7 == PlayRecord.Gateway ? i : -1
            );
            // Dates rise with i while names fall, so the latest run is 1.json and the oldest bears
            // the number count.
            Store($"{count - i}", MorvellanJson.Write(record));
        }
    }

    /// <summary>
    /// Replaces a file of the same name, and writes no byte order mark.
    /// </summary>
    public static void Store(string name, string json)
    {
        string folder = Path.Combine(UserFolder.Path, "PlayRecords", FirebaseDatabase.userID);
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, name + ".json"), json, new UTF8Encoding());
    }
}
