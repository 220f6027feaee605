namespace MorvellanLogic;

/// <summary>The ashes that a run's bosses have paid, one amount for each.</summary>
public readonly record struct SBossAshHistory(int difficulty, long[] fromBossList)
{
    public long ashCount => fromBossList.Sum();
}

/// <summary>
/// What a run reports to the account. The server counts each run once, by its save key.
/// </summary>
partial class ClientData
{
    internal const int ScorePerGatewayLevel = 20000;
    const int BossBoxes = 5;

    /// <summary>How many restarts of a run may draw new random numbers.</summary>
    public const int SeedResets = 5;

    static readonly float[] bonusOfDifficulty = [-.5f, 0, .5f, 1, 1.5f, 2, 2];

    static readonly (int Minutes, ETrackingEvent Mark)[] playTimeMarks =
    [
        (90, ETrackingEvent.Playtime90),
        (60, ETrackingEvent.Playtime60),
        (30, ETrackingEvent.Playtime30),
        (10, ETrackingEvent.Playtime10),
    ];

    partial class State
    {
        /// <summary>By save key.</summary>
        public readonly OrderedDictionary<string, SBossAshHistory> ReservedAshes = [];

        /// <summary>
        /// The play time last sent, which the season record reaches only a little later.
        /// </summary>
        public (int Season, double Milliseconds) PlayTime;
    }

    /// <summary>
    /// The prize of each boss box of the challenge run, or -1 while it is unopened.
    /// </summary>
    public static long[] BossBoxResultChallenge => BossBoxResults(isGateway: false);
    public static long[] BossBoxResultGateway => BossBoxResults(isGateway: true);

    /// <summary>How many boxes of the challenge run have been opened.</summary>
    public static int CurrentBossBoxStepChallenge =>
        BossBoxResultChallenge.Count(prize => prize != -1);

    /// <summary>The last box of a gateway run doesn't count.</summary>
    public static int CurrentBossBoxStepGateway =>
        BossBoxResultGateway.Take(4).Count(prize => prize != -1);

    public static int RestartCountChallenge => GetRestartCount(isGateway: false);
    public static int RestartCountGateway => GetRestartCount(isGateway: true);
    public static int SeedResetRemainChallenge => GetSeedResetRemain(isGateway: false);
    public static int SeedResetRemainGateway => GetSeedResetRemain(isGateway: true);

    public static int GetRestartCount(bool isGateway) =>
        Node($"Restart/{Mode(isGateway)}Restart").Int ?? 0;

    public static int GetSeedResetRemain(bool isGateway) =>
        Node($"Restart/{Mode(isGateway)}SeedReset").Int ?? 3;

    public static void SetRestartCounts(bool isGateway, int restarts, int seedResetsLeft)
    {
        Write($"Restart/{Mode(isGateway)}SeedReset", seedResetsLeft);
        Write($"Restart/{Mode(isGateway)}Restart", restarts);
    }

    public static void CountRestart(bool isGateway, bool hasNewSeed) =>
        SetRestartCounts(
            isGateway,
            GetRestartCount(isGateway) + 1,
            Math.Max(0, GetSeedResetRemain(isGateway) - (hasNewSeed ? 1 : 0))
        );

    public static void ResetRestartCounts(bool isGateway) =>
        SetRestartCounts(isGateway, 0, SeedResets);

    public static Task ResetBossBox(bool isGateway) =>
        FirebaseDatabase.Write(
            $"{FirebaseDatabase.GetUserPath()}/{BossBoxPath(isGateway)}",
            Enumerable.Repeat(-1, BossBoxes)
        );

    public static int GetBonusExpFromDifficulty(int score, int difficulty) =>
        (int)MathF.Floor(score * bonusOfDifficulty.ElementAtOrDefault(difficulty));

    public static int GetBonusExpFromGatewayLevel(int score, int gatewayLevel) =>
        score * Math.Max(0, gatewayLevel) / 50;

    public static int GetRunExp(int score, int difficulty, int gatewayLevel) =>
        score
        + GetBonusExpFromDifficulty(score, difficulty)
        + GetBonusExpFromGatewayLevel(score, gatewayLevel);

    /// <summary>Returns whether the server has accepted the report. It is safe to repeat.</summary>
    public static async Task<bool> EndGameProcess(
        string saveKey,
        EGameEndType gameEndType,
        int score,
        int difficulty,
        int gatewayLevel,
        bool isZeroExp
    )
    {
        int exp = GetRunExp(isZeroExp ? 0 : Math.Max(0, score), difficulty, gatewayLevel);
        ReportingQuests();
        var answer = await FirebaseDatabase.CallHttpsFunction(
            "EndGameProcess",
            new
            {
                saveKey,
                gameEndType,
                difficulty,
                gatewayLevel,
                exp,
            }
        );
        return answer.IsSuccess;
    }

