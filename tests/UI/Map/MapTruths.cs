namespace Morvellan.Tests;

/// <summary>Follows the screen of the map through a climb.</summary>
sealed class MapTruths(Headless game) : Truths(game)
{
    protected override bool IsWaiting =>
        MapView.Instance is { IsChoosing: true } && PlayedRun.Popup == null;

    protected override void Look() => Look(MapView.Instance!, MapView.Instance!.World);

    void Look(MapView view, MapWorld world)
    {
        var map = MapData.Current!;
        Expect("the figure stands on its tile", Vec2.Zero, world.Character - world.Curr.At);
        Expect("the tile of the figure", map.GetCurrentTile(), world.Curr.TileData);
        Expect("the row of the mist", map.Fog, world.Fog);
        Expect(
            "the mist has reached the figure",
            TileLoop.MovesUntilFog(map) < 1,
            world.FogLine < world.Character.Y
        );
        Expect($"{map.EventCount} moves in the top bar", true, Counters.Contains(map.EventCount));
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
}
