namespace MorvellanLogic;

/// <summary>
/// The saved state of the fight in progress: the stage, the round, and what was used and lost in
/// each turn.
/// </summary>
public sealed partial class CombatData
{
    public static CombatData? Instance => FightState.Current.Data;

    public static event Action? OnBeginTurnEvent;
    public static event Action<SpellCore>? OnSpellUsedEvent;
    public static event Action<SpellCore>? OnSpellUseBeginedEvent;
    public static event Action<SpellCore>? OnSpellActivatedEvent;

    public StageRuntime? stageRuntime;
    public int roundCounter = 1;

    /// <summary>The phase at which a loaded fight resumes.</summary>
    public ECombatTiming startTime;
    public List<CombatTurnHistory> histories = [];
    public Reward? reward;
    public bool isEnd;

    /// <summary>
    /// Whether everything that precedes the offer of the reward has been applied.
    /// </summary>
    public bool isSavedEnd;

    /// <summary>True until the fight is first played.</summary>
    public bool isFirst = true;
    public CombatSavePoint? savePoint;

    /// <summary>Whether the first draw is the scripted one of the combat tutorial.</summary>
    public bool DrawR3B2;

    public bool isGiveup;
    public int startHealth;

    /// <summary>Whether the result has been recorded, so that only the reward is left.</summary>
    public bool IsDecided => startTime == ECombatTiming.TURN_REWARD;

    CombatTurnHistory? Turn => histories.LastOrDefault();
    SpellBookCombat? Book => stageRuntime?.playerCombat?.SpellBook;

    public static CombatData Init(StageRuntime stage)
    {
        var data = new CombatData
        {
            stageRuntime = stage,
            histories = [new()],
            startHealth = Player.Health,
            reward = Reward.Init(),
        };
        data.Install();
        return data;
    }

    /// <summary>Makes this the fight in progress.</summary>
    public void Install() => FightState.Current.Data = this;

    public static void Clear() => FightState.Current.Data = null;

    /// <summary>Stores the state from which the fight can be restarted.</summary>
    public void SaveCombat()
    {
        if (stageRuntime != null)
            savePoint = new(
                Player.Instance is PlayerJourney,
                MorvellanJson.Write(Player.Instance),
                MorvellanJson.Write(stageRuntime)
            );
    }

    /// <summary>
    /// Restores the player and the stage from the save point and returns a new record of the fight.
    /// With loadRnds the same random numbers are drawn again, and the same orbs.
    /// </summary>
    public CombatData Restarted(bool loadRnds)
    {
        Analytics.LogEvent("c_RestartCombat", ("LoadRnds", $"{loadRnds}"));
        CustomAnalyticsManager.AddEventType(CustomAnalyticsEventType.Combat_Restart);
        var (isJourney, player, stage) = savePoint!;
        Player.Instance = isJourney
            ? MorvellanJson.Read<PlayerJourney>(player)
            : MorvellanJson.Read<Player>(player);
        Player.Instance.InvokeAll();
        PlayerJourney.StartTime();
        var restarted = Init(MorvellanJson.Read<StageRuntime>(stage));
        restarted.reward = reward;
        restarted.isFirst = false;
        restarted.DrawR3B2 = loadRnds && DrawR3B2;
        if (!loadRnds)
        {
            Player.ResetRandom();
            Player.Shuffle(restarted.Book!.unused, "셔플: 전투재시작 - 안쓴원소");
        }
        return restarted;
    }

    public static void BeginTurn()
    {
        if (Instance is not { stageRuntime: { } stage } data)
            return;
        data.histories.Add(new());
        if (TurnFlag(stage.BattleType) is { } flag)
            Player.AddFlag(flag, 1);
        OnBeginTurnEvent?.Invoke();
    }

    static string? TurnFlag(EStageType battle) =>
        battle switch
        {
            EStageType.Journey => "Turn_Battle",
            EStageType.JourneyElite => "Turn_EliteBattle",
            EStageType.JourneyBoss => "Turn_BossBattle",
            _ => null,
        };

    public static void EndTurn()
    {
        if (Instance is not { } data)
            return;
        if (data.Turn?.lostShield > 49)
            PlayerJourney.AchieveScore(EScore.GuardDamageOver50, 1);
        if (data.Turn?.usedElements.Count > 19)
            PlayerJourney.AchieveScore(EScore.ElementOneTurnUseOver20, 1);
        data.roundCounter++;
    }

