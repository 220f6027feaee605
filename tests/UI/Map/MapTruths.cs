namespace Morvellan.Tests;

/// <summary>
/// Compares what the map's screen shows with the rules, each time that a tile is to be chosen.
/// </summary>
sealed class MapTruths
{
    const float LookSeconds = .45f;

    readonly HashSet<string> faults = [];
    double since;
    bool hasLooked;

    public MapTruths(Headless game) => game.Stepped += Follow;

    /// <summary>What the screen has shown although it was not so.</summary>
    public IEnumerable<string> Faults => faults;

    void Follow()
    {
        if (MapView.Instance is not { IsChoosing: true } view || PlayedRun.Popup != null)
            (since, hasLooked) = (Clock.RealNow, false);
        else if (!hasLooked && Clock.RealNow - since > LookSeconds)
        {
            hasLooked = true;
            Look(view, view.World);
        }
    }

    void Look(MapView view, MapWorld world)
    {
        var map = MapData.Current!;
        Expect("the figure stands on its tile", Vec2.Zero, world.Character - world.Curr.At);
        Expect("the tile of the figure", map.GetCurrentTile(), world.Curr.TileData);
        Expect("the row of the mist", map.Fog, world.Fog);
        Expect("the whole map is seen", 1, view.Camera.Zoom);
        Expect("pictures left over", 0, world.All<Picture>().Count());
        Expect(
            "the spells in the book",
            $"Spells {Player.Spells.Length}",
            view.All<PaperButton>().Single().Text
        );
        Expect(
            "the name of the act",
            Terms.Translate(world.Textures.Term),
            view.Find<Ribbon>() is { Alpha: 1 } title ? title.Text : ""
        );
    }

    void Expect<T>(string what, T truth, T shown)
    {
        if (!Equals(truth, shown))
            faults.Add($"{what}: shown is {shown}, but it is {truth}");
    }
}
