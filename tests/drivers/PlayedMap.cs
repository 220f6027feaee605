namespace Morvellan.Drivers;

/// <summary>The map screen of a fixed run, waiting for the player to choose a tile.</summary>
public sealed class PlayedMap
{
    readonly Headless game;

    /// <param name="moves">The steps already taken on the shortest way to the boss.</param>
    public PlayedMap(Headless game, int act, int moves = 0, float? fog = null, int gateway = 0)
    {
        this.game = game;
        PlayerJourney.StartGame(new PlayerCostume());
        PlayerJourney.SetDifficulty(gateway > 0 ? 6 : 1, gateway > 0 ? gateway : -1);
        Player.Instance!.randomGenerator.Reset(7, null);
        PoolManager.ResetPool([], [], clearOnly: false);
        CampData.Init();
        for (int built = 0; built <= act; built++)
        {
            Data = Map.Acts[built].CreateData(requestCamps: true, fog ?? moves - 3);
            PlayerJourney.StartAct(Data.Act = built);
        }
        MapData.Current = Data;
        Walk(moves);
        game.Open(new ViewManager { Views = [View, new CombatView(), new InventoryView(), new TopView()] });
        IRunScreen.Current.ShowMap(EActOpenType.None, default).Forget();
        Choice = IRunScreen.Current.ChooseTile(default);
        game.Run(1.2f);
    }

    public MapView View { get; } = new();
    public MapData Data { get; } = null!;
    public Task<MapTileData> Choice { get; }

    public void PointAtNextTile()
    {
        game.Move(Headless.Middle(View.World.GetTile(Data.SelectableTiles.First())));
        game.Step(2);
    }

    void Walk(int moves)
    {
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

    IEnumerable<MapTileData> Neighbours => Data.GetCurrNeighbors(1).Where(tile => tile.Type != EMapTile.VOID);
}
