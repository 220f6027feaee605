namespace MorvellanUI;

/// <summary>
/// The picture of a map: background, tiles, mist and the player's figure. It is as large as the
/// screen; its parent moves, scales and clips it.
/// </summary>
public sealed partial class MapWorld : Node
{
    const float TopRow = 800,
        BoardHeight = 812,
        StartRow = -1.4f;

    static readonly Vec2 bossPlace = (540, 596);

    readonly MapData map;
    readonly Dictionary<MapTileData, MapTile> tiles = [];
    readonly float fit;
    readonly MapStamp boss;

    /// <summary>
    /// What lies below the mist, and the selectable tiles, which are drawn above it.
    /// </summary>
    MapStamp[] resting = [],
        raised = [];

    /// <summary>The lines around what elites reach, and those that fade in and out.</summary>
    MapStamp[] reaches = [],
        coming = [],
        going = [];
    double fadingSince;

    public MapWorld(MapData map)
    {
        this.map = map;
        Textures = ActTextures.Of(map.Act);
        (Pivot, Size) = (Vec2.Zero, (Scenery.Width, Scenery.Height));
        fit = BoardHeight / TileArt.RowHeight / (map.GetLastY() + 1);
        boss = TileArt.Boss(FindBoss(map)) with { At = bossPlace };
        AddTile(map.Final, bossPlace, TileArt.BossScale);
        foreach (var tile in map.Tiles.Where(tile => tile.Activated))
        {
            var (x, y) = tile.Position;
            AddTile(tile, (540 + (x - y / 2f) * TileArt.Column * fit, YOf(y)), fit);
        }
        AddTile(map.First, (540, YOf(StartRow)), fit);
        (Character, Fog) = (Curr.At, map.Fog);
        UpdateMap();
    }

    public event Action<MapTile>? TileClicked;

    public MapData Map => map;
    public ActTextures Textures { get; }
    public MapTile Curr => tiles[map.GetCurrentTile()];
    public IEnumerable<MapTile> Tiles => tiles.Values;

    /// <summary>Where the player's figure stands.</summary>
    public Vec2 Character { get; private set; }

    /// <summary>The fog line that is shown, in rows. It follows the map's.</summary>
    public float Fog { get; private set; }

    public MapTile? Highlighted { get; set; }

    /// <summary>
    /// The y of the mist's front. Below the start it moves in small steps, to stay in sight.
    /// </summary>
    public float FogLine =>
        MathF.Min(YOf(Fog - .5f), YOf(StartRow) + 46 + MathF.Min(-Fog * 14, 60));

    public MapTile GetTile(MapTileData tile) => tiles[tile];

    /// <summary>Brings the tiles in line with the map's data.</summary>
    public void UpdateMap()
    {
        UpdateReaches();
        resting =
        [
            TileArt.Sun with
            {
                At = bossPlace,
            },
            .. map.GetTiles(IsInTopRow).Select(tile => TileArt.Trail(tiles[tile].At, bossPlace)),
            .. Tiles
                .Where(tile => tile.Face != TileFace.Gap || !IsInTopRow(tile.TileData))
                .Where(tile => tile.TileData != map.Final || !map.Final.Selectable)
                .Select(tile => StampOf(tile, tile == Curr ? TileLight.Here : TileLight.Far)),
            // Otherwise it would stand there twice.
            .. map.Final.Selectable ? [] : (MapStamp[])[boss],
            .. MapStamp.Missing(reaches, coming),
        ];
        raised = [.. Tiles.Where(tile => tile.TileData.Selectable).SelectMany(Raise)];
    }

    void UpdateReaches()
    {
        var before = reaches;
        reaches = [.. Tiles.Where(tile => tile.Face == TileFace.Elite).Select(ReachOf)];
        // A map that has only just been built shows its lines at once.
        if (resting.Length == 0 || before.Select(Identity).SequenceEqual(reaches.Select(Identity)))
            return;
        (coming, going) = (
            [.. MapStamp.Missing(reaches, before)],
            [.. MapStamp.Missing(before, reaches)]
        );
        fadingSince = Clock.Now;

        static object Identity(MapStamp line) => line.Identity;
    }

