using SkiaSharp;

namespace Morvellan.Tests;

public class SceneryTests
{
    const int Width = 108,
        Height = 192;

    static readonly Dictionary<string, ScenerySet> places = new()
    {
        ["Fern Wood"] = FernWood.Sceneries,
        ["Lantern Marsh"] = LanternMarsh.Sceneries,
        ["Paper Snow"] = PaperSnow.Sceneries,
        ["Kiln Hills"] = KilnHills.Sceneries,
        ["Moon Attic"] = MoonAttic.Sceneries,
        ["Green Door"] = GreenDoor.Sceneries,
        ["Reading Desk"] = ReadingDesk.Sceneries,
    };

    static readonly Dictionary<string, Scenery> pictures = new()
    {
        ["Open Cover"] = OpenCover.Behind,
        ["Last Candle"] = LastCandle.Picture,
        ["Lantern Morning"] = LanternMorning.Picture,
        ["Snail Shop"] = SnailShop.Picture,
        ["Lotus Lake"] = LotusLake.Picture,
        ["Magpie Nest"] = MagpieNest.Picture,
    };

    public static TheoryData<string> Places => [.. places.Keys];

    public static TheoryData<string> Pictures => [.. pictures.Keys];

    [Theory]
    [MemberData(nameof(Places))]
    public void A_place_is_drawn_behind_and_before_a_fight_and_round_the_board(string name)
    {
        var place = places[name];
        AssertDrawn(place.Behind, 1);
        AssertDrawn(place.Board, 1);
        AssertDrawn(place.Before, .01f);
    }

    [Theory]
    [MemberData(nameof(Pictures))]
    public void A_picture_fills_the_screen(string name) => AssertDrawn(pictures[name], 1);

    [Fact]
    public void The_cover_of_the_title_leaves_room_for_the_night() =>
        AssertDrawn(OpenCover.Cover, .6f);

    /// <summary>
    /// Checks that the layers cover the given share of the frame, that no icon is missing, and that
    /// the stacked layers match the scenery drawn in one piece. The last check finds layers in the
    /// wrong order.
    /// </summary>
    static void AssertDrawn(Scenery scenery, float covered)
    {
        using var log = new LogLines();
        var layers = scenery.Layers();
        var drawn = Small(canvas =>
        {
            canvas.ClipRect(scenery.Frame);
            foreach (var layer in layers)
                Lay(canvas, layer);
        });
        var whole = Small(scenery.Draw);

        Assert.Empty(log.Complaints);
        float frame = scenery.Frame.Width * scenery.Frame.Height / 100;
        Assert.InRange(drawn.Count(pixel => pixel.Alpha > 250) / frame, covered * .97f, 1.03f);
        Assert.InRange(drawn.Zip(whole, Difference).Average(), 0, 1.5);
    }

    static void Lay(SKCanvas canvas, SceneryLayer layer)
    {
        using var paint = new SKPaint { BlendMode = layer.Blend };
        canvas.SaveLayer(paint);
        layer.Draw(canvas);
        canvas.Restore();
    }

    static SKColor[] Small(Action<SKCanvas> draw)
    {
        using var picture = new SKBitmap(Width, Height);
        using var canvas = new SKCanvas(picture);
        canvas.Scale(Width / Scenery.Width);
        draw(canvas);
        return picture.Pixels;
    }

    static int Difference(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);

    [Fact]
    public void Intricate_icons_can_be_joined_into_one_shape()
    {
        var wood = Enumerable
            .Range(0, 12)
            .Select(i => Icons.Icon("pine-tree").Placed(i * 37, i % 3 * 11, 90))
            .Aggregate((row, pine) => row.Join(pine));
        Assert.InRange(wood.Bounds.Width, 450, 500);
    }
}
