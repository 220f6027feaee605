namespace MorvellanLogic;

/// <summary>
/// A player's profile. Another player's nickname is data: never show it as markup.
/// </summary>
public sealed class UserData
{
    public const int DIFFICULTY_COUNT = 7,
        MAX_GATEWAY_LEVEL = 100;

    public string id = "";
    public string nickname = "";
    public string country = "";

    /// <summary>The region that the record was read from; empty for the own one.</summary>
    public string nation = "";
    public string profileURL = "";
    public long code;
    public long exp;
    public long sendCount,
        receiveCount;
    public string communicateDateKST = "";

    internal Belongings belongings = new(EPet.None, false, []);
    public readonly Dictionary<int, SeasonData?> seasonsData = [];
    public readonly Dictionary<(int Season, int Difficulty), int> ranks = [];
    public WeeklyScoreData currWeeklyScoreData = new(),
        prevWeeklyScoreData = new();

    public string dbKey => FirebaseDatabase.ID_PREFIX + id;
    public bool IsMe => id == ClientData.MyUserData.id;
    public Belongings Belongings =>
        IsMe
            ? new(
                ClientData.PetEquipped,
                ClientData.IsAlreadyPurchased(Products.Supporter),
                ClientData.lupReceived2
            )
            : belongings;
    public SeasonData? CurrentSeason => seasonsData.GetValueOrDefault(ClientData.SeasonId);

    /// <summary>The highest difficulty that has a score in the current season.</summary>
    public int highScoreDifficulty =>
        Math.Max(0, Array.FindLastIndex(CurrentSeason?.scoreData.scores ?? [], score => score > 0));
    public int highScore => CurrentSeason?.scoreData.scores[highScoreDifficulty] ?? 0;

    /// <summary>The best clear of a season: a difficulty, or 100 + a gateway level.</summary>
    public long GetSeasonHighestClear(int seasonId) =>
        seasonsData.GetValueOrDefault(seasonId)?.clearData.highestClearedDifficulty ?? 0;

    /// <summary>The highest gateway level that was cleared in a season, or 0.</summary>
    public long GatewayLevelOf(int seasonId) =>
        Math.Clamp(GetSeasonHighestClear(seasonId) - 100, 0, MAX_GATEWAY_LEVEL);

    public long GetFailCount() =>
        seasonsData.Values.Sum(season => season?.loseCount + season?.withdrawCount ?? 0);

    /// <summary>
    /// Loads a season that the record lacks. Null if the user did not play in it.
    /// </summary>
    public async Task<SeasonData?> GetSeasonData(int seasonId) =>
        seasonsData.TryGetValue(seasonId, out var held)
            ? held
            : seasonsData[seasonId] = await MorvellanFirestore.GetSeasonData(id, seasonId, nation);
}

/// <summary>What a profile shows of an account's possessions.</summary>
public sealed record Belongings(EPet Pet, bool IsSupporter, Dictionary<string, bool> lupReceived2);

public sealed class SeasonData(Snapshot play, Snapshot scores, Snapshot clears)
{
    public long winCount { get; } = play["winCount"].Whole ?? 0;
    public long loseCount { get; } = play["loseCount"].Whole ?? 0;
    public long withdrawCount { get; } = play["withdrawCount"].Whole ?? 0;

    /// <summary>In milliseconds.</summary>
    public double playTime { get; } = play["playTime"].Number ?? 0;
    public ScoreUserData scoreData { get; } =
        new([
            .. Enumerable
                .Range(0, UserData.DIFFICULTY_COUNT)
                .Select(level => scores[$"{level}"].Int ?? 0),
        ]);
    public ClearUserData clearData { get; } =
        new(
            clears["isClearedEasyMode"].Flag == true,
            clears["highestClearedDifficulty"].Whole ?? 0
        );

    public long RunCount => winCount + loseCount + withdrawCount;

    public bool IsPlayedOnce() => RunCount > 0;
}

/// <param name="scores">The best ranked score of each difficulty, or 0.</param>
public sealed record ScoreUserData(int[] scores);

/// <param name="isClearedEasyMode">Whether difficulty 0 has been cleared.</param>
/// <param name="highestClearedDifficulty">A difficulty, or 100 + a gateway level.</param>
public sealed record ClearUserData(bool isClearedEasyMode, long highestClearedDifficulty);

public sealed class WeeklyScoreData
{
    public int score,
        difficulty,
        rank;

    /// <summary>Takes what the entry holds, and keeps the rest.</summary>
    public void Follow(Snapshot entry) =>
        (score, difficulty) = (entry["score"].Int ?? score, entry["difficulty"].Int ?? difficulty);
}
