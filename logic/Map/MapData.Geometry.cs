namespace MorvellanLogic;

/// <summary>Neighbours, ranges and distances.</summary>
partial class MapData
{
    static readonly (int X, int Y)[] directions =
    [
        (0, 1),
        (1, 1),
        (-1, -1),
        (0, -1),
        (-1, 0),
        (1, 0),
    ];

    /// <summary>The distance of two tiles of the triangle, whatever lies between them.</summary>
    public static int GetAbsDistance(MapTileData from, MapTileData to)
    {
        int dx = from.Position.x - to.Position.x,
            dy = from.Position.y - to.Position.y;
        return dx * dy > 0 ? Math.Max(Math.Abs(dx), Math.Abs(dy)) : Math.Abs(dx) + Math.Abs(dy);
    }

    /// <summary>Includes VOID tiles. No way leads back from the boss tile.</summary>
    public IEnumerable<MapTileData> GetNeighbor(MapTileData tile)
    {
        if (tile == First)
            yield return Apex;
        if (tile == First || tile == Final)
            yield break;
        var (x, y) = tile.Position;
        foreach (var direction in directions)
            if (GetTile(x + direction.X, y + direction.Y) is { } neighbour)
                yield return neighbour;
        if (y >= GetLastY())
            yield return Final;
        if (y == 0)
            yield return First;
    }

    /// <summary>The other tiles within a range, column by column, then start and boss.</summary>
    public IEnumerable<MapTileData> GetNeighbors(MapTileData tile, int range) =>
        InRange(tile, range, _ => true);

    /// <summary>From the start tile, the apex is included whatever its kind.</summary>
    public IEnumerable<MapTileData> GetNeighbors(MapTileData tile, EMapTile type, int range) =>
        InRange(
            tile,
            Math.Min(range, GetLastY() + (tile == First ? 1 : 0)),
            other => other == Final ? MorvellanGameUtil.IsBoss(type) : other.Type == type
        );

    public IEnumerable<MapTileData> GetCurrNeighbors(int range) =>
        GetNeighbors(GetCurrentTile(), range);

    public IEnumerable<MapTileData> GetCurrNeighbors(EMapTile type, int range) =>
        GetNeighbors(GetCurrentTile(), type, range);

    List<MapTileData> InRange(MapTileData tile, int range, Func<MapTileData, bool> isWanted)
    {
        if (range < 1)
            return [];
        if (tile == First)
            return [Apex, .. InRange(Apex, range - 1, isWanted).Where(other => other != First)];
        List<MapTileData> found =
        [
            .. Tiles
                .Where(other => other != tile && GetAbsDistance(tile, other) <= range)
                .Where(IsActivated)
                .Where(isWanted)
                .OrderBy(other => other.Position),
        ];
        var (reachesFirst, reachesFinal) = (LeadsBeyond(0), LeadsBeyond(GetLastY()));
        if (reachesFirst && isWanted(First))
            found.Add(First);
        if (reachesFinal && isWanted(Final) && tile != Final)
            found.Add(Final);
        return found;

        static bool IsActivated(MapTileData other)
        {
            if (!other.Activated)
                MorvellanCoreUtil.Log($"Tile NULL : {other.Position.x} {other.Position.y}");
            return other.Activated;
        }

        bool LeadsBeyond(int row) =>
            tile.Position.y == row
            || found.Exists(other =>
                other.Position.y == row && GetAbsDistance(tile, other) < range
            );
    }

    /// <summary>
    /// Adds every tile that can be walked to. Tiles that are in the list already act as walls.
    /// </summary>
    public void GetAtlas(MapTileData tile, List<MapTileData> previous)
    {
        if (previous.Contains(tile))
            return;
        previous.Add(tile);
        foreach (var neighbour in GetNeighbor(tile))
            if (neighbour.Type != EMapTile.VOID)
                GetAtlas(neighbour, previous);
    }

    /// <summary>The steps between every two tiles without leaving the set, or -1.</summary>
    public void GetDistanceMap(
        IReadOnlyList<MapTileData> tiles,
        out Dictionary<MapTileData, Dictionary<MapTileData, int>> outMap
    ) => outMap = tiles.ToDictionary(start => start, start => WalkingDistances([start], tiles));

    /// <summary>The steps from each walkable tile to the boss without canals, or -1.</summary>
    public Dictionary<MapTileData, int> GetStepsToBoss() =>
        WalkingDistances(
                [.. GetTiles(tile => tile.Position.y == GetLastY())],
                [First, .. GetTiles(_ => true)]
            )
            .Select(tile => (tile.Key, tile.Value < 0 ? -1 : tile.Value + 1))
            .Append((Final, 0))
            .ToDictionary();

    Dictionary<MapTileData, int> WalkingDistances(
        MapTileData[] starts,
        IEnumerable<MapTileData> tiles
    )
    {
        var steps = tiles.ToDictionary(tile => tile, tile => starts.Contains(tile) ? 0 : -1);
        for (Queue<MapTileData> open = new(starts); open.TryDequeue(out var tile); )
            foreach (var neighbour in GetNeighbor(tile))
                if (steps.GetValueOrDefault(neighbour) < 0)
                {
                    steps[neighbour] = steps[tile] + 1;
                    open.Enqueue(neighbour);
                }
        return steps;
    }

    internal MapTileData Apex => GetTile(0, 0)!;
}
