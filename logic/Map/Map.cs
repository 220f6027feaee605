namespace MorvellanLogic;

/// <summary>
/// The board of an act: a triangle whose tiles are divided into groups, over which the generator
/// spreads the landmarks. The apex and the widest row belong to no group.
/// </summary>
public sealed record Map(int mapRuleIndex, int Rows, Func<int, int, int> GroupAt)
{
    /// <summary>The elite tiles are revealed when the player reaches this row.</summary>
    public const int eliteShowline = 4;

    public static IReadOnlyList<Map> Acts { get; } =
    [
        new(0, 6, SidesAndMiddle),
        new(1, 7, SidesAndMiddle),
        new(2, 8, SidesAndMiddle),
        new(3, 9, SidesAndMiddle),
        new(4, 11, HalvesThenQuarters),
    ];

    static int SidesAndMiddle(int x, int y) =>
        y < 2 ? 3
        : 3 * x < y ? 1
        : 3 * x > 2 * y ? 2
        : 3;

    static int HalvesThenQuarters(int x, int y) =>
        y > 4 ? 3 + 4 * x / (y + 1)
        : 2 * x <= y ? 1
        : 2;

    internal static int TilesInRows(int rows) => rows * (rows + 1) / 2;

    /// <summary>The last index is the apex.</summary>
    public (int x, int y) IdxToXY(int idx)
    {
        int fromApex = TilesInRows(Rows) - 1 - idx,
            y = 0;
        while (TilesInRows(y + 1) <= fromApex)
            y++;
        return (fromApex - TilesInRows(y), y);
    }

    /// <summary>Generates a map on this board, with the run's next camps if requested.</summary>
    public MapData CreateData(bool requestCamps, float fogPosition)
    {
        var tiles = Enumerable.Range(0, TilesInRows(Rows)).Select(CreateTile).ToArray();
        var map =
            MapData.Init(mapRuleIndex, requestCamps, fogPosition, tiles)
            ?? throw new InvalidOperationException("Invalid Map Data");
        map.SetShowEliteTiles(false);
        return map;
    }

    MapTileData CreateTile(int idx)
    {
        var (x, y) = IdxToXY(idx);
        return new()
        {
            SiblingIdx = idx,
            Position = (x, y),
            GroupId = y == 0 || y == Rows - 1 ? -1 : GroupAt(x, y),
        };
    }
}
