using static MorvellanLogic.EOption;
using static MorvellanLogic.PoolUnit;

namespace MorvellanLogic;

/// <summary>
/// The run's draw pools: three tiers of relics, and three tiers for each spell colour.
/// </summary>
public static class PoolManager
{
    /// <summary>The price range of each tier, without its upper bound.</summary>
    static readonly (int, int)[] spellPrices = [(45, 55), (70, 80), (95, 105)],
        relicPrices = [(160, 176), (195, 219), (291, 325)];

    internal sealed class State
    {
        public Pool[] relicPools = NewPools();

        /// <summary>Indexed by <see cref="ESpellType"/>, then by tier.</summary>
        public Pool[][] spellPools = NewSpellPools();

        /// <summary>From 0 to 4: scales how many spare copies a taken item brings in.</summary>
        public int fromAuxParameter = 1;
        public int priorityFilter = 1;

        /// <summary>The last snapshot, which serves again while nothing has changed.</summary>
        public PoolData Saved = new();
    }

    static State Current => RunState.Current.Pools;

    /// <summary>1 while the items of the starting pool are drawn first, otherwise 0.</summary>
    public static int priorityFilter
    {
        get => Current.priorityFilter;
        set => Current.priorityFilter = value;
    }

    static IEnumerable<Pool> Pools =>
        [.. Current.relicPools, .. Current.spellPools.SelectMany(pools => pools)];

    static List<PoolUnit> SpellUnits => Pool.UnitsOf(Current.spellPools.SelectMany(pools => pools));

    /// <summary>The spells that effects may create, listed once per copy.</summary>
    public static IEnumerable<string> CreatableSpells =>
        SpellUnits.Select(unit => SpellDef.GetKey(unit.id));

    public static IEnumerable<string> RemainRelics =>
        Current.relicPools.SelectMany(pool => pool.Remains).Select(RelicDef.GetKey);

    /// <summary>
    /// Fills the pools with everything that is not banned and can appear. The result is saved, so
    /// prices need not come from the run's generator.
    /// </summary>
    public static void ResetPool(
        ICollection<int> spellBanList,
        ICollection<int> relicBanList,
        bool clearOnly
    )
    {
        Clear();
        priorityFilter = 1;
        if (clearOnly)
            return;
        Current.fromAuxParameter = 4;
        for (int level = 0; level < 4; level++)
            if (Player.HasOption(Base_Lv1 + level))
                Current.fromAuxParameter = 3 - level;

        var spells = SpellManager
            .DrawableSpells.Where(name =>
                !IsBanned("Spell", name, spellBanList.Contains(SpellDef.GetKey(name)))
                && Player.IsAppearableSpell(name)
            )
            .Select(SpellManager.GetInfo);
        foreach (var spell in MorvellanCoreUtil.Shuffle(spells.ToList()))
            AddSpell(spell);
        foreach (var relic in Relic.infos)
            if (
                HasTags(relic)
                && !IsBanned(
                    "Relic",
                    relic.name,
                    relicBanList.Contains(RelicDef.GetKey(relic.name))
                )
                && Player.IsAppearableRelic(relic.name)
                && PoolOf(relic) is { } pool
            )
                pool.AddUnit(
                    NewUnit(
                        EType.Relic,
                        RelicDef.GetKey(relic.name),
                        relicPrices[Tier(relic.dropType)],
                        relic.startingPool
                    )
                );
        foreach (var pool in Pools)
            pool.Shuffle();
    }

    static void Clear()
    {
        Current.relicPools = NewPools();
        Current.spellPools = NewSpellPools();
    }

    static Pool[] NewPools() => [new(), new(), new()];

    static Pool[][] NewSpellPools() => [NewPools(), NewPools(), NewPools(), NewPools()];

    static bool IsBanned(string kind, string name, bool isBanned)
    {
        if (isBanned)
            MorvellanCoreUtil.Log($"{kind} in Ban List : {name}");
        return isBanned;
    }

    static bool HasTags(SRelic relic)
    {
        if (relic.dropType == EDropType.Deprecated)
            return false;
        if (relic.tags == null)
            MorvellanCoreUtil.LogError($"Relic: {relic.name} has null tags.");
        return relic.tags != null;
    }

