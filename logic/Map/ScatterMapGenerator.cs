/*
 * Fills the board for a MapRule from one list of tiles that the constructor shuffles once, so
 * taking the first empty tile that fits is a random choice. The Deploy overrides build on each
 * other through the tiles and map.BattleTiles. Voids have to leave a tile on each side for the
 * canals, and DeployBattles has to pick its tiles before DeployForests can give them a kind.
 */
using static MorvellanCore.EMapTile;

namespace MorvellanLogic;

/// <summary>Scatters everything over the whole board. A canal joins its two sides.</summary>
sealed class ScatterMapGenerator : MapGenerator
{
    const int Left = 1,
        Right = 2,
        Middle = 3,
        Gap = 3;

    readonly List<MapTileData> unwarped;

    public ScatterMapGenerator(MapData map, MapRule rule)
        : base(map, rule) =>
        unwarped = MorvellanCoreUtil.Shuffle(groups.SelectMany(group => group).ToList());

    protected override void DeployVoids()
    {
        if (rule.IsSmall)
            PlaceOnBothSides(VOID);
        if (rule.VoidsMiddle)
            Place(EmptyIn(Middle).FirstOrDefault(), VOID);
        for (int i = 0; i < rule.Voids; i++)
            Place(
                Empty(unwarped).FirstOrDefault(tile => LeavesRoomForCanal(tile) && CanRemove(tile)),
                VOID
            );
    }

    /// <summary>
    /// Tiles outside the two sides pass at once. A side needs two empty tiles, so that one remains
    /// for the canal after the removal.
    /// </summary>
    bool LeavesRoomForCanal(MapTileData tile) =>
        tile.GroupId is not (Left or Right) || EmptyIn(tile.GroupId).Count() > 1;

    protected override void DeployCanals()
    {
        if (!rule.IsSmall)
            PlaceOnBothSides(CANAL);
    }

    void PlaceOnBothSides(EMapTile type)
    {
        // Both sides are looked up before either is changed, so if one is full, neither gets a
        // tile.
        if (
            EmptyIn(Left).FirstOrDefault() is { } left
            && EmptyIn(Right).FirstOrDefault() is { } right
        )
        {
            Place(left, type);
            Place(right, type);
        }
    }

    protected override void DeployLakes() => Scatter(LAKE, rule.Lakes, rule.LakeRows);

    protected override void DeployTreasures()
    {
        if (!rule.IsSmall)
            Place(Empty(unwarped).FirstOrDefault(), SHOP);
        Place(Empty(unwarped).FirstOrDefault(), TREASURE);
    }

    protected override void DeployElites()
    {
        Scatter(ELITE, rule.Elites, rule.EliteRows);
        // The extra elite ignores the spacing that Scatter asks for, and a map without elites
        // stays without.
        if (rule.Elites > 0 && Player.HasOption(EOption.MemoryConfusion_Lv2))
            Place(EmptyIn(rule.EliteRows).FirstOrDefault(), ELITE);
    }

    protected override void DeployBattles() =>
        map.BattleTiles.AddRange(
            Empty(unwarped).Take(rule.Battles).Select(tile => tile.SiblingIdx)
        );

    protected override void DeployForests()
    {
        // With 9 battles and 6 forests, indexes 0 to 5 become FOREST and 6 to 8 become FIELD.
        foreach (var (index, tile) in map.GetBattleTiles().Index())
            tile.Type = index < rule.Forests ? FOREST : FIELD;
    }

    void Scatter(EMapTile type, int count, (int, int) rows) =>
        Spread(EmptyIn(rows), count, Gap, Placed(type), tile => Place(tile, type));

    IEnumerable<MapTileData> EmptyIn(int groupId) =>
        Empty(groups.Find(group => group[0].GroupId == groupId) ?? []);

    IEnumerable<MapTileData> EmptyIn((int From, int To) rows) =>
        Empty(unwarped).Where(tile => tile.Position.y >= rows.From && tile.Position.y <= rows.To);
}