    /// <summary>Lets the figure hop to a tile.</summary>
    public Tween MoveCharacterTo(MapTile tile, float duration)
    {
        var (from, to) = (Character, tile.At + (tile.Face == TileFace.Boss ? (0, 84) : Vec2.Zero));
        int hops = Math.Clamp((int)((to - from).Length / (60 * fit)), 1, 6);
        return Tween
            .Run(
                duration,
                t =>
                    Character =
                        Vec2.Lerp(from, to, t)
                        - (0, MathF.Abs(MathF.Sin(t * hops * MathF.PI)) * 20),
                EffectManager.characterMoveEase
            )
            .OwnedBy(this);
    }

    public Tween MoveFog(float seconds) =>
        Tween.To(() => Fog, fog => Fog = fog, map.Fog, seconds).OwnedBy(this);

    bool IsInTopRow(MapTileData tile) => tile.Position.y == map.GetLastY();

    float YOf(float row) => TopRow + (map.GetLastY() - row) * TileArt.RowHeight * fit;

    void AddTile(MapTileData data, Vec2 at, float scale)
    {
        var tile = new MapTile(map, data)
        {
            At = at,
            Size = new Vec2(TileArt.Column, TileArt.Column) * scale,
            IsTouchable = true,
        };
        tile.Clicked += clicked => TileClicked?.Invoke(clicked);
        tiles[data] = Add(tile);
    }

    MapStamp StampOf(MapTile tile, TileLight light) =>
        On(tile, TileArt.Tile(Textures, tile.Face, light, tile.TileData.SiblingIdx));

    static MapStamp On(MapTile tile, MapStamp stamp) =>
        stamp with
        {
            At = tile.At,
            Scale = tile.Fit,
        };

    IEnumerable<MapStamp> Raise(MapTile tile)
    {
        yield return StampOf(tile, TileLight.Reachable);
        if (tile.Face == TileFace.Boss)
            yield return boss with
            {
                At = bossPlace - (0, TileArt.Lift * tile.Fit),
            };
        if (tile.CostsHealth)
            yield return On(tile, TileArt.Warning);
    }

    /// <summary>
    /// The common outline of all tiles within a range of one, on the screen. The player's figure and
    /// the warnings are either wholly inside or wholly outside.
    /// </summary>
    public SKPath OutlineAround(MapTile tile, int range)
    {
        var area = TileArt.Outline(PlacesAround(tile, range), 20).Moved(tile.At.X, tile.At.Y, fit);
        SKPath[] figures =
        [
            TileArt.WizardOutline.Moved(Character.X, Character.Y, WizardScale),
            .. Tiles
                .Where(static tile => tile.CostsHealth)
                .Select(static tile => Box(On(tile, TileArt.Warning).Covered, 30)),
        ];
        foreach (var figure in figures)
            if (!area.Combined(figure, SKPathOp.Intersect).IsEmpty)
                area = area.Join(figure);
        return area.Transformed(ToScreen);
    }

    MapStamp ReachOf(MapTile elite) =>
        On(elite, TileArt.DangerLine(PlacesAround(elite, map.EliteRange)));

    /// <summary>
    /// The centres of all tiles within a range of one, relative to it and for tiles of standard size.
    /// </summary>
    Vec2[] PlacesAround(MapTile tile, int range) =>
        [
            .. map.GetTiles(other => MapData.GetAbsDistance(other, tile.TileData) <= range)
                .Select(other => (tiles[other].At - tile.At) / fit),
        ];

    /// <summary>The largest monster of the act's last fight.</summary>
    static MonsterPicture? FindBoss(MapData map)
    {
        if (map.BossCamps.ElementAtOrDefault(map.BossIdx) is not [var kind, var group, var id])
            return null;
        var type = kind == 2 ? EStageType.JourneyBoss : EStageType.JourneyElite;
        return StageManager
            .GetStage(type, group, id)
            ?.Enemies.Select(enemy => MonsterPicture.All.GetValueOrDefault(enemy.MonsterKey))
            .MaxBy(picture => picture?.Size);
    }
}
