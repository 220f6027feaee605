namespace MorvellanLogic;

public enum RankType
{
    Season_Global,
    Weekly,
    WeeklyPrev,
    Season_Local,
}

/// <summary>
/// One row of a leaderboard. Its texts come from other players: never show them as markup.
/// </summary>
public sealed record RankTableItemData(int difficulty, int score, string id, string dateTime = "")
{
    public const string DeletedNickname = "$$TOBEDELETED$$";

    public string nickname { get; init; } = "";
    public string country { get; init; } = "";
    public string nation { get; init; } = "";
    public int rank { get; init; }

    public int GatewayLevel => difficulty == 6 ? score / ClientData.ScorePerGatewayLevel : 0;

    /// <summary>The run's own score, without what the gateway level adds on a board.</summary>
    public int RunScore => score - GatewayLevel * ClientData.ScorePerGatewayLevel;

    public string ScoreText =>
        score > 0
            ? RunScore.ToString("N0", System.Globalization.CultureInfo.InvariantCulture)
            : "-";

    /// <summary>
    /// A user's own row. Without a valid difficulty it holds the season's high score.
    /// </summary>
    public static RankTableItemData Of(UserData user, RankType type, int seasonId, int difficulty)
    {
        seasonId = seasonId < 0 ? ClientData.SeasonId : seasonId;
        var weekly = type == RankType.Weekly ? user.currWeeklyScoreData : user.prevWeeklyScoreData;
        var (shown, score, rank) =
            type is RankType.Weekly or RankType.WeeklyPrev
                ? (weekly.difficulty, weekly.score, weekly.rank)
            : difficulty is < 0 or >= UserData.DIFFICULTY_COUNT
                ? (user.highScoreDifficulty, user.highScore, 0)
            : (
                difficulty,
                user.seasonsData.GetValueOrDefault(seasonId)?.scoreData.scores[difficulty] ?? 0,
                user.ranks.GetValueOrDefault((seasonId, difficulty))
            );
        return new(shown, score, user.id)
        {
            rank = rank,
            nickname = user.nickname,
            country = user.country,
        };
    }

    public bool Equals(RankTableItemData? other) =>
        (difficulty, score, id, dateTime)
        == (other?.difficulty, other?.score, other?.id, other?.dateTime);

    public override int GetHashCode() => HashCode.Combine(difficulty, score, id, dateTime);
}

partial class FirebaseDatabase
{
    /// <summary>
    /// The user's rank (0 without an entry), the number of entries and the best hundred.
    /// </summary>
    public static async Task<(
        int Rank,
        long Count,
        List<RankTableItemData> Rows
    )> RequestDifficultyRanking(UserData user, RankType type, int seasonId, int difficulty)
    {
        await user.GetSeasonData(seasonId);
        var own = RankTableItemData.Of(user, type, seasonId, difficulty);
        bool hasEntry = own.difficulty == difficulty && own.score > 0;
        string project = type == RankType.Season_Local ? "" : FirebaseApp.GetGlobalProjectId(),
            board = await GetBoardPath(type, seasonId);
        string[] counted = ["N", .. hasEntry ? Leaderboards.CountsAbove(own.score) : []];
        var counts = await Task.WhenAll(
            counted.Select(path => GetValue($"{board}/RANK/{difficulty}/COUNT/{path}", project))
        );
        var top = await GetValue($"{board}/TOP100/{difficulty}", project);
        var rows = top
            .Children.Where(row => row["rank"].Exists)
            .Select(row => ReadRow(row, difficulty));
        return (
            hasEntry ? 1 + counts.Skip(1).Sum(count => count.Int ?? 0) : 0,
            counts[0].Whole ?? 0,
            [.. rows]
        );
    }

    /// <summary>The server keeps the better of this score and the one that it has.</summary>
    public static Task<int> UpdateUserRankGlobal(
        long timestamp,
        int seasonId,
        int difficulty,
        int score,
        EGameEndType endType,
        bool writeRankSeason,
        bool writeRankWeekly
    ) =>
        CallForCode(
            "UpdateUserRankGlobal",
            new
            {
                timestamp,
                seasonId,
                difficulty,
                score,
                endType,
                writeRankSeason,
                writeRankWeekly,
            }
        );

    /// <summary>
    /// The run behind a row's score, or null if the row names none or its file is damaged. The
    /// user's own row may lack its time stamp, which is then read from the board.
    /// </summary>
    public static async Task<PlayRecord?> LoadRecord(
        RankTableItemData row,
        RankType type,
        int seasonId
    )
    {
        string date = row.dateTime;
        if (date == "" && row.id == userID)
        {
            string board = await GetBoardPath(
                type == RankType.Season_Global ? RankType.Season_Local : type,
                seasonId
            );
            var entry = await GetValue($"{board}/SCORES/{ID_PREFIX}{userID}");
            date =
                (
                    type is RankType.Weekly or RankType.WeeklyPrev
                        ? entry
                        : entry[$"{row.difficulty}"]
                )["date"].Text
                ?? "";
        }
        return IsPlainKey(row.id) && IsPlainKey(date)
            ? PlayRecord.FromBytes(
                await FirebaseCloudStorage.LoadBytesToFile(
                    $"PlayRecords/{row.id}/{date}.json",
                    row.nation
                )
            )
            : null;
    }

    /// <summary>A player's best run of this season, or null if there is none.</summary>
    public static async Task<PlayRecord?> GetHighestGameLog(UserData user)
    {
        var answer = await CallHttpsFunction(
            "GetHighestGameLog",
            new { tcode = user.code },
            user.nation
        );
        return answer.IsSuccess && answer["data"].Exists
            ? PlayRecord.FromLog(answer["date"].Text, answer["data"])
            : null;
    }

    public static async Task<string> GetBoardPath(RankType type, int seasonId) =>
        "Leaderboard/"
        + type switch
        {
            RankType.Season_Local => $"LOCAL_RANK_SEASON/SEASON_{seasonId}",
            RankType.Season_Global => $"GLOBAL_RANK_SEASON/SEASON_{seasonId}",
            _ => "GLOBAL_RANK_WEEKLY/WEEK_"
                + (await GetValue("GlobalVariables/WeeklyRank"))[
                    type == RankType.Weekly ? "CurrId" : "PrevId"
                ].Whole,
        };

    static RankTableItemData ReadRow(Snapshot row, int difficulty) =>
        new(difficulty, row["score"].Int ?? 0, row["id"].Text ?? "", row["date"].Text ?? "")
        {
            rank = row["rank"].Int ?? 0,
            nation = row["nation"].Text ?? "",
            nickname = row["nickName"].Text ?? RankTableItemData.DeletedNickname,
            country = row["country"].Text ?? "",
        };
}