    /// <summary>
    /// Enters a run of the current season on the boards where it beats the account's best. A score
    /// below 0 counts as 0, or a gateway run would stand a level lower.
    /// </summary>
    public static async Task CheckHighScore(
        long timestamp,
        int seasonId,
        int difficulty,
        int gatewayLevel,
        int score,
        EGameEndType endType,
        bool updateWeekly
    )
    {
        Log.Info($"SeasonId: {SeasonId}, seasonId: {seasonId}");
        int ranked =
            Math.Max(0, score)
            + (difficulty == 6 ? ScorePerGatewayLevel * Math.Max(0, gatewayLevel) : 0);
        if (seasonId != SeasonId || MyUserData.CurrentSeason is not { } season)
            return;
        var (user, weekly) = (MyUserData, MyUserData.currWeeklyScoreData);
        bool isSeasonBest = season.scoreData.scores[difficulty] < ranked,
            isWeeklyBest =
                updateWeekly
                && (weekly.difficulty, weekly.score).CompareTo((difficulty, ranked)) < 0;
        if (!isSeasonBest && !isWeeklyBest)
            return;
        int code = await FirebaseDatabase.UpdateUserRankGlobal(
            timestamp,
            seasonId,
            difficulty,
            ranked,
            endType,
            isSeasonBest,
            isWeeklyBest
        );
        if (code == 0 && isWeeklyBest)
            user.currWeeklyScoreData = new() { difficulty = difficulty, score = ranked };
        RankManager.ResetTable();
    }

    /// <summary>Acts count from 1 here. The report is safe to repeat.</summary>
    public static Task SendKillBoss(
        string saveKey,
        int slot,
        int difficulty,
        int gatewayLevel,
        int act
    ) =>
        IsInitalized
            ? FirebaseDatabase.SendKillBoss(saveKey, slot, difficulty, gatewayLevel, act)
            : Task.CompletedTask;

    /// <summary>
    /// Has the run's ashes paid, and keeps the amounts for <see cref="GetBossAshesReward"/>.
    /// </summary>
    public static async Task RequestBossAshesReward(string saveKey, int difficulty, int saveSlot)
    {
        var reserved = Current.ReservedAshes;
        var answer = await FirebaseDatabase.CallHttpsFunction(
            "GetBossAshesReward",
            new
            {
                systemId = FirebaseDatabase.DeviceId,
                saveSlot,
                saveKey,
            }
        );
        if (answer.IsSuccess)
            reserved[saveKey] = new(difficulty, answer["fromBoss"].Value.Wholes);
    }

    /// <summary>Takes the amounts that have been paid and not yet shown.</summary>
    public static SBossAshHistory[] GetBossAshesReward()
    {
        var reserved = Current.ReservedAshes.Values.ToArray();
        Current.ReservedAshes.Clear();
        return reserved;
    }

    /// <summary>Adds milliseconds to the season's play time.</summary>
    public static void UpdatePlayTime(double time)
    {
        if (!IsInitalized || MyUserData.CurrentSeason is not { } season)
            return;
        double before = Current.PlayTime.Season == SeasonId
                ? Current.PlayTime.Milliseconds
                : season.playTime,
            after = before + Math.Max(0, time);
        foreach (var (minutes, mark) in playTimeMarks)
            if (before < minutes * 60000 && after >= minutes * 60000)
                MeasurementManager.TrackEventAll(mark);
        Current.PlayTime = (SeasonId, after);
        FirebaseDatabase.Send(() => MorvellanFirestore.UpdatePlayTime(after, SeasonId));
    }

    public static void UpdateLastLoc(string loc) =>
        FirebaseDatabase.SetUserValue("record/lastLoc", loc);

    public static void UpdateLastElementCount(SElement[] elements) =>
        FirebaseDatabase.SetUserValue(
            "record/elements",
            string.Join(
                ",",
                Enumerable.Range(0, 5).Select(type => elements.Count(orb => (int)orb.type == type))
            )
        );

    static string Mode(bool isGateway) => isGateway ? "Gateway" : "Challenge";

    static string BossBoxPath(bool isGateway) =>
        $"BossBox/{FirebaseDatabase.DeviceId}/{Mode(isGateway)}";

    static long[] BossBoxResults(bool isGateway)
    {
        var results = Node(BossBoxPath(isGateway));
        return [.. Enumerable.Range(0, BossBoxes).Select(box => results[$"{box}"].Whole ?? -1)];
    }
}
