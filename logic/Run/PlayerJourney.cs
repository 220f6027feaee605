using static MorvellanLogic.EOption;
using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>The player of a full run, as opposed to a prologue stage.</summary>
public partial class PlayerJourney : Player
{
    const int RuneSlots = 12,
        SnackSlots = 6,
        ExtraPicks = 2;

    /// <summary>Null once the intro is over.</summary>
    public IntroData? intro;
    public ScoreData? score;
    public EPet pet;
    public int gold = 100;

    /// <summary>Milliseconds played up to the last time mark.</summary>
    public double elapsed;

    /// <summary>The snack id of each slot: 0 if the slot is empty, -1 if it is locked.</summary>
    public int[]? firstEquippedSnacks = new int[SnackSlots];
    public int[]? snacks = new int[SnackSlots];
    public List<int>? createdSnacksInGame;

    // The choices made before the run.
    public List<int>? startSpellList = [];
    public List<int>? banSpellList = [];
    public List<int>? banRelicList = [];
    public int maxBanSpellSlots;
    public int maxBanRelicSlots;

    long? gameStartTime;

    public PlayerJourney()
    {
        flags["DecomposeCost"] = decomposeCost;
        foreach (var (flag, cost) in reinforceCosts)
            flags[flag] = cost;
    }

    public PlayerJourney(PlayerJourney player)
        : base(player)
    {
        gold = player.gold;
        firstEquippedSnacks = player.firstEquippedSnacks?.ToArray();
        snacks = player.snacks?.ToArray();
        startSpellList = player.startSpellList?.ToList();
        banSpellList = player.banSpellList?.ToList();
        banRelicList = player.banRelicList?.ToList();
    }

    public static event Action? OnGold;
    public static event Action? OnAct;
    public static event Action? OnDead;

    /// <summary>The current player, or null outside a full run.</summary>
    public static PlayerJourney? JInstance => Instance as PlayerJourney;

    static PlayerJourney? WritableJourney => Writable as PlayerJourney;

    public override void InvokeAll()
    {
        base.InvokeAll();
        OnGold?.Invoke();
        OnAct?.Invoke();
    }

    /// <summary>Counts from 0, and is -1 before the first act.</summary>
    public static int Act
    {
        get => HasFlag("Act") ? GetFlagValue("Act") : -1;
        set
        {
            SetFlag("Act", value);
            OnAct?.Invoke();
        }
    }

    public static int Gold
    {
        get => JInstance?.gold ?? 0;
        set
        {
            if (WritableJourney is not { } journey || value == journey.gold)
                return;
            int change = value - journey.gold;
            journey.gold = Math.Max(0, value);
            OnGold?.Invoke();
            if (change > 0)
            {
                ClientData.ClearQuest(QuestType.GainGold, change);
                AchievementManager.SetAchievement(EAchievement.OverNGold, value);
            }
            PlayRecordManager.Report(change > 0 ? "c_GainGold" : "c_UseGold", ("changes", change));
        }
    }

    /// <summary>Replaces the current run with a new one that has the equipped pet.</summary>
    public static void StartGame(PlayerCostume costume)
    {
        var pet = ClientData.PetEquipped;
        Start(new() { pet = pet }, costume, pet == EPet.None ? [] : [$"pet{pet}"]);
    }

    /// <summary>
    /// Starts a run from the default costume plus the account's bonuses, without a pet.
    /// </summary>
    public static void StartGame(int bonusHealth, int bonusPower, int bonusResist)
    {
        var costume = new PlayerCostume();
        costume.Add(bonusHealth, bonusPower, bonusResist);
        Start(new(), costume, []);
    }

    static void Start(PlayerJourney journey, PlayerCostume costume, string[] petRelics)
    {
        journey.relics =
        [
            .. petRelics.Select(New),
            (RelicDef.RequireKey(BasicStatsPower), costume.power),
            (RelicDef.RequireKey(BasicStatsResist), costume.resist),
            .. costume.relics.Select(New),
        ];
        journey.spells = costume.spells.ConvertAll(SpellDef.GetKey);
        journey.runes = [.. Enumerable.Repeat((RuneDef.KEY_EMPTY, 0), RuneSlots)];
        journey.gold = costume.gold;
        journey.health = journey.healthMax = costume.healthMax;
        Clear();
        Instance = journey;
        journey.InvokeAll();
        SetFlag("UnlockableCount", ExtraPicks);

        static (int, int) New(string relic) =>
            (RelicDef.RequireKey(relic), RelicManager.GetInfo(relic).initValue);
    }

    public static void StartAct(int act)
    {
        Act = act;
        if (act >= 0)
        {
            TakeToll(TollFee_Lv1, .2f);
            TakeToll(TollFee_Lv2, 1);
        }
        SetFlag("UnlockableCount", ExtraPicks);
    }

    static void TakeToll(EOption option, float part) =>
        Penalize(option, new() { Gold = (int)(part * Gold) });

    public static double Elapsed =>
        JInstance is { } journey ? journey.elapsed + journey.MillisecondsSinceMark : 0;

    /// <summary>
    /// Uses timestamps, so that changing the device's time does not change play time.
    /// </summary>
    double MillisecondsSinceMark =>
        gameStartTime is { } start
            ? Math.Floor(WallClock.Provider.GetElapsedTime(start).TotalMilliseconds)
            : 0;

    public static void StartTime()
    {
        if (WritableJourney is { } journey)
            journey.gameStartTime = WallClock.Provider.GetTimestamp();
    }

    public static void UpdateTimeAndLastRec(string loc)
    {
        if (WritableJourney is not { } journey)
            return;
        double span = journey.MillisecondsSinceMark;
        journey.elapsed += span;
        StartTime();
        ClientData.UpdatePlayTime(span);
        ClientData.UpdateLastLoc(loc);
        ClientData.UpdateLastElementCount(Elements);
    }
}
