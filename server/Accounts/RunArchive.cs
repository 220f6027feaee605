namespace MorvellanServer;

/// <summary>Limits what an account keeps of its past runs.</summary>
static class RunArchive
{
    const int DaysOfWeeklyBoards = 14;

    /// <summary>How many documents or files one batch of requests looks at.</summary>
    const int RowsPerBatch = 50;

    /// <summary>The node that holds the accounts whose old runs are being deleted.</summary>
    const string Deletions = $"{Periods.Removals}/runs";

    /// <summary>
    /// Makes room for one more run. A saved one can go on after any time, so the ended ones go first.
    /// But it has no right to stay, since its key can be invented.
    /// </summary>
    public static void MakeRoom(Account account, string saveKey)
    {
        var runs = account.Private["runs"];
        string? gone = account
            .Private["endedRuns"]
            .Remember(
                saveKey,
                Limits.RecognisedRuns,
                key => !runs[key].Exists || runs[key]["isEnded"].Flag
            );
        if (gone != null)
            runs[gone].Set(null);
    }

    /// <summary>
    /// Deletes the logs from before a season, which nobody reads, and the records that no board
    /// lists. They can be many, so <see cref="DeleteSome"/> does it by and by.
    /// </summary>
    public static void DeleteBefore(Account account, long season) =>
        account.Database.Tree[Deletions][account.Key].Set(new { season });

    /// <summary>Goes on with the deletions of one account, if any are left.</summary>
    public static void DeleteSome(AccountServer server)
    {
        var deletions = server.Database.Tree[Deletions];
        if (deletions.FirstKey is not { } key)
            return;
        var (account, deletion) = (Account.Of(server, key), deletions[key]);
        int season = (int)deletion["season"].Whole;
        var begin = account.Calendar.SeasonStart(season);
        bool isAtRecords = deletion["isAtRecords"].Flag;
        var (space, path, isOld) = isAtRecords
            ? (Space.Files, $"PlayRecords/{account.Id}", IsOldRecord(account, begin))
            : (Space.Documents, $"log/{account.Key}", log => !(Kst.Parse(log) >= begin));
        var rows = server.Database.MeasureBelow(space, path, deletion["after"].Text, RowsPerBatch);
        foreach (var (row, length) in rows)
            if (isOld(Paths.Last(row)))
                ClientWrites.Delete(account, space, row, length);
        if (rows.Count > 0)
            deletion["after"].Set(rows[^1].Path);
        else
            deletion.Set(isAtRecords ? null : new { season, isAtRecords = true });
    }

    static Predicate<string> IsOldRecord(Account account, DateTime begin)
    {
        var listed = Leaderboards.ListedRuns(account);
        long oldest = begin.AddDays(-DaysOfWeeklyBoards).ToUnixMilliseconds();
        return file =>
            Path.GetFileNameWithoutExtension(file) is var run
            && !listed.Contains(run)
            && !(long.TryParse(run, out long time) && time >= oldest);
    }
}
