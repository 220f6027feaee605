/*
 * Paints a frozen sea in layers of cut paper: sky and suns, icebergs, a tilted ship, snowy ice,
 * pines and icicles. The palette and four callbacks, Behind, Above, Before and Board, go into one
 * ScenerySet, and within a callback later calls cover earlier ones. Ship and Igloo draw around
 * their own origin and are placed with Put, while Bergs, SnowPine and Icicles take their positions
 * from the caller. Random shapes come from fixed seeds, so a repaint repeats the same picture.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of act 3: a ship caught in ice.</summary>
public static class PaperSnow
{
    public static readonly SceneryPalette Colours = new(
        sky: [0xf4ffff, 0xaee0ea, 0x6fa6c4, 0x2a4f7c],
        papers: [0x9cc4d6, 0x3f7aa4, 0x10294a],
        light: 0xe6fbff
    );

    /// <summary>
    /// Has to stay below Colours: static initialisers run in textual order, and above it this would
    /// be built from an unset palette.
    /// </summary>
    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(400, 500, 800);
        FalseSuns(painter);
        painter.Sun(380, 470, 104);
        Bergs(
            painter,
            0,
            700,
            "60 300 250  270 240 150  430 220 190  560 200 110  900 260 170  1040 240 290"
        );
        // A haze veils only what is already painted: this one pales the far bergs, the next falls
        // over the ship as well, and the near bergs stay clear.
        painter.Haze(520, 760, .55f, Rgb(0xf2fcff));
        painter.Put(Ship, 716, 760);
        painter.Haze(150, 760, .30f, Rgb(0xdff4fa));
        // Painted after the ship because the sheet under these bergs starts at y 772 and hides the
        // bottom of the hull, which makes it look frozen in.
        Bergs(
            painter,
            1.2f,
            776,
            "30 260 120  200 170 60  330 150 84  480 190 50  600 160 92  740 210 66  "
                + "880 180 104  1040 260 130"
        );
        var floe = Ground(790, 10, ScenerySet.Bottom, 8, 3);
        painter.Lay(floe, 1.9f);
        SnowOn(painter, floe, 12);
        var crack = Lines("0 0  50 7  84 -4  150 5").Lines("84 -4  110 -16");
        var cracks = new SKPath();
        foreach (
            var (x, y) in Pairs("40 836  330 866  640 840  880 880  180 950  520 964  760 940")
        )
            cracks = cracks.Add(crack.Moved(x, y));
        painter.Trace(cracks, Rgb(0xe2f6fd, .35f), 2.5f, floe);
        Snowfall(painter);
    }

    /// <summary>Draws a halo around the sun, with a small sun on each side.</summary>
    static void FalseSuns(SceneryPainter painter)
    {
        // Both rings share their centre with the sun in Behind, and the small suns sit on the
        // inner one: 380 - 236 = 144 and 380 + 236 = 616. Moving the sun means changing all of
        // these.
        painter.Trace(Disc(380, 470, 236), Rgb(0xffffff, .6f), 10);
        painter.Trace(Disc(380, 470, 252), Rgb(0xffffff, .35f), 3);
        foreach (int x in (int[])[144, 616])
        {
            painter.Glow(x, 470, 74, 0xfff2c8, .95f);
            painter.Tint(Disc(x, 470, 15), Rgb(0xfffdf2));
        }
    }

    /// <summary>Draws falling scraps of paper as snow.</summary>
    public static void Snowfall(SceneryPainter painter)
    {
        var random = new Random(9);
        var scrap = Poly("-7 -5  6 -7  8 4  -5 7");
        for (int i = 0; i < 18; i++)
        {
            float x = random.Between(0, 1080),
                y = random.Between(240, 800);
            var flake = scrap.Turned(random.Next(360)).Moved(x, y, random.Between(.5f, 1.4f));
            // The second argument runs through 12, 14, 16, 18 and 20, so neighbouring scraps don't
            // share one motion.
            painter.Moving(
                Fall(360, 12 + i % 5 * 2),
                painter => painter.Piece(flake, 0xffffff, 0xe4f4fa, .2f, 0)
            );
        }
    }

    public static void Above(SceneryPainter painter) =>
        painter.Lay(
            Icicles(3, Pairs("-40 372  40 300  130 262  260 232  400 208"))
                .Add(Icicles(5, Pairs("800 208  930 236  1030 286  1120 370"))),
            2.9f,
            2.5f
        );

    static void Before(SceneryPainter painter)
    {
        // The trees stand at y 990 to 1000 and go first, so that the drift covers their feet.
        foreach (
            var (x, y, height) in Triples("92 1000 170  10 990 270  984 1000 180  1068 990 290")
        )
            SnowPine(painter, x, y, height, 4);
        var drift = Blob("-60 1040  -60 950  40 940  130 964  240 1040").Twin();
        painter.Lay(drift, 3.6f);
        SnowOn(painter, drift, 10);
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Poly(Hollow(terrace, 34, 110, 21)), Pines, 7);
        painter.Put(Ship, 130, 1380, .60f);
        painter.Put(Igloo, 930, 1400);
        Knolls(painter);
        Corners(painter, Above);

        void Pines(int terrace)
        {
            if (terrace is not (2 or 4))
                return;
            float depth = 1.6f + terrace * .5f;
            foreach (var (y, height) in Pairs("860 130  1010 150  1180 130"))
            {
                SnowPine(painter, Slope(terrace, y) - 30, y + 30, height, depth);
                // Reflects the left tree across a width of 1080, since 1080 - (Slope - 30) = 1110
                // - Slope, but samples the slope 50 lower. Both feet stand 30 below the height
                // sampled.
                SnowPine(painter, 1110 - Slope(terrace, y + 50), y + 80, height, depth);
            }
        }
    }

    static void SnowOn(SceneryPainter painter, SKPath sheet, float thick) =>
        painter.Canvas.LitEdge(sheet, Rgb(0xf6feff, .9f), thick);

    /// <summary>
    /// Draws icebergs from (x, width, height) triples, each lit on the left and capped in white.
    /// </summary>
    public static void Bergs(SceneryPainter painter, float depth, float y, string all)
    {
        // The three shapes describe a berg of width 1 and height 1 standing at the origin; y grows
        // downwards, so the peak is at -1.
        var outline = Poly("-.5 .02  -.34 -.42  -.16 -.6  0 -1  .12 -.78  .3 -.5  .5 .02");
        var right = Poly("0 -1  .12 -.78  .3 -.5  .5 .02  .1 .02  -.02 -.3  .07 -.55");
        var top = Poly("0 -1  .12 -.78  .07 -.7  .02 -.74  -.04 -.64  -.09 -.72  -.13 -.655");
        SKPath sheet = Box(-60, y - 4, 1140, ScenerySet.Bottom),
            shade = new(),
            tops = new();
        foreach (var (x, width, height) in Triples(all))
        {
            // Scales the unit shape and moves it to (x, y). For 60 300 250 with y 700, the peak
            // lands at (60, 450) and the feet at x -90 and 210, y 705.
            var size = new SKMatrix(width, 0, x, 0, height, y, 0, 0, 1);
            sheet = sheet.Add(outline.Transformed(size));
            shade = shade.Add(right.Transformed(size));
            tops = tops.Add(top.Transformed(size));
        }
        painter.Lay(sheet, depth, 2.5f);
        var dark = Mix(painter.Paper(depth + .9f), Colours.Light, .1f).Fade(.75f);
        // The gradient hangs on y, not on the height of each berg, so a low one shows only its
        // lower part.
        using (
            var face = Paints.Vertical(y - 260, y + 40, dark, painter.Paper(depth + .4f).Fade(.1f))
        )
            painter.Canvas.DrawPath(shade, face);
        painter.Tint(tops, Rgb(0xfbffff, .92f));
    }

    public static void Ship(SceneryPainter painter)
    {
        // The tilt is still on the canvas when the method returns, so the caller has to confine
        // it.
        painter.Canvas.RotateDegrees(8, 0, -40);
        var masts = Triples("-112 -424 96  90 -448 92  -10 -524 136");
        var wood = Strip("-156 -120 12  -246 -180 8  -316 -212 4");
        var furled = new SKPath();
        foreach (var (x, top, half) in masts)
        {
            wood = wood.Strip((x, -60, 17), (x, -280, 13), (x, top, 6))
                .Box(x - half * .9f, top + 34, x + half * .9f, top + 42, 4)
                .Box(x - half * 1.05f, top + 162, x + half * 1.05f, top + 170, 4);
            for (int i = -3; i <= 3; i++)
            {
                float at = x + i * half * .28f,
                    y = top + 176;
                // The offset is (i * i * 7) % 23, giving lengths of 20, 27, 25 and 37 for i = 0,
                // 1, 2 and 3, the same on both sides of the mast.
                furled = furled.Poly((at - 8, y), (at + 8, y), (at, y + 20 + i * i * 7 % 23));
            }
            furled = furled.Strip(
                (x - half, top + 172, 8),
                (x - half / 2, top + 176, 19),
                (x, top + 174, 15),
                (x + half / 2, top + 176, 19),
                (x + half, top + 172, 8)
            );
        }
        painter.Lay(wood, 2.2f, 2);
        var sail = Blob("-.8 0  0 4  .8 0  .86 52  .82 92  0 76  -.82 92  -.74 50");
        // Only the width follows the mast: half scales x, while y is just moved to top + 42, the
        // lower edge of the upper yard.
        foreach (var (x, top, half) in masts)
            painter.Piece(
                sail.Transformed(new(half, 0, x, 0, 1, top + 42, 0, 0, 1)),
                0xf2fbff,
                0xa9cfe2,
                .3f
            );
        painter.Piece(furled, 0xf2fbff, 0xc4e0ee, .3f);
        var hull = Hand(
            "M-176 -128 C-116 -92 4 -90 64 -114 L70 -164 L186 -186 L168 -100 "
                + "C156 -20 134 30 84 40 L-116 40 C-156 20 -176 -60 -196 -140 Z"
        );
        painter.Lay(hull, 2.4f, 3);
        SnowOn(painter, hull, 9);
        foreach (var (x, y) in Pairs("90 -148  122 -154  152 -160"))
            painter.Lit(Arch(x - 9, y, x + 9, y + 26));
        foreach (int x in (int[])[-112, -60, -8, 42])
            painter.Lit(Disc(x, -60, 9));
        var flag = Blob("-10 -538  24 -546  60 -532  90 -540  84 -516  54 -510  24 -520  -10 -510");
        painter.Piece(flag, 0xff8a6a, 0xc83a2a, .2f);
    }

    /// <summary>A sheet of ice with icicles along an edge given from left to right.</summary>
    static SKPath Icicles(int seed, (float X, float Y)[] edge)
    {
        var random = new Random(seed);
        var ice = Poly([(edge[0].X, 100), .. edge, (edge[^1].X, 100)]);
        foreach (var (from, to) in edge.Zip(edge.Skip(1)))
        {
            // Icicles are at least 34 wide: x -40 to 40 gives 2 of width 40. A segment shorter
            // than 34 gives a count of 0; the float divisions don't throw and the loop adds
            // nothing.
            int count = (int)((to.X - from.X) / 34);
            float width = (to.X - from.X) / count,
                drop = (to.Y - from.Y) / count;
            for (int k = 0; k < count; k++)
            {
                float length = random.Between(30, 60) * (k % 3 == 1 ? 2.1f : 1);
                // Starts 12 above the edge to overlap the sheet, so that no seam shows.
                var icicle = Poly(
                    (0, -12),
                    (width, drop - 12),
                    (width, drop),
                    (width * .6f, length * .45f),
                    (width * .5f, length),
                    (width * .4f, length * .45f),
                    (0, 0)
                );
                ice = ice.Add(icicle.Moved(from.X + k * width, from.Y + k * drop));
            }
        }
        return ice;
    }

    /// <summary>
    /// Stacks four shrinking tiers from the bottom up, each overlapping the one below. For height
    /// 200 the lowest reaches from y - 20 to y - 92, past the next foot at y - 60, and the top one
    /// ends near y - 200.
    /// </summary>
    public static void SnowPine(SceneryPainter painter, float x, float y, float height, float depth)
    {
        painter.Lay(Box(x - height * .03f, y - height * .2f, x + height * .03f, y), depth);
        var tier = Blob("0 -36  4 -14  10 0  5 -1.5  0 2  -5 -1.5  -10 0  -4 -14");
        for (int i = 0; i < 4; i++)
        {
            float wide = height * (.03f - i * .0055f),
                high = height * (.01f - i * .0005f),
                foot = y - height * (.1f + i * .2f);
            var branches = tier.Transformed(new(wide, 0, x, 0, high, foot, 0, 0, 1));
            painter.Piece(branches, painter.Paper(depth - 2.2f), painter.Paper(depth), .4f, 0);
            SnowOn(painter, branches, height * .03f);
        }
    }

    public static void Igloo(SceneryPainter painter)
    {
        // The pines go first: their feet lie within the dome, which hides them and leaves the tops
        // showing.
        SnowPine(painter, 100, -10, 260, 3.2f);
        SnowPine(painter, -20, -40, 190, 3);
        var dome = Hand("M-120 20 C-120 -70 -66 -120 0 -120 C66 -120 120 -70 120 20 Z");
        painter.Piece(dome, 0xeaf8ff, 0x6fa2c4, .4f, 3);
        var joints = Lines("-120 -16  120 -16")
            .Lines("-120 -48  120 -48")
            .Lines("-120 -80  120 -80");
        // The middle row is shifted by 14, half its spacing of 28, so that the blocks overlap like
        // bricks. The spacing narrows from 30 to 20 towards the top.
        for (int i = -5; i < 6; i++)
            joints = joints
                .Lines((i * 30, 10), (i * 28, -16))
                .Lines((14 + i * 28, -16), (13 + i * 25, -48))
                .Lines((i * 24, -48), (i * 20, -80));
        painter.Trace(joints, Rgb(0x4a7ca0, .4f), 3, dome);
        painter.Piece(Arch(-60, -62, 20, 20), 0xf6fdff, 0x88b4d0, .4f, 3);
        painter.Lit(Arch(-46, -46, 6, 20), 40);
    }
}
