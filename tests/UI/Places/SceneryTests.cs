/*
 * Draws the game's sceneries into small bitmaps and checks their pixels, then checks the geometry
 * of the opening cover and of moving layers. The drawing theories receive a name, look the scenery
 * up in a dictionary and pass it to AssertDrawn, which renders it once layer by layer and once
 * whole through Small. The remaining tests need no bitmap: they map points through transforms and
 * compare where these land over time.
 */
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

    /// <summary>
    /// The theories get names instead of sceneries, so a failing case is reported under a readable
    /// name. A new place needs only an entry in the dictionary.
    /// </summary>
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

    /// <summary>The glow on the sky does, so a line would show beside a wide window's margin.</summary>
    [Fact]
    public void The_sky_of_the_title_covers_all_of_a_pixel_in_which_the_screen_ends()
    {
        // Makes the scenery 54.75 pixels wide, so its right edge ends three quarters of the way
        // into pixel column 54. Plain edge smoothing would leave that pixel at an alpha of about
        // 191, but it must be 255.
        const float scale = (Width / 2 + .75f) / Scenery.Width;
        using var pixels = new SKBitmap(Width, Height);
        using var canvas = new SKCanvas(pixels);
        canvas.Scale(scale);
        OpenCover.Behind.Draw(canvas);
        Assert.Equal(255, pixels.GetPixel(Width / 2, 40).Alpha);
    }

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
        // A bitmap pixel is a tenth of a unit scale on each side, so it stands for 100 square
        // units. `covered` is only a lower bound, with 3% tolerance: .6 demands at least .582 of
        // the frame, and more also passes.
        float frame = scenery.Frame.Width * scenery.Frame.Height / 100;
        Assert.InRange(drawn.Count(pixel => pixel.Alpha > 250) / frame, covered * .97f, 1.03f);
        Assert.InRange(drawn.Zip(whole, Difference).Average(), 0, 1.5);
    }

    static void Lay(SKCanvas canvas, SceneryLayer layer)
    {
        using var paint = new SKPaint { BlendMode = layer.Blend };
        // The layer is drawn apart and blended as a whole on Restore, so its blend mode does not
        // act between its own shapes.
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

    /// <summary>
    /// Sums the differences of the three colours and ignores alpha: (10, 20, 30) against (12, 19,
    /// 30) gives 3.
    /// </summary>
    static int Difference(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);

    [Fact]
    public void Intricate_icons_can_be_joined_into_one_shape()
    {
        // The last tree is placed at 11 x 37 = 407, and with a size of up to 90 the row is at most
        // 497 wide. A join that lost trees at either end would fall short of 450.
        var wood = Enumerable
            .Range(0, 12)
            .Select(i => Icons.Icon("pine-tree").Placed(i * 37, i % 3 * 11, 90))
            .Aggregate((row, pine) => row.Join(pine));
        Assert.InRange(wood.Bounds.Width, 450, 500);
    }

    [Fact]
    public void The_cover_of_the_title_swings_open_on_its_left_edge()
    {
        Vec2 hinge = (64, 900),
            edge = (936, 900);
        // Follows a point on the free edge from closed to fully open in quarter steps. It may only
        // move left, while the hinge stays at 64.
        float[] places = [.. Enumerable.Range(0, 5).Select(i => Opened(i, edge).X)];
        Assert.Equal(edge.X, places[0], 1f);
        Assert.Equal(places.OrderDescending(), places);
        Assert.InRange(places[^1], hinge.X + 100, edge.X - 300);
        Assert.All(Enumerable.Range(0, 5), i => Assert.Equal(hinge.X, Opened(i, hinge).X, 1f));
        // What comes nearer looks larger.
        float[] heights =
        [
            .. Enumerable
                .Range(0, 5)
                .Select(i => Opened(i, edge + (0, 700)).Y - Opened(i, edge - (0, 700)).Y),
        ];
        Assert.Equal(1400, heights[0], 1f);
        Assert.Equal(heights.Order(), heights);

        static Vec2 Opened(int quarters, Vec2 point) =>
            OpenCover.Opened(quarters / 4f).MapPoint(point);
    }

    /// <summary>
    /// The pivot given to the swinging motions must equal the one in the test, (300, 200), because
    /// the test checks that this point stays still.
    /// </summary>
    public static TheoryData<string, LayerMotion> Motions =>
        new()
        {
            { "swings about its pivot", LayerMotion.Sway(10, 4, 300, 200) },
            { "swings about its pivot", LayerMotion.Turn(4, 300, 200) },
            { "swings about its pivot", LayerMotion.Flicker(.2f, 4, 300, 200) },
            { "moves", LayerMotion.Drift(20, 4) },
            { "falls", LayerMotion.Fall(300, 4) },
            { "rises", LayerMotion.Fall(-300, 4) },
            { "fades", LayerMotion.Breathe(.5f, 4) },
            { "fades", LayerMotion.Blink(4) },
        };

    /// <summary>Every motion begins where the layer was drawn, and never jumps while it is seen.</summary>
    [Theory]
    [MemberData(nameof(Motions))]
    public void A_moving_layer_starts_from_its_place_and_does_what_it_is_called(
        string what,
        LayerMotion motion
    )
    {
        SKPoint pivot = new(300, 200),
            tip = new(300, 100);
        // Samples eight seconds at 60 frames a second.
        var frames = Enumerable.Range(0, 480).Select(i => motion.At(i / 60f)).ToArray();
        var tips = frames.Select(it => it.Transform.MapPoint(tip)).ToArray();

        Assert.Equal((tip, 1), (tips[0], frames[0].Opacity));
        Assert.All(frames, it => Assert.InRange(it.Opacity, 0, 1));
        // Holds both ways: a fading layer must not move at all, and any other must.
        Assert.Equal(what == "fades", tips.Distinct().Count() == 1);
        // Compares neighbouring frames. A step of more than 8 units is allowed only if the layer
        // is nearly invisible, below .2 opacity, in the frame before it, as when a falling layer
        // returns to its start.
        foreach (var (i, (from, to)) in tips.Zip(tips.Skip(1)).Index())
            if (SKPoint.Distance(from, to) is var way and > 8)
                Assert.True(frames[i].Opacity < .2f, $"A jump of {way} units");
        if (what == "fades")
            Assert.InRange(frames.Min(it => it.Opacity), 0, .6f);
        if (what == "swings about its pivot")
            Assert.All(
                frames,
                it => Assert.InRange(SKPoint.Distance(pivot, it.Transform.MapPoint(pivot)), 0, .1f)
            );
        // Looks a sixth of a second in, before a falling layer could have started over. Y grows
        // downwards, so falling gives a positive sign.
        if (what is "falls" or "rises")
            Assert.Equal(what == "falls" ? 1 : -1, Math.Sign(tips[10].Y - tip.Y));
    }
}
