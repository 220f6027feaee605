namespace Morvellan.Drivers;

/// <summary>
/// Chooses the next tile by looking a few moves ahead. It visits what is worth a detour, and heads
/// for the boss as the fog comes close. Disguised tiles fool it as they fool a player.
/// </summary>
sealed class SensibleRoute(MapData map)
{
    const int Moves = 4;

    readonly Dictionary<MapTileData, int> stepsToBoss = map.GetStepsToBoss();
    readonly List<MapTileData> planned = [];
    readonly float health = Player.Health / (float)Player.HealthMax;
    readonly float fogDamage = Player.HealthMax / 10f;

    public MapTileData Choose() => map.SelectableTiles.MaxBy(tile => Worth(tile, map.Fog))!;

    public bool IsCanalShorter() =>
        stepsToBoss[map.GetOppositeCanal()!] < stepsToBoss[map.GetCurrentTile()];

    /// <summary>The worth of the best route that begins with the tile.</summary>
    float Worth(MapTileData tile, float fog)
    {
        if (tile == map.Final)
            return 0;
        bool isNew = !tile.IsClosed && !planned.Contains(tile);
        fog += isNew && tile.VisibleType == EMapTile.LAKE ? -2 : 1;
        float lead = tile.Position.y - fog,
            worth =
                (isNew ? Visit(tile) : -3)
                - (lead <= -1 ? fogDamage : 0)
                - (map.IsEffected(tile) ? 3 : 0);
        if (planned.Count + 1 == Moves)
            return worth + (lead <= -1 ? -fogDamage * stepsToBoss[tile] : lead - stepsToBoss[tile]);

        planned.Add(tile);
        worth += map.GetNeighbor(tile).Where(stepsToBoss.ContainsKey).Max(next => Worth(next, fog));
        planned.RemoveAt(planned.Count - 1);
        return worth;
    }

    float Visit(MapTileData tile) =>
        tile.VisibleType switch
        {
            EMapTile.LAKE => 6 + 20 * (1 - health),
            EMapTile.SHOP => Math.Min(PlayerJourney.Gold / 15f, 15),
            EMapTile.TREASURE => 12,
            EMapTile.FIELD => 8 * health - 3,
            EMapTile.FOREST => 24 * health - 14,
            EMapTile.ELITE => 70 * health - 55,
            _ => 0,
        };
}
