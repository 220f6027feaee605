/*
 * Keeps a running log of a new account's first game: which events came, how often, and how long
 * each lasted. SetNewUser starts the recording, and SetEndGameState writes the result and ends it;
 * outside that span the other calls record nothing. The tutorial and popup methods translate names
 * from the game into event types and pass them to AddEventType, which updates the counts and
 * times. Every recorded change sends the whole document again through UpdateDB, to one path per
 * user.
 */
using System.Diagnostics.CodeAnalysis;
using static MorvellanLogic.CustomAnalyticsEventType;

namespace MorvellanLogic;

/// <summary>
/// Records the steps of a new account's first game in one document, until that game ends.
/// </summary>
public static class CustomAnalyticsManager
{
    /// <summary>
    /// The names are stored as text in firstGameState, so renaming a member changes the data that
    /// is written.
    /// </summary>
    public enum GameState
    {
        None,
        Playing,
        Defeat,
        GiveUp,
        Win,
        GiveupAndBeginNewGame,
    }

    /// <summary>The document's fields.</summary>
    sealed class CustomAnalyticsData
    {
        /// <summary>
        /// Also part of the document's path, so records of different versions are kept apart.
        /// </summary>
        public readonly int analyticsVersion = 2;
        public readonly DateTime createTimestamp = WallClock.UtcNow;
        public readonly long createTime = MorvellanCoreUtil.GetCurrentJavaTimeStampUTC();
        public DateTime lastTimestamp = WallClock.UtcNow;
        /// <summary>
        /// None is never recorded as an event, so the time before the first event goes into
        /// totalPlayTimeMs but to no event's lead time.
        /// </summary>
        public string lastEventType = nameof(None);
        public int firstGameAct,
            firstGameLocation;
        public string firstGameState = nameof(GameState.Playing);
        public long totalPlayTimeMs;
        public readonly Dictionary<string, int> countByEventType = [];
        public readonly Dictionary<string, long> totalLeadTimeMsByEventType = [];
        public readonly List<string> sequenceOfEventType = [];
        /// <summary>
        /// Copied when the recording starts, so SetIntroVideoViewingTime must be called before
        /// SetNewUser to have an effect here.
        /// </summary>
        public float introVideoViewingTime = IntroVideoViewingTime;
    }

    /// <summary>
    /// Belongs to the current account's state, unlike the static IntroVideoViewingTime.
    /// </summary>
    sealed class State
    {
        /// <summary>Null while nothing is being recorded.</summary>
        public CustomAnalyticsData? analyticsData;
    }

    /// <summary>
    /// What the steps of each tutorial are called in the events. One name holds for all steps.
    /// </summary>
    static readonly Dictionary<string, string[]> tutorialSteps = new()
    {
        ["mapMoveTutorial"] = ["MovementOnMap"],
        ["combatTutorial"] = ["UseAttackSpell", "UseDefenseSpell", "EndTurn", "Elements"],
        ["rewardTutorial"] = ["CombatReward"],
        ["mapTutorial"] = ["GamePurpose", "KindOfTiles", "BlackMist"],
        ["combatEtherTutorial"] = ["CombatEther"],
    };

    static State Current => AccountState.Current.Get<State>();

    /// <summary>In seconds. It is known before there is an account.</summary>
    public static float IntroVideoViewingTime { get; private set; }

    public static void SetIntroVideoViewingTime(float time)
    {
        Log.Info($"SetIntroVideoViewingTime: {time}");
        IntroVideoViewingTime = time;
    }

    /// <summary>
    /// Turns false once SetEndGameState has closed the record, even if the session goes on.
    /// </summary>
    public static bool IsFirstConnection => Current.analyticsData != null;

    /// <summary>
    /// For a known account this drops any recording, and both AddEventType calls below then return
    /// at once.
    /// </summary>
    public static void SetNewUser(bool isNewUser)
    {
        Current.analyticsData = isNewUser ? new() : null;
        if (IntroVideoViewingTime > 0)
            AddEventType(ShownIntroVideo);
        AddEventType(CreatedAccount);
    }

    /// <summary>
    /// The time until the next event counts for the last event that had no suffix.
    /// </summary>
    public static void AddEventType(
        CustomAnalyticsEventType type,
        string param = "",
        bool addParamLoc = false
    )
    {
        if (Current.analyticsData is not { } data || type == None)
            return;
        // With act 2 and location 5, EventLocation becomes "EventLocation_2-5"; CutScene_Num_ with
        // the param "3" becomes "CutScene_Num_3".
        string name =
            type + (addParamLoc ? $"_{data.firstGameAct}-{data.firstGameLocation}" : "") + param;
        Log.Info("AddEventType: " + name);
        long interval = (long)(WallClock.UtcNow - data.lastTimestamp).TotalMilliseconds;
        data.sequenceOfEventType.Add(name);
        data.countByEventType[name] = data.countByEventType.GetValueOrDefault(name) + 1;
        // Creates the entry that later intervals are added to. The interval just measured belongs
        // to the previous event, so lastEventType must not change before it is booked.
        data.totalLeadTimeMsByEventType.TryAdd(name, 0);
        if (data.totalLeadTimeMsByEventType.ContainsKey(data.lastEventType))
            data.totalLeadTimeMsByEventType[data.lastEventType] += interval;
        data.totalPlayTimeMs += interval;
        data.lastTimestamp = WallClock.UtcNow;
        // If A comes at 0 s, a suffixed B at 3 s and C at 5 s, A receives 3 + 2 = 5 s and B stays
        // at 0.
        if (name == $"{type}")
            data.lastEventType = name;
        UpdateDB(data);
    }