    /// <summary>Spells below the top tier get two spare copies.</summary>
    static void AddSpell(SSpellInfo spell)
    {
        if (PoolOf(spell) is not { } pool)
            return;
        int key = SpellDef.GetKey(spell.name);
        var price = spellPrices[Tier(spell.dropType)];
        pool.AddUnit(NewUnit(EType.Spell, key, price, spell.startingPool));
        for (int spare = spell.dropType == EDropType.Top ? 0 : 2; spare > 0; spare--)
            pool.AddUnit(NewUnit(EType.Spell, key, price, false, ELocation.Auxiliary));
        pool.SetLimits(key, spell.max);
    }

    static PoolUnit NewUnit(
        EType type,
        int id,
        (int From, int To) price,
        bool isFirst,
        ELocation location = ELocation.Drawed
    ) =>
        new()
        {
            type = type,
            id = id,
            price = MorvellanCoreUtil.RandomRange(price.From, price.To),
            priority = isFirst ? 1 : 0,
            location = location,
        };

    static int Tier(EDropType dropType) => dropType - EDropType.Low;

    static Pool? PoolOf(SSpellInfo spell) =>
        spell.type == ESpellType.None
            ? null
            : PoolOf(Current.spellPools[(int)spell.type], spell.dropType);

    static Pool? PoolOf(SRelic relic) => PoolOf(Current.relicPools, relic.dropType);

    static Pool? PoolOf(Pool[] pools, EDropType dropType) =>
        dropType is EDropType.Low or EDropType.Mid or EDropType.Top ? pools[Tier(dropType)] : null;

    /// <summary>
    /// Draws up to count different spells, cycling through the colours. They stay reserved until
    /// the offer is closed.
    /// </summary>
    public static List<string> GetSpells(int count, ESpellSelectFilter filter)
    {
        int[] colours = [.. Colours(filter)];
        int next = colours.Length;
        List<int> drawn = [];
        for (int i = 0; i < count; i++, next++)
        {
            if (next == colours.Length)
            {
                Player.Shuffle(colours, "셔플: PoolManager - GetSpells");
                next = 0;
            }
            Draw(
                [
                    .. colours[next..]
                        .Concat(colours[..next])
                        .SelectMany(colour =>
                            AllowedPools(Current.spellPools[colour], filter, "마법진 POOL")
                        ),
                ],
                drawn
            );
        }
        return drawn.ConvertAll(SpellDef.GetKey);
    }

    /// <summary>Draws up to count different relics with their prices.</summary>
    public static List<(string Relic, int Price)> GetRelics(int count, ESpellSelectFilter filter)
    {
        List<int> drawn = [];
        List<(string, int)> relics = [];
        for (int i = 0; i < count; i++)
            if (Draw(AllowedPools(Current.relicPools, filter, "유물 POOL"), drawn) is { } unit)
                relics.Add((RelicDef.GetKey(unit.id), unit.price));
        return relics;
    }

    static IEnumerable<int> Colours(ESpellSelectFilter filter)
    {
        var colours = Enumerable.Range(0, Current.spellPools.Length);
        var asked = colours.Where(colour =>
            filter.HasFlag((ESpellSelectFilter)((int)ESpellSelectFilter.Red << colour))
        );
        return asked.Any() ? asked : colours;
    }

    /// <summary>The pools that the filter allows, in the order in which to try them.</summary>
    static Pool[] AllowedPools(Pool[] pools, ESpellSelectFilter filter, string comment)
    {
        var (low, mid, top) = (pools[0], pools[1], pools[2]);
        if (!filter.HasFlag(ESpellSelectFilter.ExceptTop))
            return [top];
        if (filter.HasFlag(ESpellSelectFilter.ExceptMid))
            return [low];
        if (filter.HasFlag(ESpellSelectFilter.ExceptLow))
            return [mid];
        low.ShuffleIfEmpty();
        mid.ShuffleIfEmpty();
        float lows = low.Count(priorityFilter),
            all = lows + mid.Count(priorityFilter);
        return all == 0 || Player.Random(comment) < lows / all ? [low, mid] : [mid, low];
    }

    static PoolUnit? Draw(Pool[] pools, List<int> drawn)
    {
        foreach (var pool in pools)
            if (pool.DrawItem(priorityFilter, drawn) is { } unit)
            {
                drawn.Add(unit.id);
                return unit;
            }
        return null;
    }

