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
    public string profileUrl { get; init; } = "";

    /// <summary>The record that the row was made from; null for a row of a board.</summary>
    public UserData? userData { get; init; }
    public int rank { get; init; }

    public int GatewayLevel => difficulty == 6 ? score / ClientData.ScorePerGatewayLevel : 0;

    /// <summary>The run's own score, without what the gateway level adds on a board.</summary>
    public int RunScore => score - GatewayLevel * ClientData.ScorePerGatewayLevel;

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
            profileUrl = user.profileURL,
            userData = user,
        };
    }

    public bool Equals(RankTableItemData? other) =>
        (difficulty, score, id, dateTime)
        == (other?.difficulty, other?.score, other?.id, other?.dateTime);

    public override int GetHashCode()
    {
        const int Factor = 7302013;
        int hash = (difficulty.GetHashCode() ^ unchecked((int)0xAD605353)) * Factor;
        hash = (hash ^ score.GetHashCode()) * Factor;
        hash = (hash ^ id.GetHashCode()) * Factor;
        return hash ^ dateTime.GetHashCode();
    }
}

partial class FirebaseDatabase
{
    /// <summary>
    /// The user's rank, the number of entries and the best hundred. Without an entry of the user's
    /// own, the entries are not counted: the rank is then 1 and the number -1.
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
        string project = type == RankType.Season_Local ? "" : FirebaseApp.GetGlobalProjectId();
        var (rank, total) = (1, -1L);
        if (hasEntry)
        {
            string count = await GetRankCountRef(type, seasonId, difficulty);
            Log.Info($"Request Data From : {seasonId} {difficulty}");
            total = (await GetValue($"{count}/N", project)).Whole ?? 0;
            var above = await Task.WhenAll(
                Leaderboards
                    .CountsAbove(own.score)
                    .Select(path => GetValue($"{count}/{path}", project))
            );
            rank += above.Sum(entries => entries.Int ?? 0);
        }
        var top = await GetValue($"{await GetRankTopRef(type, seasonId)}/{difficulty}", project);
        var rows = top
            .Children.Where(row => row["rank"].Exists)
            .Select(row => ReadRow(row, difficulty));
        return (rank, total, [.. rows]);
    }

    /// <summary>The node that counts a board's entries of one difficulty.</summary>
    public static async Task<string> GetRankCountRef(RankType type, int seasonId, int difficulty) =>
        $"{await GetBoardPath(type, seasonId)}/RANK/{difficulty}/COUNT";

    /// <summary>The node with a board's best hundred of each difficulty.</summary>
    public static async Task<string> GetRankTopRef(RankType type, int seasonId) =>
        $"{await GetBoardPath(type, seasonId)}/TOP100";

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
            },
            Envelope.None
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
            // The region's own tables hold the dates, whichever table shows the row.
            string board = (await GetBoardPath(type, seasonId)).Replace("/GLOBAL_", "/LOCAL_");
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
            envelope: Envelope.Code
        );
        return answer.IsSuccess && answer["data"].Exists
            ? PlayRecord.FromLog(answer["date"].Text, answer["data"])
            : null;
    }

    static async Task<string> GetBoardPath(RankType type, int seasonId) =>
        "Leaderboard/"
        + type switch
        {
            RankType.Season_Local => $"LOCAL_RANK_SEASON/SEASON_{seasonId}",
            RankType.Season_Global => $"GLOBAL_RANK_SEASON/SEASON_{seasonId}",
            _ => $"GLOBAL_RANK_WEEKLY/WEEK_{await GetWeek(type)}",
        };

    static async Task<long> GetWeek(RankType type) =>
        (
            await GetValue(
                "GlobalVariables/WeeklyRank/" + (type == RankType.Weekly ? "CurrId" : "PrevId")
            )
        ).Whole
        ?? throw new ServerException(ServerError.NotFound, "no such week");

    static RankTableItemData ReadRow(Snapshot row, int difficulty) =>
        new(difficulty, row["score"].Int ?? 0, row["id"].Text ?? "", row["date"].Text ?? "")
        {
            rank = row["rank"].Int ?? 0,
            nation = row["nation"].Text ?? "",
            nickname = row["nickName"].Text ?? RankTableItemData.DeletedNickname,
            country = row["country"].Text is { Length: > 0 } country
                ? country
                : MorvellanGameUtil.GetDefaultCountry(false, row["nation"].Text),
        };
}