    /// <summary>The location is an act and a count, such as "2-5".</summary>
    public static void SetLastLocation(string? location)
    {
        // Null or a text without a dash is ignored. Parts that are not numbers make int.Parse
        // throw.
        if (
            Current.analyticsData is not { } data
            || location?.Split('-') is not [var act, var count, ..]
        )
            return;
        Log.Info("SetLastLocation: " + location);
        // An act of 0 or less keeps the location set before.
        if (int.Parse(act) <= 0)
            return;
        (data.firstGameAct, data.firstGameLocation) = (int.Parse(act), int.Parse(count));
        UpdateDB(data);
    }

    public static void SetEndGameState(EGameEndType endType, bool beginNewGame = false)
    {
        if (Current.analyticsData is not { } data)
            return;
        Log.Info($"SetEndGameState: {endType}, beginNewGame: {beginNewGame}");
        // beginNewGame takes precedence over endType. Only a win or a defeat has a result event;
        // the other cases give None.
        var (state, result) = (beginNewGame, endType) switch
        {
            (true, _) => (GameState.GiveupAndBeginNewGame, None),
            (_, EGameEndType.Win) => (GameState.Win, GameResult_Win),
            (_, EGameEndType.Defeat) => (GameState.Defeat, GameResult_Defeat),
            _ => (GameState.GiveUp, None),
        };
        data.firstGameState = $"{state}";
        AddEventType(result);
        // AddEventType writes nothing for None, so this call is what saves the state of a run that
        // was given up.
        UpdateDB(data);
        // Must come last, because AddEventType needs the record. The write already sent holds its
        // own reference to the data.
        Current.analyticsData = null;
    }

    [SuppressMessage(
        "Style",
        "IDE0060",
        Justification = "The number of steps is part of the agreed interface."
    )]
    public static void ShowTutorial(string name, int idx, int count) =>
        AddTutorialEvent("Show", name, idx);

    [SuppressMessage(
        "Style",
        "IDE0060",
        Justification = "The number of steps is part of the agreed interface."
    )]
    public static void OnInteractionTutorial(string name, int idx, int count) =>
        AddTutorialEvent("Close", name, idx);

    /// <summary>
    /// These tutorials are reported only as shown, without steps. Other names map to None, which
    /// AddEventType drops.
    /// </summary>
    public static void OnNoInteractionTutorial(string name) =>
        AddEventType(
            name switch
            {
                "etherTutorial" => ShowTutorial_Ether,
                "combatRemainTutorial" => ShowTutorial_KeepElements,
                "rewardSpellTutorial" => ShowTutorial_RewardSpell,
                "rewardRelicTutorial" => ShowTutorial_RewardRelic,
                _ => None,
            }
        );

    public static void OnShowGamePopup(string name)
    {
        AddEventType(
            name switch
            {
                "CombatStart" => BeginTileEvent_Combat,
                "CombatStartElite" => BeginTileEvent_CombatElite,
                "CombatStartBoss" => BeginTileEvent_CombatBoss,
                "MerchantStart" => BeginTileEvent_Merchant,
                "EventStart" => BeginTileEvent_RandomEvent,
                "LakeStart" => BeginTileEvent_Lake,
                "TreasureStart" => BeginTileEvent_TreasureBox,
                "MyTurn" => Combat_MyTurn,
                "CombatEnd" or "CombatEndElite" or "CombatEndBoss" => Combat_Win,
                "CombatEndDefeat" => Combat_Defeat,
                _ => None,
            }
        );
        // A random event gives two entries. The second carries the location as a suffix, so the
        // time that follows still counts for BeginTileEvent_RandomEvent.
        if (name == "EventStart")
            AddEventType(EventLocation, addParamLoc: true);
    }

    /// <summary>
    /// "Show", "combatTutorial" and 2 give ShowTutorial_EndTurn. A tutorial with a single name
    /// ignores idx; otherwise an idx outside the list records nothing. Enum.Parse throws on an
    /// unknown name, so a new entry in tutorialSteps needs both a ShowTutorial_ and a
    /// CloseTutorial_ member in CustomAnalyticsEventType.
    /// </summary>
    static void AddTutorialEvent(string verb, string name, int idx)
    {
        if (IsFirstConnection && !tutorialSteps.ContainsKey(name))
            Log.Info("no name: " + name);
        if (
            tutorialSteps.TryGetValue(name, out var steps)
            && steps.ElementAtOrDefault(steps.Length == 1 ? 0 : idx) is { } step
        )
            AddEventType(Enum.Parse<CustomAnalyticsEventType>($"{verb}Tutorial_{step}"));
    }

    /// <summary>
    /// Takes the data as a parameter, so the write does not depend on Current, which may have been
    /// cleared by the time it runs.
    /// </summary>
    static void UpdateDB(CustomAnalyticsData data)
    {
        string path =
            $"CustomAnalytics/FirstGame/v{data.analyticsVersion}/{FirebaseDatabase.ID_PREFIX}{FirebaseDatabase.userID}";
        FirebaseDatabase.Send(() =>
            FirebaseApp.GetAppInstance().SetDocument(path, data, WriteStyle.Create)
        );
    }
}
