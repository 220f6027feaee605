namespace MorvellanLogic;

/// <summary>
/// The saved state of a run. The static members act on the current run; without one they return
/// defaults and change nothing.
/// </summary>
public partial class Player
{
    const int MaxEther = 999;

    public int health = 80;
    public int healthMax = 80;

    /// <summary>
    /// The number of rainbow orbs, each of which a fight holds as an object. A save edited by hand
    /// may say a million.
    /// </summary>
    public int etherCount
    {
        get;
        set => field = Math.Clamp(value, 0, MaxEther);
    }
    public List<int> spells = [];
    public List<(int key, int value)> relics = [];

    /// <summary>All rune slots, including empty ones.</summary>
    public List<(int key, int rank)> runes = [];
    public DifficultyData? difficulty;
    public Dictionary<string, int> flags = [];
    public long gameId;
    public int seasonId;
    public RandomGenerator randomGenerator = new();

    public Player() { }

    /// <summary>Copies health, belongings and flags, and shares the random generator.</summary>
    public Player(Player player)
    {
        health = player.health;
        healthMax = player.healthMax;
        etherCount = player.etherCount;
        spells = [.. player.spells];
        relics = [.. player.relics];
        runes = [.. player.runes];
        flags = new(player.flags);
        randomGenerator = player.randomGenerator;
    }

    /// <summary>
    /// The current player. Assigning one keeps the rest of the run, such as the pools; call <see
    /// cref="Clear"/> first to begin another run.
    /// </summary>
    public static Player? Instance
    {
        get => RunState.Current.Player;
        set
        {
            RunState.Current.Player = value;
            Relic.Follow(value);
        }
    }

    public static event Action? OnHealth;
    public static event Action? OnElementChanged;
    public static event Action? OnSpellChanged;
    public static event Action? OnRelicChanged;
    public static event Action? OnRuneChanged;
    public static event Action? OnDifficultyChanged;

    /// <summary>Drops the run with everything that belongs to it, including its fight.</summary>
    public static void Clear() => RunState.Reset();

    public static bool IsDead() => Health < 1;

    /// <summary>Raises every change event.</summary>
    public virtual void InvokeAll()
    {
        MorvellanCoreUtil.Log("Invoke All");
        OnHealth?.Invoke();
        OnElementChanged?.Invoke();
        OnSpellChanged?.Invoke();
        OnRelicChanged?.Invoke();
        OnRuneChanged?.Invoke();
        OnDifficultyChanged?.Invoke();
    }

    public static int Health
    {
        get => Instance?.health ?? 0;
        set
        {
            if (Writable is not { } player)
                return;
            player.health = Math.Clamp(value, 0, player.healthMax);
            OnHealth?.Invoke();
        }
    }

    public static int HealthMax
    {
        get => Instance?.healthMax ?? 0;
        set
        {
            if (Writable is not { } player)
                return;
            player.healthMax = Math.Max(value, 1);
            player.health = Math.Min(player.health, player.healthMax);
            OnHealth?.Invoke();
        }
    }

    public static int EtherCount
    {
        get => Instance?.etherCount ?? 0;
        set => Writable?.SetEtherCount_Internal(value);
    }

    protected virtual void SetEtherCount_Internal(int value)
    {
        etherCount = value;
        OnElementChanged?.Invoke();
    }

    public static bool HasFlag(string flag) => Instance?.flags.ContainsKey(flag) == true;

    public static bool HasFlag(string flag, int value) =>
        Instance?.flags.TryGetValue(flag, out int held) == true && held >= value;

    public static int GetFlagValue(string flag) => Instance?.flags.GetValueOrDefault(flag) ?? 0;

    public static void AddFlag(string flag, int value) => SetFlag(flag, GetFlagValue(flag) + value);

    public static void SetFlag(string flag, int value)
    {
        if (Writable is { } player)
            player.flags[flag] = value;
    }

    public static void DelFlag(string flag) => Writable?.flags.Remove(flag);

    public static void GenerateGameId()
    {
        if (Writable is { } player)
            player.gameId = MorvellanCoreUtil.GetCurrentMillisecondsInUTC();
    }

    public static long GetGameId() => Instance?.gameId ?? 0;

    public static void SetSeasonId()
    {
        if (Writable is { } player)
            player.seasonId = ClientData.SeasonId;
    }

    public static int GetSeasonId() => Instance?.seasonId ?? 0;
}
