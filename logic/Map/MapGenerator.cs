using static MorvellanCore.EMapTile;
using static MorvellanCore.MorvellanCoreUtil;

namespace MorvellanLogic;

/// <summary>
/// Fills the tiles of a map, phase by phase. Shuffles are unseeded, because the map is saved whole;
/// only the draws through <see cref="Player"/> move the run's generator.
/// </summary>
abstract class MapGenerator
{
    protected readonly MapData map;
    protected readonly MapRule rule;

    /// <summary>The groups and the tiles within each are in random order.</summary>
    protected readonly List<List<MapTileData>> groups;
    readonly List<MapTileData> bridgeTiles;
    readonly List<MapTileData> placed = [];

    protected MapGenerator(MapData map, MapRule rule)
    {
        (this.map, this.rule) = (map, rule);
        groups = Shuffle(
            map.Tiles.Where(tile => tile.GroupId >= 0)
                .GroupBy(tile => tile.GroupId, (_, tiles) => Shuffle(tiles.ToList()))
                .ToList()
        );
        bridgeTiles = [.. map.Tiles.Where(tile => tile.Position.y == map.GetLastY())];
    }

    public static MapGenerator For(MapData map, MapRule rule) =>
        rule.IsByGroup ? new GroupMapGenerator(map, rule) : new ScatterMapGenerator(map, rule);

    public void Generate()
    {
        (string Name, Action Deploy)[] phases =
        [
            ("VOID", DeployVoids),
            ("Bridges", DeployBridges),
            ("Canals", DeployCanals),
            ("Lakes", DeployLakes),
            ("Tresures", DeployTreasures),
            ("Elites", DeployElites),
            ("Battles", DeployBattles),
            ("Forests", DeployForests),
        ];
        foreach (var (name, deploy) in phases)
        {
            deploy();
            MorvellanCoreUtil.Log($"Map: Deploying {name} is Complete.");
        }
        if (Player.HasOption(EOption.Secrecy_Lv2))
        {
            Disguise(LAKE, "은폐 - 호수");
            Disguise(SHOP, "은폐 - 상점");
            Disguise(TREASURE, "은폐 - 보물상자");
        }
        DeployEvents();
    }

    protected abstract void DeployVoids();
    protected abstract void DeployCanals();
    protected abstract void DeployLakes();
    protected abstract void DeployTreasures();
    protected abstract void DeployElites();
    protected abstract void DeployBattles();
    protected abstract void DeployForests();

    /// <summary>Removes all but one or two tiles of the widest row.</summary>
    void DeployBridges()
    {
        var candidates = Shuffle(bridgeTiles)
            .FindAll(tile =>
                map.GetNeighbor(tile).Any(next => next.GroupId >= 0 && next.Type != VOID)
            );
        List<MapTileData> chosen = [];
        Spread(candidates, rule.Bridges, rule.BridgeGap, chosen, chosen.Add);
        foreach (var tile in bridgeTiles.Except(chosen))
            tile.Type = VOID;
        foreach (var (index, tile) in chosen.Index())
            Place(
                tile,
                index == 0 ? LAKE
                    : RandomRange(0, 2) == 0 ? TREASURE
                    : SHOP
            );
    }

    void Disguise(EMapTile type, string label)
    {
        foreach (var tile in Placed(type).Except(bridgeTiles))
            if (Player.Random(label) < .5f)
                tile.HideTo = Player.Random("") < .5f ? FIELD : FOREST;
    }

    /// <summary>Makes the apex a battle and every tile that is left a field.</summary>
    void DeployEvents()
    {
        map.BattleTiles.Add(map.Apex.SiblingIdx);
        map.Apex.Type = FOREST;
        foreach (var tile in groups.SelectMany(Empty))
        {
            tile.Type = FIELD;
            if (!map.IsBattleTile(tile))
                map.EventTiles.Add(tile.SiblingIdx);
        }
        foreach (var tile in map.GetBattleTiles())
            tile.State |= EMapTileState.BATTLE;
    }

    /// <summary>Without a tile the placement is skipped.</summary>
    protected void Place(MapTileData? tile, EMapTile type)
    {
        if (tile == null)
        {
            MorvellanCoreUtil.Log($"Map: No room for {type}.");
            return;
        }
        tile.Type = type;
        placed.Add(tile);
        if (type == ELITE)
            tile.State |= EMapTileState.BATTLE;
        if (type == CANAL)
            map.CanalTiles.Add(tile.SiblingIdx);
    }

    /// <summary>
    /// Takes candidates that are more than the gap away from the others. The gap shrinks after
    /// every search; once no candidate is left, the rest is skipped.
    /// </summary>
    protected static void Spread(
        IEnumerable<MapTileData> candidates,
        int count,
        int gap,
        IEnumerable<MapTileData> others,
        Action<MapTileData> take
    )
    {
        for (; count > 0; gap = Math.Max(gap - 1, 0))
            if (candidates.FirstOrDefault(tile => IsApart(tile, others, gap)) is { } found)
            {
                take(found);
                count--;
            }
            else if (gap == 0)
            {
                MorvellanCoreUtil.Log($"Map: No room for {count} more.");
                return;
            }
    }

    protected static bool IsApart(MapTileData tile, IEnumerable<MapTileData> others, int gap) =>
        others.All(other => MapData.GetAbsDistance(tile, other) > gap);

    /// <summary>Follows later placements.</summary>
    protected IEnumerable<MapTileData> Placed(EMapTile type) =>
        placed.Where(tile => tile.Type == type);

    protected static IEnumerable<MapTileData> Empty(IEnumerable<MapTileData> tiles) =>
        tiles.Where(tile => tile.Type == EMPTY);

    /// <summary>
    /// Whether all other tiles can still be reached without using the widest row.
    /// </summary>
    protected bool CanRemove(MapTileData candidate)
    {
        List<MapTileData> reached = [candidate, .. bridgeTiles];
        map.GetAtlas(map.Apex, reached);
        return !map.GetTiles(tile => !reached.Contains(tile)).Any();
    }
}
