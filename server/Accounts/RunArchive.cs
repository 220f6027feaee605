namespace MorvellanServer;

/// <summary>Limits what an account keeps of its past runs.</summary>
static class RunArchive
{
    const int DaysOfWeeklyBoards = 14;

    /// <summary>Makes room for one more run, ended or not, since its key can be invented.</summary>
    public static void MakeRoom(Account account, string saveKey)
    {
        if (account.Private["endedRuns"].Remember(saveKey, Limits.RecognisedRuns) is { } oldest)
            account.Private["runs"][oldest].Set(null);
    }

    /// <summary>
    /// Deletes the logs from before a season, which nobody reads, and the records that no board
    /// lists.
    /// </summary>
    public static void DeleteBefore(Account account, int season)
    {
        var begin = account.Calendar.SeasonStart(season);
        Delete(account, Space.Documents, $"log/{account.Key}", time => !(Kst.Parse(time) >= begin));
        var listed = Leaderboards.ListedRuns(account);
        long oldest = begin.AddDays(-DaysOfWeeklyBoards).ToUnixMilliseconds();
        Delete(
            account,
            Space.Files,
            $"PlayRecords/{account.Id}",
            file =>
                !listed.Contains(Time(file))
                && !(long.TryParse(Time(file), out long time) && time >= oldest)
        );

        static string Time(string file) => Path.GetFileNameWithoutExtension(file);
    }

    static void Delete(Account account, Space space, string path, Predicate<string> isOld)
    {
        foreach (var (row, length) in account.Database.MeasureBelow(space, path))
            if (isOld(Paths.Last(row)))
                ClientWrites.Delete(account, space, row, length);
    }
}
