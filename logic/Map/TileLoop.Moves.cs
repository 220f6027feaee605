using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>Choosing the next tile and moving there. Only a finished move is saved.</summary>
partial class TileLoop
{
    /// <summary>Limits the next move to the tiles of a kind within a range.</summary>
    public static void AddMovable(EMapTile type, int range) =>
        MapData.Current?.MovableTiles.Add((type, range));

    /// <summary>Makes the tile the next one, without a choice.</summary>
    public static void ReserveTile(MapTileData? tile)
    {
        if (tile != null)
            MapData.Current?.ReservedTiles.Add(tile.SiblingIdx);
    }

    /// <summary>Applies a changed jump range to the choice that is open.</summary>
    public static void ChangeMovableRange()
    {
        if (MapData.Current?.SelectableTiles.Any() == true)
            Select(ReachableTiles());
    }

    /// <summary>
    /// Reveals whether the open fields within the range hold a battle or an event.
    /// </summary>
    public static void ShowBattleAndEventFieldTile(int range)
    {
        foreach (var tile in MapData.Current?.GetCurrNeighbors(EMapTile.FIELD, range) ?? [])
            if (tile is { Type: EMapTile.FIELD, IsClosed: false })
                tile.ShowTileType = Curr.IsBattleTile(tile)
                    ? MapTileData.ShownAsBattle
                    : MapTileData.ShownAsEvent;
        Screen.RefreshMap();
    }

    async Task Move()
    {
        Curr.MoveTo(Curr.GetReservedTile() ?? await ChooseTile());
        await Wait(Screen.ShowMove(isByCanal: false, token));
        var tile = Curr.GetCurrentTile();
        if (!Curr.ShowEliteTiles && tile.Position.y >= Map.eliteShowline)
        {
            Curr.SetShowEliteTiles(true);
            await Wait(Screen.ShowElites(token));
        }
        await AdvanceFog();
        if (tile == Curr.Final && Act >= 1)
            SaveSlot.Current?.SetNextType(EStartType.Mid);
        PayDunningDoll();
        if (!Player.IsDead())
            SaveSlot.SaveCurrent();
        await WaitForNotices();
    }

    async Task<MapTileData> ChooseTile()
    {
        Select(ReachableTiles());
        MapTileData chosen;
        SnackManager.SetMapGameState(true);
        do chosen = await Screen.ChooseTile(token).Unless(token);
        while (!chosen.Selectable);
        SnackManager.SetMapGameState(false);
        Select([]);
        SettleJump(chosen);
        Curr.MovableTiles.Clear();
        if (AchievementManager.GetAchievement(EAchievement.FirstMove) == 0)
            AchievementManager.SetAchievement(EAchievement.FirstMove, 1);
        MorvellanCoreUtil.Log($"OnMove:{GetCurrentLocation()}");
        CustomAnalyticsManager.SetLastLocation(GetCurrentLocation());
        return chosen;
    }

    /// <summary>
    /// Gives the range that the move does not need back to the snack. A move that an event has
    /// granted needs none.
    /// </summary>
    static void SettleJump(MapTileData chosen)
    {
        int range = Player.GetRelicValue(JumpingMarshmallow);
        if (!Player.DelRelic(JumpingMarshmallow))
            return;
        int unused =
            OverridingTiles().Count > 0
                ? range
                : Enumerable
                    .Range(1, range)
                    .Count(ring => Curr.GetCurrNeighbors(ring).Contains(chosen));
        if (unused > 0)
            SnackManager.AddSnackInGame(-1, ESnack.JumpingMarshmallow, unused);
        SnackManager.OnDecreaseConfirm(ESnack.JumpingMarshmallow);
    }

    /// <summary>
    /// An override that offers no tile is ignored, so that there is always a move.
    /// </summary>
    static List<MapTileData> ReachableTiles() =>
        OverridingTiles() is { Count: > 0 } overriding
            ? overriding
            : [.. Curr.GetCurrNeighbors(1 + Player.GetRelicValue(JumpingMarshmallow))];

    static List<MapTileData> OverridingTiles() =>
        [
            .. from rule in Curr.MovableTiles
            from tile in Curr.GetCurrNeighbors(rule.TileType, rule.Range)
            where tile.Type != EMapTile.VOID
            select tile,
        ];

    static void Select(List<MapTileData> tiles)
    {
        foreach (var tile in Curr.SelectableTiles)
            tile.Selectable = false;
        foreach (var tile in tiles)
            tile.Selectable = tile.Type != EMapTile.VOID;
        Screen.RefreshMap();
    }

    /// <summary>Missing gold is paid in health. The doll leaves with the last toll.</summary>
    void PayDunningDoll()
    {
        if (Hook(DunningDoll, relic => relic.value > 0) is not { } doll)
            return;
        int toll = doll.Func(0),
            gold = Math.Min(PlayerJourney.Gold, toll);
        Player.AddRelicValue(doll.name, -1);
        Lose(
            new()
            {
                Gold = gold,
                Health = toll - gold,
                Relics = doll.value > 0 ? null : [doll.name],
            },
            SRewardReason.FromRelic(doll.name)
        );
    }
}
