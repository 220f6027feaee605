namespace MorvellanLogic;

/// <summary>A relic that the player holds in the run.</summary>
public sealed class Relic : IActionCaster
{
    /// <summary>
    /// All relics in the order of their keys, snack relics last. The reward pools are filled in
    /// this order, so changing it changes what a seed gives. The rule of a relic without hooks
    /// stands where <see cref="RelicId"/> says.
    /// </summary>
    public static readonly List<SRelic> infos =
    [
        .. new[]
        {
            CommonRelics.All,
            RareRelics.All,
            GrandRelics.All,
            SpecialRelics.All,
            PetRelics.All,
            SnackRelics.All,
            DeprecatedRelics.All,
        }
            .SelectMany(group => group)
            .OrderBy(relic => relic.isSnackRelic)
            .ThenBy(relic => RelicDef.GetKey(relic.name)),
    ];

    /// <summary>
    /// The relics of the current run by key, in the order in which they were gained.
    /// </summary>
    public static OrderedDictionary<int, Relic> liveRelics => RunState.Current.LiveRelics;

    readonly Relic[] effectTargets;

    Relic(int key)
    {
        this.key = key;
        id = RelicDef.GetKey(key);
        Info = RelicManager.GetInfo(id) with { self = this };
        effectTargets = [this];
    }

    public string id { get; }
    public int key { get; }

    /// <summary>The relic's counter.</summary>
    public int value { get; internal set; }
    public bool isDisabled { get; internal set; }

    /// <summary>The catalogue entry, bound to this relic.</summary>
    public SRelic Info { get; }

    public static Relic? Find(string id) =>
        liveRelics.Count > 0 && liveRelics.TryGetValue(RelicDef.RequireKey(id), out var relic)
            ? relic
            : null;

    /// <summary>
    /// Returns a snapshot of the held relics, which is safe to iterate while relics are gained or
    /// lost.
    /// </summary>
    public static Relic[] Held() => RunState.Current.HeldRelics ??= [.. liveRelics.Values];

    /// <summary>
    /// Lets a preview change the relics' counters. Returns what brings back the real ones, which the
    /// preview must call before it ends.
    /// </summary>
    internal static Action SupposeValues()
    {
        var real = Array.ConvertAll(Held(), static relic => (relic, relic.value));
        return () =>
        {
            foreach (var (relic, value) in real)
                relic.value = value;
        };
    }

    internal static void Enter(int key, int value)
    {
        liveRelics[key] = new(key) { value = value, isDisabled = Player.IsDisabledRelic(key) };
        RunState.Current.HeldRelics = null;
    }

    internal static void Leave(int key)
    {
        liveRelics.Remove(key);
        RunState.Current.HeldRelics = null;
    }

    /// <summary>Replaces the held relics with those of the given run.</summary>
    internal static void Follow(Player? player)
    {
        liveRelics.Clear();
        RunState.Current.HeldRelics = null;
        foreach (var (key, value) in player?.relics ?? [])
            Enter(key, value);
    }

    /// <summary>
    /// Shows that the relic's rule has applied, without waiting for the effect.
    /// </summary>
    /// <param name="player">Null outside a fight.</param>
    internal void ShowActivated(CharacterPlayer? player)
    {
        if (player == null)
            IRunScreen.Current.ShowActivated(this);
        else
            ICombatScreen
                .Current.PlayEffect("Activated", player, effectTargets, default)
                .AsTask()
                .Forget();
    }
}
