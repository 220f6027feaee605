namespace MorvellanLogic;

/// A relic that the player holds in the run.
public sealed class Relic : IActionCaster
{
    /// the catalogue
    public static readonly List<SRelic> infos =
    [
        .. FirstRelics.All,
        .. HouseholdRelics.All,
        .. PurpleRelics.All,
        .. KeywordRelics.All,
        .. WayfarerRelics.All,
        .. TrinketRelics.All,
        .. PetRelics.All,
    ];

    /// the relics of the run in progress by their keys, in the order in which they were gained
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

    /// its counter
    public int value { get; internal set; }
    public bool isDisabled { get; internal set; }

    /// its entry, with itself in it
    public SRelic Info { get; }

    public static Relic? Find(string id) =>
        liveRelics.Count > 0 && liveRelics.TryGetValue(RelicDef.GetKey(id), out var relic)
            ? relic
            : null;

    /// These relics as they are now: who goes through them may gain or lose some on the way.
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

    /// the relics of another run
    internal static void Follow(Player? player)
    {
        liveRelics.Clear();
        held = null;
        foreach (var (key, value) in player?.relics ?? [])
            Enter(key, value);
    }

    /// Its effect starts, and nobody waits for its end. Between fights it starts from the relic.
    internal async void ShowActivated(CharacterPlayer? player)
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