    public static void OnLostHealth(Character character, int amount)
    {
        if (ActiveTurn is { } turn && character.IsPlayer)
            turn.lostHealth += amount;
    }

    public static void OnLostShield(Character character, int amount)
    {
        if (ActiveTurn is not { } turn || !character.IsPlayer)
            return;
        turn.lostShield += amount;
        Player.AddFlag("Damage", amount);
    }

    /// <summary>The current turn's history, or null once the fight has ended.</summary>
    static CombatTurnHistory? ActiveTurn => Instance is { isEnd: false } data ? data.Turn : null;

    public static void OnSpellUseBegined(SpellCore spell)
    {
        if (Instance is { isEnd: false })
            OnSpellUseBeginedEvent?.Invoke(spell);
    }

    public static void OnSpellActivated(SpellCore spell)
    {
        if (Instance is { isEnd: false })
            OnSpellActivatedEvent?.Invoke(spell);
    }

    public static void OnSpellUsed(SpellCore spell, List<SElement> elements)
    {
        if (ActiveTurn is not { } turn || Instance?.Book is not { } book)
            return;
        turn.usedSpells.Add((SpellDef.GetKey(spell.Id), book.GetSIdx(spell)));
        turn.usedElements.AddRange(elements.Select(element => element.ToKey()));
        OnSpellUsedEvent?.Invoke(spell);
    }

    public static bool HasCurrentCombat => Instance != null;
    public static int RoundCounter => Instance?.roundCounter ?? 0;
    public static StageRuntime? CurrentStage => Instance?.stageRuntime;
    public static EMapTile TileType => CurrentStage?.tileType ?? EMapTile.EMPTY;
    public static bool IsAtBoss => MorvellanGameUtil.IsBoss(TileType);

    public static bool IsEnd
    {
        get => Instance?.isEnd == true;
        set
        {
            if (Instance != null)
                Instance.isEnd = value;
        }
    }

    public static bool IsGiveup
    {
        get => Instance?.isGiveup == true;
        set
        {
            if (Instance != null)
                Instance.isGiveup = value;
        }
    }

    static IEnumerable<CombatTurnHistory> Histories => Instance?.histories ?? [];

    public static int LostHealth => Histories.Sum(turn => turn.lostHealth);
    public static int LostShield => Histories.Sum(turn => turn.lostShield);
    public static int LostHealthTurn => Instance?.Turn?.lostHealth ?? 0;
    public static int LostShieldTurn => Instance?.Turn?.lostShield ?? 0;
    public static int TotalUsedCount => Histories.Sum(turn => turn.usedSpells.Count);
    public static int UsedCountTurn => Instance?.Turn?.usedSpells.Count ?? 0;
    public static int ElementCountTurn => Instance?.Turn?.usedElements.Count ?? 0;

    /// <summary>The last card used in this turn.</summary>
    public static SpellCore? LastUsed =>
        Instance?.Turn?.usedSpells is [.., var (_, sidx)] ? Instance.Book?.GetSpell(sidx) : null;

    public static int GetUsedSpellCount(ESpellType type) =>
        IsEnd ? 0 : Histories.Sum(turn => turn.Count(type));

    public static int GetUsedSpellCountTurn(ESpellType type) => ActiveTurn?.Count(type) ?? 0;

    public static int GetUsedCount(SpellCore spell)
    {
        if (IsEnd || Instance?.Book is not { } book)
            return 0;
        int sidx = book.GetSIdx(spell);
        return Histories.Sum(turn => turn.usedSpells.Count(used => used.sidx == sidx));
    }

    /// <summary>The names of the used spells of a colour, in the order of their use.</summary>
    public static IEnumerable<string> GetUsedSpells(ESpellType type) =>
        Histories.SelectMany(turn => turn.OfType(type)).Select(used => SpellDef.GetKey(used.key));
}

/// <summary>What the player used and lost in one turn.</summary>
public sealed class CombatTurnHistory
{
    public int lostHealth;
    public int lostShield;

    /// <summary>The catalogue key and the book index of each used card.</summary>
    public List<(int key, int sidx)> usedSpells = [];
    public List<int> usedElements = [];

    public IEnumerable<(int key, int sidx)> OfType(ESpellType type) =>
        usedSpells.Where(used =>
            SpellManager.TryGetInfo(used.key, out var info) && info.type == type
        );

    public int Count(ESpellType type) => OfType(type).Count();
}

/// <summary>The player and the stage at the start of the fight, as JSON.</summary>
public sealed record CombatSavePoint(bool isJourney, string player, string stage);
