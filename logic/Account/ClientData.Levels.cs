namespace MorvellanLogic;

/// <summary>The account's level, its rewards, and what it has cleared.</summary>
partial class ClientData
{
    public const int GLOBAL_SEASON = 2,
        HealthPerLevel = 2;

    /// <summary>Clear levels from here on are gateway levels.</summary>
    const int GatewayBase = 100;

    partial class State
    {
        public Dictionary<string, long> Coupons = [];
        public readonly UIntList EventSels = [],
            EnemyMeet = [],
            EnemyKill = [];
    }

    public static int SeasonId => Node("GlobalVariables/Season").Int ?? 0;
    public static int Exp => int.CreateSaturating(Node("exp").Whole ?? 0);
    public static int Level => MorvellanGameUtil.ExpToLevel(Exp);

    /// <summary>Whether the account has risen to a level that the lobby has yet to announce.</summary>
    public static bool isJustLeveledUp
    {
        get => Node("isJustLeveledUp").Flag == true;
        set => Write("isJustLeveledUp", value);
    }

    public static int BonusHealth =>
        HealthPerLevel * MorvellanGameUtil.GetBonusHealth(Level, lupReceived2);
    public static int BonusPower => MorvellanGameUtil.GetBonusPower(Level, lupReceived2);
    public static int BonusResist => MorvellanGameUtil.GetBonusResist(Level, lupReceived2);

    public static Dictionary<string, bool> lupReceived2 => LevelsOf(Node("lupReceived2"));

    internal static Dictionary<string, bool> LevelsOf(Snapshot received) =>
        received
            .Children.Where(level => level.Flag == true)
            .ToDictionary(level => level.Key, _ => true);

    /// <summary>
    /// Whether every level's reward has been taken, on each track that the account owns.
    /// </summary>
    public static bool IsReceivedAll =>
        !Enum.GetValues<LevelUpRewardType>().SelectMany(UnreceivedLevels).Any();

    /// <summary>The levels whose reward can be taken on a track, in rising order.</summary>
    public static IEnumerable<int> UnreceivedLevels(LevelUpRewardType track) =>
        OwnsLUP(track)
            ? Enumerable.Range(2, Level - 1).Where(level => !IsReceivedLUP(track, level))
            : [];

    public static bool OwnsLUP(LevelUpRewardType track) =>
        track == LevelUpRewardType.Base
        || (track == LevelUpRewardType.Playpass ? Playpass : Playpass2);

    public static bool IsReceivedLUP(LevelUpRewardType track, int level) =>
        track switch
        {
            LevelUpRewardType.Base => IsReceivedLUP(level),
            LevelUpRewardType.Playpass => IsReceivedLUP_Playpass(level),
            _ => IsReceivedLUP_Playpass2(level),
        };

    public static bool IsReceivedLUP(int level) => Node($"lupReceived2/{level}").Flag == true;

    public static bool IsReceivedLUP_Playpass(int level) => HasLevelBit("Playpass", level);

    public static bool IsReceivedLUP_Playpass2(int level) => HasLevelBit("Playpass2", level);

    /// <summary>The index of the last log-in day that is open.</summary>
    public static long LoginDaysCount => Node("LoginDays/Count").Whole ?? 0;
    public static List<int> loginDaysReceived =>
        [.. Enumerable.Range(0, 31).Where(IsReceivedLoginDays)];
    public static bool IsLoginDaysCompleted => loginDaysReceived.Count >= TrackTable.LoginDays;
    public static bool IsLoginDaysReceivable =>
        !IsLoginDaysCompleted && LoginDaysCount >= loginDaysReceived.Count;

    public static bool IsReceivedLoginDays(int day) =>
        ((Node("LoginDays/Received").Whole ?? 0) >> day & 1) == 1;

    public static string CreatedAccountDate =>
        Node("CreatedAccountDate").Text ?? Kst.Format(WallClock.UtcNow);
    public static bool IsSeason1User => TrackTable.HasLoginDays(CreatedAccountDate);

    /// <summary>The first season with a finished run, or the current one.</summary>
    public static int UserStartSeason =>
        MyUserData
            .seasonsData.Where(season => season.Value?.IsPlayedOnce() == true)
            .Select(season => season.Key)
            .DefaultIfEmpty(SeasonId)
            .Min();

