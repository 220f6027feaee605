/*
 * Builds a run's map from fixed seeds, walks it on the data alone, and only then opens the screen
 * on the result. The constructor leaves the map ready to be looked at, and PointAtNextTile hovers
 * over a tile that can be chosen. PlayUpTo goes further: it rewrites such a tile and lets the real
 * tile loop run.
 */
namespace Morvellan.Drivers;

/// <summary>The map screen of a fixed run, with the next tiles lit.</summary>
public sealed class PlayedMap
{
    readonly Headless game;

    /// <summary>The moves have been made on the shortest way to the boss.</summary>
    public PlayedMap(Headless game, int act, int moves = 0, float? fog = null, int gateway = 0)
    {
        this.game = game;
        MorvellanCoreUtil.SharedRandom = new(act);
        PlayerJourney.StartGame(new PlayerCostume());
        PlayerJourney.SetDifficulty(gateway > 0 ? 6 : 1, gateway > 0 ? gateway : -1);
        Player.Instance!.randomGenerator.Reset(7, null);
        PoolManager.ResetPool([], [], clearOnly: false);
        CampData.Init();
        for (int built = 0; built <= act; built++)
        {
            // Without a given fog it trails the player by three, so 5 moves give 2. Each pass
            // replaces Data, and the last act's map remains.
            Data = Map.Acts[built].CreateData(requestCamps: true, fog ?? moves - 3);
            PlayerJourney.StartAct(Data.Act = built);
        }
        MapData.Current = Data;
        Walk(moves);
        game.Open(
            new ViewManager { Views = [View, new CombatView(), new InventoryView(), new TopView()] }
        );
        IRunScreen.Current.OpenMap();
        IRunScreen.Current.ShowMap(EActOpenType.None, default).Forget();
        game.Run(1.2f);
    }

    public MapView View { get; } = new();
    public MapData Data { get; } = null!;

    /// <summary>
    /// Puts a visit on a tile beside the player and starts the tile loop. Returns that tile once it
    /// can be chosen.
    /// </summary>
    public MapTile PlayUpTo(EMapEvent visit)
    {
        var tile = Data.SelectableTiles.First();
        // Except for a battle, the visit must have a tile type of the same name, or Parse throws.
        tile.Type = visit == EMapEvent.BATTLE ? EMapTile.FOREST : Enum.Parse<EMapTile>($"{visit}");
        // The tile leaves both lists first, so that no earlier battle or event remains on it.
        Data.BattleTiles.RemoveAll(index => index == tile.SiblingIdx);
        tile.HideTo = EMapTile.VOID;
        Data.EventTiles.Remove(tile.SiblingIdx);
        if (visit == EMapEvent.BATTLE)
            Data.BattleTiles.Add(tile.SiblingIdx);
        if (visit == EMapEvent.CANAL)
        {
            // A canal needs two ends, so the tile at (1, 2) is overwritten as the other one.
            var otherEnd = Data.GetTile(1, 2)!;
            (otherEnd.Type, otherEnd.HideTo) = (EMapTile.CANAL, EMapTile.VOID);
            Data.CanalTiles = [tile.SiblingIdx, otherEnd.SiblingIdx];
        }
        TileLoop.Play(View.Gone).Forget();
        game.RunUntil(() => View.IsChoosing, seconds: 20);
        return View.World.GetTile(tile);
    }

    public void PointAtNextTile()
    {
        game.Move(Headless.Middle(View.World.GetTile(Data.SelectableTiles.First())));
        game.Step(2);
    }

    void Walk(int moves)
    {
        // The distances are taken once, before the first move, and serve for the whole walk.
        var steps = Data.GetStepsToBoss();
        Data.CloseTile();
        for (int i = 0; i < moves; i++)
        {
            Data.MoveTo(Neighbours.MinBy(tile => steps[tile])!);
            Data.CloseTile();
        }
        Data.SetShowEliteTiles(moves > Map.eliteShowline);
        foreach (var tile in Neighbours)
            tile.Selectable = true;
    }

    /// <summary>
    /// Evaluated anew at each use, so it follows the player after every MoveTo.
    /// </summary>
    IEnumerable<MapTileData> Neighbours =>
        Data.GetCurrNeighbors(1).Where(tile => tile.Type != EMapTile.VOID);
}
