/*
 * Plays to a chosen point of a climb through PlayedMap, whose act counts from zero, and leaves the
 * map as it then stands. Some scenes go on to zoom, click a tile or open a view over it. Over does
 * the last for several of them, always on the map of Map2.
 */
namespace Morvellan.Gallery;

/// <summary>The map screen in each act, some moves into the climb.</summary>
public static class Maps
{
    public static void Map1(Headless game) => new PlayedMap(game, act: 0);

    public static void Map2(Headless game) => new PlayedMap(game, act: 1, moves: 4);

    public static void Map3(Headless game) => new PlayedMap(game, act: 2, moves: 5, fog: 3);

    public static void Map4(Headless game) => new PlayedMap(game, act: 3, moves: 5, fog: 5);

    public static void Map5(Headless game) =>
        new PlayedMap(game, act: 4, moves: 6).PointAtNextTile();

    public static void MapGateway(Headless game) =>
        new PlayedMap(game, act: 2, moves: 8, gateway: 3);

    /// <summary>The boss can be chosen.</summary>
    public static void MapBoss(Headless game) => new PlayedMap(game, act: 1, moves: 7);

    public static void MapZoomed(Headless game)
    {
        _ = new PlayedMap(game, act: 4, moves: 6);
        game.Wheel((540, 900), 12);
        game.Run(1.2f);
    }

    public static void MapWhole(Headless game) => Over(game, () => ViewManager.Show<PopupMap>(), 1);

    /// <summary>
    /// Sets the act on the popup that Show returns, before any time has run.
    /// </summary>
    public static void MapAct(Headless game) =>
        Over(game, () => ViewManager.Show<PopupAct>().act = 1, 2);

    public static void MapBanner(Headless game) =>
        Over(game, () => ViewManager.Show<VisitBanner>("LakeStart"), .3f);

    /// <summary>The other boat lies in the mist.</summary>
    public static void MapCanal(Headless game)
    {
        var map = new PlayedMap(game, act: 3, moves: 4, fog: 3);
        // PlayUpTo stops short of the canal and returns what to click to enter it.
        game.Click(map.PlayUpTo(EMapEvent.CANAL));
        // Waits for the question itself, for 20 seconds at most, then gives it one more second to
        // settle.
        game.RunUntil(static () => Playing.OnScreen<PopupYesNo>().Any(), seconds: 20);
        game.Run(1);
    }

    /// <summary>What covers the map of a continued run until a tile can be chosen.</summary>
    public static void MapLoading(Headless game)
    {
        // The task is not awaited, so the scene catches the loading cover one second in.
        new PlayedMap(game, act: 2, moves: 3).View.GoToAct(EActOpenType.Loading, default).Forget();
        game.Run(1);
    }

    public static void MapSummary(Headless game) => Over(game, () => game.Click((400, 46)), 1);

    static void Over(Headless game, Action open, float seconds)
    {
        Map2(game);
        open();
        game.Run(seconds);
    }
}