    /// <summary>The runs that have ended in this season.</summary>
    public static int CombatCount => (int)(MyUserData.CurrentSeason?.RunCount ?? 0);
    public static bool IsRuneUnlocked => CombatCount > 0;
    public static bool IsFirstGameOfSeason => IsInitalized && !IsRuneUnlocked;
    public static bool IsNewUserFirstGame => IsFirstGameOfSeason && UserStartSeason == SeasonId;
    public static bool IsSnackUnlocked => ClearLevel > 0;
    public static bool IsStartSpellUnlocked => ClearLevel > 1;
    public static bool IsBanUnlocked => ClearLevel > 4;
    public static IReadOnlyDictionary<string, long> ClimbingPassCoupon => Current.Coupons;
    public static bool HasAnyUnusedClimbingPassCoupon =>
        ClimbingPassCoupon.Values.Any(count => count > 0);
    public static IEnumerable<int> EventSels => Current.EventSels;
    public static IEnumerable<int> EnemyMeet => Current.EnemyMeet;
    public static IEnumerable<int> EnemyKill => Current.EnemyKill;

    static long ClearLevel => MyUserData.CurrentSeason?.clearData.highestClearedDifficulty ?? 0;

    public static bool IsGlobalSeason() => SeasonId >= GLOBAL_SEASON;

    public static bool IsDifficultyCleared(long difficulty) =>
        difficulty == 0
            ? MyUserData.CurrentSeason?.clearData.isClearedEasyMode == true
            : ClearLevel >= difficulty;

    public static bool IsGatewayCleared(long level) => ClearLevel >= GatewayBase + level;

    public static long GetLastClearedDifficultyLevel() => ClearLevel < GatewayBase ? ClearLevel : 5;

    public static long GetLastClearedGatewayLevel(bool allSeason) =>
        Math.Max(0, BestClearLevel(allSeason, firstSeason: 0) - GatewayBase);

    /// <summary>On one scale: the difficulties 0 to 5, and then 5 + the gateway level.</summary>
    public static long GetLastClearedLevelSinceSeason2(bool allSeason) =>
        BestClearLevel(allSeason, GLOBAL_SEASON) is var level && level < GatewayBase
            ? level
            : level - GatewayBase + 5;

    /// <summary>The highest difficulty that is open and has not been played yet, or -1.</summary>
    public static int GetNewDifficultyLevel()
    {
        if (MyUserData.CurrentSeason?.scoreData.scores is not { } best)
            return -1;
        bool isGatewayNew =
            best[6] < 1
            || best[6] < UserData.MAX_GATEWAY_LEVEL * ScorePerGatewayLevel
                && IsGatewayCleared(best[6] / ScorePerGatewayLevel);
        return ClearLevel > 4 && isGatewayNew
            ? 6
            : Enumerable
                .Range(1, 5)
                .LastOrDefault(level => IsDifficultyCleared(level - 1) && best[level] < 1, -1);
    }

    /// <summary>The gateway level after the highest one with a score.</summary>
    public static int GetNewGatewayLevel() =>
        MyUserData.CurrentSeason is { } season
            ? (int)(season.scoreData.scores[6] / ScorePerGatewayLevel) + 1
            : 0;

    static long BestClearLevel(bool allSeason, int firstSeason) =>
        allSeason
            ? MyUserData
                .seasonsData.Where(season => season.Key >= firstSeason)
                .Max(season => season.Value?.clearData.highestClearedDifficulty)
                ?? 0
            : ClearLevel;

    static bool HasLevelBit(string track, int level)
    {
        var (word, bit) = Math.DivRem(level, TrackTable.LevelsPerWord);
        // The bit after a word's last level means the first level of the next word.
        return IsSet(word, bit) || bit == 0 && IsSet(word - 1, TrackTable.LevelsPerWord);

        bool IsSet(int word, int bit) =>
            ((Node($"LevelUpReceived/{track}/{word}").Whole ?? 0) >> bit & 1) == 1;
    }

    static void ExpChanged(Snapshot _, Snapshot now)
    {
        MyUserData.exp = now.Whole ?? 0;
        OnUpdateExp?.Invoke();
    }

    static void SeasonChanged(Snapshot documents)
    {
        var (cleared, runs) = (ClearLevel, CombatCount);
        MyUserData.seasonsData[SeasonId] = new(
            documents["PlayData"],
            documents["ScoreData"],
            documents["ClearData"]
        );
        if (ClearLevel > cleared)
            OnClearNewDifficulty?.Invoke((int)ClearLevel);
        if (runs == 0 && CombatCount == 1)
            OnFinishFirstGame?.Invoke();
        var coupons = documents["ClimbingPassCoupon"]
            .Children.ToDictionary(coupon => coupon.Key, coupon => coupon.Whole ?? 0);
        if (coupons.SequenceEqual(Current.Coupons))
            return;
        Current.Coupons = coupons;
        OnChangedClimbingPassCoupon?.Invoke();
    }
}
