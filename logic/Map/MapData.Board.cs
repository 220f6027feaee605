using static MorvellanCore.EMapTile;

namespace MorvellanLogic;

/// <summary>The player's position, the fog and the elites.</summary>
partial class MapData
{
    /// <summary>How many rows the player stands inside the fog; negative outside it.</summary>
    public float CurrFogRate =>
        GetCurrentTile() is var tile && tile != Final ? Fog - tile.Position.y : 0;

    public int SafeTileCount => GetTiles(tile => tile.Position.y >= Fog).Count();

    public IEnumerable<MapTileData> SelectableTiles =>
        Tiles.Append(First).Append(Final).Where(tile => tile.Selectable);

    /// <summary>Moves the player. A canal that is left can be used again.</summary>
    public void MoveTo(MapTileData tile)
    {
        if (GetCurrentTile() is { Type: CANAL } canal)
            canal.State &= ~EMapTileState.CLOSED;
        CurrIdx =
            tile == First ? -1
            : tile == Final ? Tiles.Length
            : tile.SiblingIdx;
        StepCount++;
    }

    public void CloseTile()
    {
        if (GetCurrentTile() is not { IsClosed: false } tile)
            return;
        tile.State |= EMapTileState.CLOSED;
        EventCount++;
    }

    public EMapEvent GetCurrentEvent() =>
        GetCurrentTile() switch
        {
            { IsClosed: true } => EMapEvent.VISITED,
            var tile when tile == Final => EMapEvent.BOSS,
            var tile when IsBattleTile(tile) => EMapEvent.BATTLE,
            var tile when IsEventTile(tile) => EMapEvent.SPECIAL,
            { Type: EMPTY } => EMapEvent.EMPTY,
            { Type: LAKE } => EMapEvent.LAKE,
            { Type: SHOP } => EMapEvent.SHOP,
            { Type: TREASURE } => EMapEvent.TREASURE,
            { Type: CANAL } => EMapEvent.CANAL,
            { Type: ELITE } => EMapEvent.ELITE,
            _ => EMapEvent.NONE,
        };

    public MapTileData? GetOppositeCanal() =>
        GetCanalTiles().FirstOrDefault(tile => tile != GetCurrentTile());

    public bool GoToOppositeCanal()
    {
        if (GetCurrentTile().Type != CANAL || GetOppositeCanal() is not { } opposite)
            return false;
        MoveTo(opposite);
        return true;
    }

    /// <summary>Moves the fog line, at most until it covers the whole triangle.</summary>
    public void AddFog(float value) => Fog = Math.Min(Fog + value, GetLastY() + 1);

    /// <summary>Reveals the elite tiles, or disguises them as fields.</summary>
    public void SetShowEliteTiles(bool isShown)
    {
        ShowEliteTiles = isShown;
        foreach (var elite in GetTiles(tile => tile.Type == ELITE))
            elite.HideTo = isShown ? ELITE : FIELD;
    }

    /// <summary>
    /// Whether the tile lies in the range of a revealed elite that is still there.
    /// </summary>
    public bool IsEffected(MapTileData tile) =>
        ShowEliteTiles
        && tile != First
        && tile.Type is not (ELITE or BOSS0 or BOSS1)
        && GetTiles(elite => elite is { Type: ELITE, IsClosed: false })
            .Any(elite => GetAbsDistance(elite, tile) <= EliteRange);
}
