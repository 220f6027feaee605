/*
 * Reaches one account's season through three documents under the season's path and holds no data
 * itself; Create fills in what is missing, and ClearLevel reads 0 until a clear is stored.
 */
namespace MorvellanServer;

/// <summary>An account's counts, best scores and clears in one season.</summary>
readonly struct SeasonRecord(Account account, int id)
{
    public int Id => id;
    public Document Play => account.Document("Season", $"/{id}/PlayData");
    public Document Scores => account.Document("Season", $"/{id}/ScoreData");
    public Document Clears => account.Document("Season", $"/{id}/ClearData");

    /// <summary>The highest difficulty cleared, or 100 + the highest gateway level.</summary>
    public long ClearLevel => Clears["highestClearedDifficulty"].Whole ?? 0;

    public void Create()
    {
        // Each count is checked alone, so a repeated call keeps the counts already there and adds
        // only absent ones.
        foreach (string count in (string[])["playTime", "winCount", "loseCount", "withdrawCount"])
            if (Play[count] == null)
                Play.Merge(count, 0);
        Scores.CreateIfMissing(new { });
        Clears.CreateIfMissing(new { isClearedEasyMode = false, highestClearedDifficulty = 0 });
        account.Private["seasons"][id].Set(true);
    }

    /// <summary>
    /// A document without fields is described as empty, not as null.
    /// </summary>
    public object Describe() =>
        new
        {
            playData = Play.Fields ?? [],
            scoreData = Scores.Fields ?? [],
            clearData = Clears.Fields ?? [],
        };
}
