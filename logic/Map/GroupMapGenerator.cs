/*
 * Supplies the placement phases that MapGenerator.Generate runs in a fixed order, each writing
 * tile types that later phases read. Removed tiles form the holes searched for the canal, lakes
 * decide which groups get a treasure or shop, and battles are chosen from tiles still EMPTY before
 * some become forests. Groups and their tiles arrive shuffled, so taking the first match is a
 * random pick.
 */
using static MorvellanCore.EMapTile;

namespace MorvellanLogic;

/// <summary>Fills a large board group by group. A canal crosses one of its holes.</summary>
sealed class GroupMapGenerator(MapData map, MapRule rule) : MapGenerator(map, rule)
{
    /// <summary>Elites stand at most this many rows below the widest one.</summary>
    const int LINE_ELITE = 4;
    const int DIST_ELITE = 5;

    protected override void DeployVoids()
    {
        // The query is lazy, so CanRemove tests each tile with the earlier removals already in
        // place; collecting the tiles first could cut the board apart.
        foreach (var group in groups)
        foreach (var tile in group.Where(CanRemove).Take(rule.Voids))
            tile.Type = VOID;
    }

    /// <summary>
    /// Joins the two tiles of a hole's rim for which the canal saves the most steps.
    /// </summary>
    protected override void DeployCanals()
    {
        if (Holes().MaxBy(Score) is not { } hole)
            return;
        var rim = Rim(hole);
        map.GetDistanceMap(rim, out var steps);
        var ends = rim.FindAll(tile => tile.Position.y > 1);
        // Steps run along the rim only. Opposite sides of a one-tile hole are 2 apart but 3 steps
        // round, saving 1; unreachable pairs hold -1, so distance 2 counts as 3.
        var pairs =
            from a in ends
            from b in ends
            where a != b
            orderby Math.Abs(MapData.GetAbsDistance(a, b) - steps[a][b]) descending
            select new[] { a, b };
        foreach (var tile in pairs.FirstOrDefault([]))
            Place(tile, CANAL);
    }

    /// <summary>The connected regions of removed tiles.</summary>
    IEnumerable<List<MapTileData>> Holes()
    {
        List<MapTileData> remaining = [.. map.Tiles.Where(tile => tile.Type == VOID)];
        while (remaining is [var first, ..])
        {
            List<MapTileData> hole = [first];
            // The list grows while it is walked, so the loop ends once no tile adds a removed
            // neighbour.
            for (int i = 0; i < hole.Count; i++)
                hole.AddRange([.. RemovedNeighbours(hole[i]).Except(hole)]);
            remaining.RemoveAll(hole.Contains);
            yield return hole;
        }
    }

    /// <summary>Prefers a hole that takes long to walk around.</summary>
    int Score(List<MapTileData> hole)
    {
        int rim = Rim(hole).Count;
        int atEdge = hole.Count(tile =>
            map.GetNeighbor(tile).Count(next => next.Position.y < map.GetLastY()) < 6
        );
        bool isCompact = hole.Exists(tile => RemovedNeighbours(tile).Count() >= 5);
        // An inner one-tile hole with six rim tiles scores 6 / 2 - 2 = 1; at an edge with four, 4
        // - 1 = 3.
        return atEdge > 0 ? rim - atEdge : rim / 2 - (isCompact ? 3 : 2);
    }

    List<MapTileData> Rim(List<MapTileData> hole) =>
        [.. hole.SelectMany(GroupedNeighbours).Where(tile => tile.Type != VOID).Distinct()];

    IEnumerable<MapTileData> RemovedNeighbours(MapTileData tile) =>
        GroupedNeighbours(tile).Where(next => next.Type == VOID);

    IEnumerable<MapTileData> GroupedNeighbours(MapTileData tile) =>
        map.GetNeighbor(tile).Where(next => next.GroupId >= 0);

    protected override void DeployLakes()
    {
        // Each group offers only its first empty tile, and is passed over if that touches a lake,
        // including one on the widest row.
        var sites = groups
            .SelectMany(group => Empty(group).Take(1))
            .Where(tile => IsApart(tile, Placed(LAKE), 1));
        foreach (var tile in sites.Take(rule.Lakes))
            Place(tile, LAKE);
    }

    protected override void DeployTreasures()
    {
        var dryGroups = groups.Where(group => !group.Exists(tile => tile.Type == LAKE));
        foreach (var (index, group) in dryGroups.Index())
        {
            // The first dry group gets a treasure and the second a shop; later ones get a shop
            // only while none has been placed.
            var type = index == 1 || index > 1 && !Placed(SHOP).Any() ? SHOP : TREASURE;
            Place(Empty(group).FirstOrDefault(tile => IsApart(tile, Placed(type), 1)), type);
        }
    }

    protected override void DeployElites()
    {
        var candidates = MorvellanCoreUtil.Shuffle(
            groups
                .SelectMany(Empty)
                .Where(tile => tile.Position.y >= map.GetLastY() - LINE_ELITE)
                .ToList()
        );
        // Distances of 5 and more tie, and the stable sort then keeps the shuffled order.
        var pairs =
            from a in candidates.Index()
            from b in candidates.Skip(a.Index + 1)
            orderby Math.Min(MapData.GetAbsDistance(a.Item, b), DIST_ELITE) descending
            select new[] { a.Item, b };
        foreach (var tile in pairs.FirstOrDefault([]))
        {
            Place(tile, ELITE);
            candidates.Remove(tile);
        }
        if (Player.HasOption(EOption.MemoryConfusion_Lv2))
            Place(candidates.ElementAtOrDefault(Player.Range(0, candidates.Count, "")), ELITE);
    }

    /// <summary>
    /// Only indices are recorded; the type stays EMPTY until DeployForests or DeployEvents sets it.
    /// </summary>
    protected override void DeployBattles() =>
        map.BattleTiles.AddRange(
            groups
                .SelectMany(group => Empty(group).Take(rule.Battles))
                .Select(tile => tile.SiblingIdx)
        );

    /// <summary>Every group gets its first forest before any gets its second.</summary>
    protected override void DeployForests()
    {
        var inTurns = MorvellanCoreUtil
            .Shuffle(groups)
            .SelectMany(group => group.Where(map.IsBattleTile).Index())
            .OrderBy(battle => battle.Index);
        foreach (var (_, tile) in inTurns.Take(rule.Forests))
            tile.Type = FOREST;
    }
}
