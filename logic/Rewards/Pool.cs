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
        /// <summary>taken by the player, or out because enough of its kind are</summary>
        Removed,

        /// <summary>waiting, in the order in which they will be drawn</summary>
        Undrawed,

        /// <summary>seen and left; back when nothing waits any more</summary>
        Drawed,

        /// <summary>a spare copy</summary>
        Auxiliary,

        /// <summary>a spare copy that comes in with the next act</summary>
        Reserved,

        /// <summary>in an offer that is still open</summary>
        DrawReserved,
    }

    [JsonIgnore]
    public EType type;
    public int id;
    public int price;

    /// <summary>1 for what belongs to the first acts</summary>
    public int priority;
    public ELocation location;

    /// <summary>What the spell or relic is about. A run finds more of what it takes.</summary>
    public Dictionary<ESpellTag, int>? Tags =>
        type == EType.Relic ? RelicManager.GetInfo(id).tags
        : SpellManager.TryGetInfo(id, out var spell) ? spell.tags
        : null;

    public PoolUnit Copy() => (PoolUnit)MemberwiseClone();
}

/// <summary>
/// What a run can find of one kind and tier. Each unit stands in the list of its place.
/// </summary>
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

    /// <summary>how many copies of an id may be out at once, unless it is one</summary>
    readonly Dictionary<int, int> unitLimits = [];

    public IReadOnlyList<PoolUnit> this[PoolUnit.ELocation place] => places[(int)place];

    public IEnumerable<PoolUnit> AllUnits => savedOrder.SelectMany(place => this[place]);

    /// <summary>the ids of which not all is taken</summary>
    public IEnumerable<int> Remains =>
        units.Where(entry => Count(entry.Key, Removed) < entry.Value.Count).Select(e => e.Key);

    public bool IsEmpty => this[Undrawed].Count == 0 && this[Drawed].Count == 0;

    /// <summary>how many wait that have at least this priority</summary>
    public int Count(int priorityFilter) =>
        this[Undrawed].Count(unit => unit.priority >= priorityFilter);

    public void AddUnit(PoolUnit unit)
    {
        places[(int)unit.location].Add(unit);
        if (!units.TryGetValue(unit.id, out var copies))
            units[unit.id] = copies = [];
        copies.Add(unit);
    }

    public void SetLimits(int id, int limits) => unitLimits[id] = limits;

    /// <summary>
    /// Offers the next unit. Those with the highest priority come first, and none of the ids in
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
        // It never comes last, unless it comes alone.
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
    /// Takes a copy out, the one that was offered first. With enough of them out, the rest go too.
    /// </summary>
    public bool RemoveUnit(int id)
    {
        if (
            !units.TryGetValue(id, out var copies)
            || (
                copies.Find(unit => unit.location == DrawReserved)
                ?? copies.Find(unit => unit.location == Drawed)
                ?? copies.Find(unit => unit.location == Undrawed)
            )
                is not { } taken
        )
            return false;
        MoveTo(taken, Removed);
        if (Count(id, Removed) >= Limit(id))
            foreach (var unit in copies)
                MoveTo(unit, Removed);
        return true;
    }

    /// <summary>What was seen and left waits again, in a new order.</summary>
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
