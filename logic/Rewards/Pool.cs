using System.Text.Json.Serialization;
using static MorvellanLogic.PoolUnit.ELocation;

namespace MorvellanLogic;

/// <summary>One copy of a spell or relic that a run can find.</summary>
public sealed class PoolUnit
{
    public enum EType
    {
        Spell,
        Relic,
    }

    public enum ELocation
    {
        /// <summary>
        /// Taken by the player, or removed because the limit of copies is reached.
        /// </summary>
        Removed,

        /// <summary>Waiting to be drawn, in order.</summary>
        Undrawed,

        /// <summary>Offered and not taken; reshuffled when no undrawn unit is left.</summary>
        Drawed,

        /// <summary>A spare copy outside the draw.</summary>
        Auxiliary,

        /// <summary>A spare copy that enters the draw in the next act.</summary>
        Reserved,

        /// <summary>Part of an open offer.</summary>
        DrawReserved,
    }

    [JsonIgnore]
    public EType type;
    public int id;
    public int price;

    /// <summary>1 for items of the starting pool, otherwise 0.</summary>
    public int priority;
    public ELocation location;

    /// <summary>
    /// The item's tags. Taking an item makes others with the same tags more common.
    /// </summary>
    public Dictionary<ESpellTag, int>? Tags =>
        type == EType.Relic ? RelicManager.GetInfo(id).tags
        : SpellManager.TryGetInfo(id, out var spell) ? spell.tags
        : null;

    public bool Matches(PoolUnit other) =>
        (id, price, priority, location) == (other.id, other.price, other.priority, other.location);

    public PoolUnit Copy() => (PoolUnit)MemberwiseClone();
}

/// <summary>The units of one kind and tier, in one list per location.</summary>
public sealed class Pool
{
    static readonly PoolUnit.ELocation[] savedOrder =
    [
        Undrawed,
        Drawed,
        Auxiliary,
        Removed,
        Reserved,
        DrawReserved,
    ];

    readonly List<PoolUnit>[] places =
    [
        [],
        [],
        [],
        [],
        [],
        [],
    ];
    readonly OrderedDictionary<int, List<PoolUnit>> units = [];

    /// <summary>
    /// How many copies of an id may be taken or offered at once. The default is 1.
    /// </summary>
    readonly Dictionary<int, int> unitLimits = [];

    public IReadOnlyList<PoolUnit> this[PoolUnit.ELocation place] => places[(int)place];

    public IEnumerable<PoolUnit> AllUnits => UnitsOf([this]);

    /// <summary>The units of all these pools, in the order in which they are saved.</summary>
    public static List<PoolUnit> UnitsOf(IEnumerable<Pool> pools)
    {
        List<PoolUnit> units = [];
        foreach (var pool in pools)
        foreach (var place in savedOrder)
            units.AddRange(pool.places[(int)place]);
        return units;
    }

    /// <summary>The ids that still have a copy that is not removed.</summary>
    public IEnumerable<int> Remains =>
        units.Where(entry => Count(entry.Key, Removed) < entry.Value.Count).Select(e => e.Key);

    public bool IsEmpty => this[Undrawed].Count == 0 && this[Drawed].Count == 0;

    /// <summary>Counts the undrawn units with at least this priority.</summary>
    public int Count(int priorityFilter) =>
        this[Undrawed].Count(unit => unit.priority >= priorityFilter);

    public void AddUnit(PoolUnit unit)
    {
        places[(int)unit.location].Add(unit);
        if (!units.TryGetValue(unit.id, out var copies))
            units[unit.id] = copies = [];
        copies.Add(unit);
    }

    public void SetLimits(int id, int limits)
    {
        if (units.ContainsKey(id))
            unitLimits[id] = limits;
    }

    /// <summary>
    /// Reserves the next unit for an offer, preferring high priority and skipping the ids in
    /// excepts.
    /// </summary>
    public PoolUnit? DrawItem(int priorityFilter, List<int> excepts)
    {
        ShuffleIfEmpty();
        for (int priority = priorityFilter; priority >= 0; priority--)
            foreach (var unit in this[Undrawed])
                if (
                    unit.priority >= priority
                    && !excepts.Contains(unit.id)
                    && Count(unit.id, Removed) + Count(unit.id, DrawReserved) < Limit(unit.id)
                )
                {
                    MoveTo(unit, DrawReserved);
                    return unit;
                }
        return null;
    }

    public void MoveTo(PoolUnit unit, PoolUnit.ELocation location, bool randomPos = false)
    {
        if (unit.location == location)
            return;
        places[(int)unit.location].Remove(unit);
        unit.location = location;
        var place = places[(int)location];
        // A random position is never the last one, unless the list is empty.
        place.Insert(randomPos ? Player.Range(0, place.Count, "") : place.Count, unit);
    }

    public void MoveAll(
        PoolUnit.ELocation from,
        PoolUnit.ELocation location,
        bool randomPos = false
    )
    {
        foreach (var unit in this[from].ToArray())
            MoveTo(unit, location, randomPos);
    }

    /// <summary>
    /// Removes one copy, preferably an offered one. Reaching the limit removes all copies.
    /// </summary>
    public bool RemoveUnit(int id)
    {
        // Only the order within each location survives a load, so no other order may decide.
        var copies = AllUnits.Where(unit => unit.id == id).ToList();
        var taken =
            copies.Find(unit => unit.location == DrawReserved)
            ?? copies.Find(unit => unit.location == Drawed)
            ?? copies.Find(unit => unit.location == Undrawed);
        if (taken == null)
            return false;
        MoveTo(taken, Removed);
        if (Count(id, Removed) >= Limit(id))
            foreach (var unit in copies)
                MoveTo(unit, Removed);
        return true;
    }

    /// <summary>Shuffles the drawn units back into the draw.</summary>
    public void Shuffle()
    {
        Player.Shuffle(places[(int)Drawed], "셔플 : 버려진거");
        MoveAll(Drawed, Undrawed);
    }

    public void ShuffleIfEmpty()
    {
        if (this[Undrawed].Count == 0)
            Shuffle();
    }

    int Limit(int id) => unitLimits.GetValueOrDefault(id, 1);

    int Count(int id, PoolUnit.ELocation place) => units[id].Count(unit => unit.location == place);
}
