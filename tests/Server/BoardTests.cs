/*
 * Compares the server's lists of the best hundred with lists worked out independently. The first
 * test lets 140 players act at random, mirrors their results in Entries and regularly sorts these
 * to compare them with the server's rows. The second damages the lists in a closed database file
 * and expects them to be right after it is reopened. Both read the lists through Rows.
 */
using Microsoft.Data.Sqlite;
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>The lists of the best hundred are what a plain sort of all entries gives.</summary>
public sealed class BoardTests : ServerTest
{
    /// <summary>
    /// These are the middle parts of the leaderboard paths that Rows completes.
    /// </summary>
    const string Season = "SEASON/SEASON_2",
        Weekly = "WEEKLY/WEEK_1";

    /// <summary>
    /// Holds what the server should know about a player. The season keeps a best score per
    /// difficulty, the week only a single best result; difficulty -1 means none yet and loses to
    /// any real result.
    /// </summary>
    sealed class Entries
    {
        public readonly Dictionary<int, int> Season = [];
        public (int Difficulty, int Score) Weekly = (-1, 0);
        public string? Country;
    }

    [Fact]
    public async Task Lists_stay_right_as_players_improve_climb_higher_move_and_leave()
    {
        var random = new Random(3);
        Dictionary<RawClient, Entries> players = [];
        // With more than a hundred players a full list has others waiting, who must move up when
        // someone leaves.
        while (players.Count < 140)
            players[await RawClient.LogIn(server)] = new();

        for (int step = 1; step <= 1500; step++)
        {
            var (someone, entries) = players.ElementAt(random.Next(players.Count));
            switch (random.Next(100))
            {
                // A newcomer without results replaces the player who leaves, so the number stays
                // at 140.
                case < 2:
                    Assert.Equal(0, await someone.Call("RemoveUser"));
                    players.Remove(someone);
                    players[await RawClient.LogIn(server)] = new();
                    break;
                // A player who already has a country falls through to the default case and ranks
                // instead.
                case < 5 when entries.Country == null:
                    entries.Country = "jp";
                    await someone.Buy("change_country", """{"country":"jp"}""");
                    break;
                // Integer division turns only the highest draw into 1. Difficulty is thus at least
                // 1 in about one of nine cases, and 2 in one of 600.
                default:
                    // Most stay at the lowest difficulty, so that its list is full.
                    int difficulty = random.Next(10) / 9 + random.Next(60) / 59,
                        score = random.Next(120);
                    await someone.Rank(score, difficulty);
                    // The default of -1 lets a first score of 0 count as a result.
                    entries.Season[difficulty] = Math.Max(
                        score,
                        entries.Season.GetValueOrDefault(difficulty, -1)
                    );
                    // Tuples compare the difficulty first, so (1, 5) beats (0, 119).
                    if (entries.Weekly.CompareTo((difficulty, score)) < 0)
                        entries.Weekly = (difficulty, score);
                    break;
            }
            if (step % 100 != 0)
                continue;
            for (int difficulty = 0; difficulty < 3; difficulty++)
            {
                await Check(Season, difficulty, it => it.Season.GetValueOrDefault(difficulty, -1));
                // In the week a player stands only in the list of the best difficulty reached, so
                // climbing higher must remove the row from the lower list.
                await Check(
                    Weekly,
                    difficulty,
                    it => it.Weekly.Difficulty == difficulty ? it.Weekly.Score : -1
                );
            }
        }

        async Task Check(string board, int difficulty, Func<Entries, int> scoreOf)
        {
            var rows = await Rows(player, board, difficulty);
            int[] sorted =
            [
                .. players.Values.Select(scoreOf).Where(score => score >= 0).OrderDescending(),
            ];
            // IndexOf finds the first equal score, so ties share the better rank and the next rank
            // is skipped: 90, 80, 80, 70 gives 1, 2, 2, 4.
            Assert.Equal(
                sorted.Take(100).Select(score => (Array.IndexOf(sorted, score) + 1, score)),
                rows.Select(row => (row["rank"].Int ?? 0, row["score"].Int ?? 0))
            );
            // The order within a tie is left open, so each row is checked by its id. The row of a
            // player who has left would fail at the lookup.
            var listed = players.ToDictionary(it => it.Key.Id, it => it.Value);
            Assert.Equal(rows.Count, rows.DistinctBy(row => row["id"].Text).Count());
            Assert.All(
                rows,
                row =>
                    Assert.Equal(
                        (scoreOf(listed[row["id"].Text!]), listed[row["id"].Text!].Country),
                        (row["score"].Int, row["country"].Text)
                    )
            );
        }
    }

    /// <summary>
    /// In a database from before others moved up, one of the best hundred is missing, and the last
    /// place has gone to somebody worse.
    /// </summary>
    [Fact]
    public async Task An_older_database_gets_its_lists_right_when_it_is_opened()
    {
        var folder = Directory.CreateTempSubdirectory("morvellan-");
        ServerOptions options = new()
        {
            File = Path.Combine(folder.FullName, "accounts.db"),
            Clock = clock,
        };
        List<string> ids = [];
        // The scores rise from 1 to 105, so the best hundred are 6 to 105. The server is disposed
        // before the file is edited.
        using (var older = new AccountServer(options))
            for (int score = 1; score <= 105; score++)
            {
                using var someone = await RawClient.LogIn(older);
                await someone.Rank(score);
                ids.Add(someone.Id);
            }
        // Without pooling the connection lets go of the file when it is disposed, so that the
        // server can reopen it and the folder can be deleted.
        using (var connection = new SqliteConnection($"Data Source={options.File};Pooling=False"))
        {
            connection.Open();
            // Values are stored as JSON, hence the double quotes around the id. The last place
            // goes to the first player, whose score of 1 does not belong among the best hundred.
            string sql = $"""
                DELETE FROM rows WHERE path LIKE 'upgrades/%'
                    OR path LIKE '%/ORDER/%' OR path LIKE '%/TOP100/1/7/%';
                UPDATE rows SET value = '1' WHERE path LIKE '%/TOP100/1/99/score';
                UPDATE rows SET value = '"{ids[0]}"' WHERE path LIKE '%/TOP100/1/99/id'
                """;
            new SqliteCommand(sql, connection).ExecuteNonQuery();
        }

        using (var server = new AccountServer(options))
        using (var reader = await RawClient.LogIn(server))
            foreach (string board in (string[])[Season, Weekly])
                Assert.Equal(
                    Enumerable.Range(6, 100).Reverse(),
                    (await Rows(reader, board, 1)).Select(row => row["score"].Int ?? 0)
                );
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The keys are numbers in text form and must be sorted as numbers, or "10" would come before
    /// "2".
    /// </summary>
    static async Task<List<Snapshot>> Rows(RawClient reader, string board, int difficulty) =>
        [
            .. (
                await reader.Backend.Get($"Leaderboard/GLOBAL_RANK_{board}/TOP100/{difficulty}")
            ).Children.OrderBy(row => int.Parse(row.Key)),
        ];
}
