namespace MorvellanLogic;

/// <summary>
/// The saved state of one act's map: a triangle of tiles between the start tile below its apex and
/// the boss tile beyond its widest row.
/// </summary>
public sealed partial class MapData
{
    // The visit in progress. A record exists once the effects of arriving have been applied.
    public Lake? CurrentLake;
    public Tresure? CurrentTresure;
    public Merchant? CurrentMerchant;

    public int EliteRange = 1;
    public bool ShowEliteTiles;

    /// <summary>How many tiles have been closed.</summary>
    public int EventCount;
    public int StepCount;
    public int Act;

    /// <summary>Forced next moves.</summary>
    public List<int> ReservedTiles = [];

    /// <summary>Replaces the usual choice of tiles for one move.</summary>
    public List<(EMapTile TileType, int Range)> MovableTiles = [];

    /// <summary>Events still to be played on the current tile.</summary>
    public List<EMapEvent> ReservedTileEvents = [];
    public EMapEvent CurrTileEvent;
    public EMapEvent PrevTileEvent;

    // Each camp is [kind, stage group, stage id].
    public List<int[]> BattleCamps = [];
    public List<int[]> SpareCamps = [];
    public List<int[]> EliteCamps = [];
    public List<int[]> BossCamps = [];

    /// <summary>Rows below this line are under fog.</summary>
    public float Fog = -3;
    public int BattleIdx;
    public int SpareIdx;
    public int EliteIdx;
    public int BossIdx;

    /// <summary>
    /// The player's tile. The start tile lies before the array, the boss after it.
    /// </summary>
    public int CurrIdx = -1;
    public MapTileData First = new();
    public MapTileData Final = new() { Type = EMapTile.BOSS0 };

    /// <summary>The whole triangle, from the end of the widest row down to the apex.</summary>
    public MapTileData[] Tiles = [];
    public List<int> BattleTiles = [];
    public List<int> EventTiles = [];
    public List<int> CanalTiles = [];

    /// <summary>How far the next push moves the fog back. A negative amount advances it.</summary>
    public float fogWithdraw;

    /// <summary>The map of the current act, or null before the first act.</summary>
    public static MapData? Current
    {
        get => RunState.Current.Map;
        set => RunState.Current.Map = value;
    }

    public MapTileData? GetTile(int SiblingIdx) =>
        Find(SiblingIdx, tile => tile.SiblingIdx == SiblingIdx);

    public MapTileData? GetTile(int x, int y) =>
        x >= 0 && x <= y
            ? Find(Tiles.Length - 1 - Map.TilesInRows(y) - x, tile => tile.Position == (x, y))
            : null;

    public int GetLastX() => Tiles.Select(static tile => tile.Position.x).DefaultIfEmpty().Max();

    public int GetLastY() => Tiles.Select(static tile => tile.Position.y).DefaultIfEmpty().Max();

    public MapTileData GetCurrentTile() => CurrIdx < 0 ? First : GetTile(CurrIdx) ?? Final;

    /// <summary>Takes the next forced move off the list. Null if there is none.</summary>
    public MapTileData? GetReservedTile()
    {
        if (ReservedTiles is not [var index, ..])
            return null;
        ReservedTiles.RemoveAt(0);
        return GetTile(index);
    }

    /// <summary>The tiles of the triangle that can be walked on and meet the condition.</summary>
    public IEnumerable<MapTileData> GetTiles(Predicate<MapTileData> condition) =>
        Tiles.Where(tile => tile.Type != EMapTile.VOID && condition(tile));

    public IEnumerable<MapTileData> GetBattleTiles() => Lookup(BattleTiles);

    public IEnumerable<MapTileData> GetEventTiles() => Lookup(EventTiles);

    public IEnumerable<MapTileData> GetCanalTiles() => Lookup(CanalTiles);

    public MapTileData? GetBattleTile(int idx) =>
        BattleTiles.Count > idx && idx >= 0 ? GetTile(BattleTiles[idx]) : null;

    public bool IsBattleTile(MapTileData checkTile) => GetBattleTiles().Contains(checkTile);

    public bool IsEventTile(MapTileData checkTile) => GetEventTiles().Contains(checkTile);

    /// <summary>In a whole triangle, the tile stands at the expected index.</summary>
    MapTileData? Find(int expected, Predicate<MapTileData> isWanted) =>
        Tiles.ElementAtOrDefault(expected) is { } tile && isWanted(tile)
            ? tile
            : Array.Find(Tiles, isWanted);

    IEnumerable<MapTileData> Lookup(List<int> indices) =>
        indices.Select(index => GetTile(index)).OfType<MapTileData>();

    public bool HasSpareCamp() => SpareIdx < SpareCamps.Count;

    /// <summary>Takes the next camp of the list, or (-1, -1) once it has run out.</summary>
    public (int Group, int Stage) PopBattleCamp() => Pop(BattleCamps, ref BattleIdx);

    /// <inheritdoc cref="PopBattleCamp"/>
    public (int Group, int Stage) PopSpareBattleCamp() => Pop(SpareCamps, ref SpareIdx);

    /// <inheritdoc cref="PopBattleCamp"/>
    public (int Group, int Stage) PopEliteCamp() => Pop(EliteCamps, ref EliteIdx);

    public (int Group, int Stage) GetFinalCamp() => Camp(BossCamps, BossIdx);

    /// <summary>Makes the last battle camp the next one again.</summary>
    public void RevertBattleCamp() => BattleIdx = Math.Max(BattleIdx - 1, 0);

    static (int, int) Pop(List<int[]> camps, ref int index) =>
        index < camps.Count ? Camp(camps, index++) : (-1, -1);

    /// <summary>The camp at this index, or (-1, -1) if there is none.</summary>
    internal static (int, int) Camp(List<int[]> camps, int index) =>
        camps.ElementAtOrDefault(index) is [_, var group, var stage] ? (group, stage) : (-1, -1);
}