    /// <summary>
    /// Removes a taken spell. Spare copies that share its tags enter the pools in the next act.
    /// </summary>
    public static bool RemoveSpell(string id) =>
        SpellManager.TryGetInfo(id, out var spell)
        && Take(PoolOf(spell), SpellDef.GetKey(id), spell.tags);

    public static bool RemvoeRelic(string id) =>
        RelicManager.TryGetInfo(id, out var relic)
        && Take(PoolOf(relic), RelicDef.GetKey(id), relic.tags);

    static bool Take(Pool? pool, int id, Dictionary<ESpellTag, int>? tags)
    {
        if (pool?.RemoveUnit(id) != true)
            return false;
        FromAuxiliary(tags);
        return true;
    }

    static void FromAuxiliary(Dictionary<ESpellTag, int>? target)
    {
        if (target == null)
            return;
        OrderedDictionary<ESpellTag, List<(PoolUnit Unit, Pool Pool)>> spares = [];
        foreach (var pool in Pools)
        foreach (var unit in pool[ELocation.Auxiliary])
        foreach (var (tag, _) in unit.Tags ?? [])
        {
            if (!spares.TryGetValue(tag, out var list))
                spares[tag] = list = [];
            list.Add((unit, pool));
        }
        foreach (var list in spares.Values)
            Player.Shuffle(list, "셔플: PoolManager - FromAuxiliary");
        foreach (var (tag, weight) in target)
            if (spares.TryGetValue(tag, out var list))
                foreach (var (unit, pool) in list.Take(SpareCount(weight)))
                    pool.MoveTo(unit, ELocation.Reserved);
    }

    /// <summary>Rounds at random: the fractional part is the chance of rounding down.</summary>
    static int SpareCount(int weight)
    {
        float spares = (Current.fromAuxParameter + 1) / 5f * weight;
        int whole = (int)MathF.Floor(spares);
        return Player.Range((float)whole, whole + 1, "") > spares ? whole + 1 : whole;
    }

    /// <summary>
    /// Closes the open offers, so that the items not taken can be drawn again later.
    /// </summary>
    public static void FlushDrawReserved()
    {
        foreach (var pool in Pools)
            pool.MoveAll(ELocation.DrawReserved, ELocation.Drawed);
    }

    /// <summary>Adds the reserved spare copies to the draw at the start of an act.</summary>
    public static void FlushAuxiliary()
    {
        foreach (var pool in Pools)
            pool.MoveAll(ELocation.Reserved, ELocation.Undrawed, randomPos: true);
    }

    /// <summary>Returns a snapshot of the pools, which must not be changed.</summary>
    public static PoolData Serialize()
    {
        var now = new PoolData
        {
            priorityFilter = priorityFilter,
            fromAuxParameter = Current.fromAuxParameter,
            spellUnits = SpellUnits,
            relicUnits = Pool.UnitsOf(Current.relicPools),
        };
        return Current.Saved.Matches(now) ? Current.Saved : Current.Saved = now.Copy();
    }

    /// <summary>Skips items that are no longer in a catalogue or in a drawable tier.</summary>
    /// <summary>Passes over empty entries, which a save edited by hand may hold.</summary>
    public static void Deserialize(PoolData data)
    {
        Clear();
        priorityFilter = data.priorityFilter;
        Current.fromAuxParameter = data.fromAuxParameter;
        foreach (var saved in data.spellUnits.OfType<PoolUnit>())
            if (SpellManager.TryGetInfo(saved.id, out var spell))
            {
                Restore(saved, EType.Spell, PoolOf(spell));
                PoolOf(spell)?.SetLimits(saved.id, spell.max);
            }
            else
                WarnUnknown(saved, EType.Spell);
        foreach (var saved in data.relicUnits.OfType<PoolUnit>())
            if (RelicManager.TryGetInfo(RelicDef.GetKey(saved.id), out var relic))
                Restore(saved, EType.Relic, PoolOf(relic));
            else
                WarnUnknown(saved, EType.Relic);
    }

    static void Restore(PoolUnit saved, EType type, Pool? pool)
    {
        var unit = saved.Copy();
        unit.type = type;
        if (Enum.IsDefined(unit.location))
            pool?.AddUnit(unit);
    }

    static void WarnUnknown(PoolUnit saved, EType type) =>
        MorvellanCoreUtil.LogWarning($"Unknown {type} in the saved pools: {saved.id}");
}
