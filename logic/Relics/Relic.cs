namespace MorvellanLogic;

/// <summary>A relic that the player holds in the run.</summary>
public sealed class Relic : IActionCaster
{
    /// <summary>
    /// All relics in the order of their keys, snack relics last. The reward pools are filled in
    /// this order, so changing it changes what a seed gives. A relic without hooks is looked up by
    /// name in the rule that it affects.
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
    /// the relics of the run in progress by their keys, in the order in which they were gained
    /// </summary>
    public static readonly OrderedDictionary<int, Relic> liveRelics = [];

    static Relic[]? held;

    readonly Relic[] alone;

    Relic(int key)
    {
        this.key = key;
        id = RelicDef.GetKey(key);
        Info = RelicManager.GetInfo(id) with { self = this };
        alone = [this];
    }

    public string id { get; }
    public int key { get; }

    /// <summary>its counter</summary>
    public int value { get; internal set; }
    public bool isDisabled { get; internal set; }

    /// <summary>its entry, with itself in it</summary>
    public SRelic Info { get; }

    public static Relic? Find(string id) =>
        liveRelics.Count > 0 && liveRelics.TryGetValue(RelicDef.GetKey(id), out var relic)
            ? relic
            : null;

    /// <summary>
    /// These relics as they are now: who goes through them may gain or lose some on the way.
    /// </summary>
    public static Relic[] Held() => held ??= [.. liveRelics.Values];

    internal static void Enter(int key, int value)
    {
        liveRelics[key] = new(key) { value = value, isDisabled = Player.IsDisabledRelic(key) };
        held = null;
    }

    internal static void Leave(int key)
    {
        liveRelics.Remove(key);
        held = null;
    }

    /// <summary>the relics of another run</summary>
    internal static void Follow(Player? player)
    {
        liveRelics.Clear();
        held = null;
        foreach (var (key, value) in player?.relics ?? [])
            Enter(key, value);
    }

    /// <summary>
    /// Its effect starts, and nobody waits for its end. Between fights it starts from the relic.
    /// </summary>
    internal void ShowActivated(CharacterPlayer? player) => _ = PlayActivation(player);

    async Task PlayActivation(CharacterPlayer? player)
    {
        try
        {
            await ICombatScreen.Current.PlayEffect(
                "Activated",
                player ?? (IActionCaster)this,
                alone,
                default
            );
        }
        catch (Exception error)
        {
            MorvellanCoreUtil.LogError($"{id}: {error}");
        }
    }
}
