namespace MorvellanLogic;

/// <summary>Keeps the leaderboards that have been read since the sign-in.</summary>
public static class RankManager
{
    static readonly TimeSpan FreshFor = TimeSpan.FromSeconds(5);

    sealed record RankTable(
        List<RankTableItemData> tableData,
        long tableCount,
        DateTime accessTime
    );

    sealed class Cache : Dictionary<(RankType, int Season, int Difficulty), RankTable>
    {
        public readonly Dictionary<string, UserData?> Users = [];
    }

    static Cache Tables => AccountState.Current.Get<Cache>();

    /// <summary>The table of this kind and difficulty is ready.</summary>
    public static event Action<RankType, int>? OnUpdateRankTable;

    /// <summary>
    /// Reads a table, unless it is fresh, and notes the player's rank in the user record.
    /// </summary>
    public static async Task RequestMyRankAndRankTable(
        RankType type,
        int seasonId,
        int difficulty,
        bool force = false
    )
    {
        if (!ClientData.IsInitalized)
            return;
        var (tables, user) = (Tables, ClientData.MyUserData);
        var age =
            WallClock.UtcNow - tables.GetValueOrDefault((type, seasonId, difficulty))?.accessTime;
        if (force || !(age >= TimeSpan.Zero && age < FreshFor))
        {
            var (rank, count, rows) = await FirebaseDatabase.RequestDifficultyRanking(
                user,
                type,
                seasonId,
                difficulty
            );
            tables[(type, seasonId, difficulty)] = new(rows, count, WallClock.UtcNow);
            var weekly =
                type == RankType.Weekly ? user.currWeeklyScoreData : user.prevWeeklyScoreData;
            if (type is RankType.Season_Global or RankType.Season_Local)
                user.ranks[(seasonId, difficulty)] = rank;
            else if (weekly.difficulty == difficulty)
                weekly.rank = rank;
        }
        OnUpdateRankTable?.Invoke(type, difficulty);
    }

    /// <summary>Whether a table has been read since the sign-in, with rows or without.</summary>
    public static bool HasRankTable(RankType type, int seasonId, int difficulty) =>
        Tables.ContainsKey((type, seasonId, difficulty));

    public static List<RankTableItemData> GetRankTableData(
        RankType type,
        int seasonId,
        int difficulty
    ) => Tables.GetValueOrDefault((type, seasonId, difficulty))?.tableData ?? [];

    public static long GetRankTableEntityCount(RankType type, int seasonId, int difficulty) =>
        Tables.GetValueOrDefault((type, seasonId, difficulty))?.tableCount ?? 0;

    public static RankTableItemData? GetRankData(
        RankType type,
        int seasonId,
        int difficulty,
        string id
    ) => GetRankTableData(type, seasonId, difficulty).Find(row => row.id == id);

    /// <summary>
    /// The profile behind a row, for the marks beside its name. It is read once; a failed read
    /// gives null and is tried again the next time.
    /// </summary>
    public static async Task<UserData?> GetUser(RankTableItemData row)
    {
        if (row.id == ClientData.MyUserData.id)
            return ClientData.MyUserData;
        var users = Tables.Users;
        try
        {
            return users.TryGetValue(row.id, out var user)
                ? user
                : users[row.id] = await FirebaseDatabase.ReadUserData(row.id, row.nation);
        }
        catch (ServerException)
        {
            return null;
        }
    }

    public static void ResetTable()
    {
        Tables.Clear();
        Tables.Users.Clear();
    }
}
