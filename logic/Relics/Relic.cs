namespace MorvellanLogic;

/// A relic that the player holds in the run.
public sealed class Relic : IActionCaster
{
    public static readonly Dictionary<int, Relic> liveRelics = [];

    public Relic(string id)
    {
        this.id = id;
        Info = RelicManager.GetInfo(id) with { self = this };
    }

    public string id { get; }
    public int key => RelicDef.GetKey(id);

    /// its counter
    public int value { get; internal set; }
    public bool isDisabled { get; internal set; }

    /// its entry, with itself in it
    public SRelic Info { get; }
}
