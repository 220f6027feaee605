namespace MorvellanServer;

/// <summary>
/// Each player's best run of the season, from the logs that the player's game writes. Anybody may
/// ask for it, so it is chosen when a log is written.
/// </summary>
static class BestRuns
{
    static readonly string[] publicFields =
    [
        "gameId",
        "seasonId",
        "gameEndType",
        "difficulty",
        "gatewayLevel",
        "score",
        "playDurationMinutes",
        "relics",
        "spells",
        "snacks",
        "startSpells",
        "banSpells",
        "banRelics",
        "scoreDetails",
    ];

    /// <summary>The end type of a run that was won.</summary>
    const int Won = 0;

    [Function]
    static JsonObject GetHighestGameLog(Account account, Arguments arguments)
    {
        var best = BestOf(Profiles.Find(account, arguments));
        return best["data"]?["seasonId"].Whole == account.Season.Id
            ? best
            : new() { ["resultCode"] = ResultCode.NothingToDo };
    }

    /// <summary>A new account has no logs in which its best run would have to be looked up.</summary>
    public static void Create(Account account) => account.Document("BestRun").Set(new { });

    /// <summary>Takes note of a document that the user has written, if it is a run's log.</summary>
    public static void Enter(Account account, string path, JsonObject document)
    {
        if (
            !path.StartsWith(LogsOf(account) + '/', StringComparison.Ordinal)
            || document["seasonId"].Whole != account.Season.Id
        )
            return;
        var best = BestOf(account)["data"];
        if (
            best?["seasonId"].Whole != account.Season.Id
            || RankOf(document).CompareTo(RankOf(best)) > 0
        )
            Keep(account, path, document);
    }

    static string LogsOf(Account account) => $"log/{account.Key}/EndGameLog";

    /// <summary>
    /// A run that was won beats any other. Among these, a higher difficulty or gateway level beats
    /// any score; among the others, which may have ended at once, only the score counts.
    /// </summary>
    static (bool, long?, long?, long?) RankOf(JsonNode log)
    {
        bool isWon = log["gameEndType"].Whole == Won;
        return (
            isWon,
            isWon ? log["difficulty"].Whole : null,
            isWon ? log["gatewayLevel"].Whole : null,
            log["score"].Whole
        );
    }

    /// <summary>
    /// Accounts from before this was kept have it looked up once, by the database, as the logs can
    /// be many.
    /// </summary>
    static JsonObject BestOf(Account account)
    {
        if (account.Document("BestRun").Fields is { } known)
            return known;
        string best = $"""
            space = $1 AND path > $2 AND path < $3
                AND {Database.IsSound} AND json_extract(value, '$.seasonId') = $4
            ORDER BY json_extract(value, '$.gameEndType') IS {Won} DESC,
                iif(json_extract(value, '$.gameEndType') IS {Won},
                    json_extract(value, '$.difficulty'), NULL) DESC,
                iif(json_extract(value, '$.gameEndType') IS {Won},
                    json_extract(value, '$.gatewayLevel'), NULL) DESC,
                json_extract(value, '$.score') DESC
            LIMIT 1
            """;
        var (from, to) = Paths.Below(LogsOf(account));
        var found = account.Database.Select(best, Space.Documents, from, to, account.Season.Id);
        Create(account);
        foreach (var (path, log) in found)
            Keep(account, path, JsonNode.Parse(log)!);
        return account.Document("BestRun").Fields!;
    }

    static void Keep(Account account, string path, JsonNode log)
    {
        var data = publicFields.ToDictionary(name => name, name => (object?)log[name]);
        data["runes"] = (log["runes"] as JsonArray ?? [])
            .OfType<JsonObject>()
            .Take(RuneSlots.Count)
            .Select(rune => new { rune = rune["runeId"].Whole, rank = rune["runeGrade"].Whole });
        account.Document("BestRun").Set(new { date = Paths.Last(path), data });
    }
}
