/*
 * Paints a ring of rune stones around a glowing tunnel, for a backdrop and for a board. Sceneries
 * passes the palette and four callbacks, Behind, Above, Before and Board, to ScenerySet, and each
 * callback draws on the painter it is given. Shapes are built as paths and then laid, so later
 * calls cover earlier ones. Tunnel and Ring draw around the origin and are put in place by their
 * callers. Above is also handed to Corners by Board, while Wavy and Column return paths and draw
 * nothing.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of the gateway: a ring of stones around a tunnel.</summary>
public static class GreenDoor
{
    public static readonly SceneryPalette Colours = new(
        sky: [0xe4fff2, 0x7fe0c4, 0x2f8f94, 0x123c54],
        papers: [0x6fb8ac, 0x1f7a80, 0x081e30],
        light: 0xc8ffe6
    );

    /// <summary>
    /// Static fields are set in textual order, so this must stay below Colours or it would receive
    /// an unset palette.
    /// </summary>
    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(540, 520, 780);
        // The test is true for x below 210 or above 870, clear of the ring, which spans 240 to
        // 840.
        painter.Stars(60, 7, 560, (x, _) => MathF.Abs(x - 540) > 330);
        var ruins = Ground(700, 20, ScenerySet.Bottom, 3);
        // Column picks its top by height: 410 and 450 get capitals, 250 and 190 broken tops.
        foreach (var (x, height) in Pairs("64 410  172 250  908 190  1016 450"))
            ruins = ruins.Add(Column(x, 720, height));
        painter.Lay(ruins, .3f);
        painter.Put(Tunnel, 540, 520);
        painter.Cover();
        painter.Put(Ring, 540, 520);
        var steps = new SKPath();
        // Each step is 46 wider on both sides and starts 20 lower than the one before: the first
        // spans 300 to 780 from y 722, the last 162 to 918 from y 782.
        for (int i = 0; i < 4; i++)
            steps = steps.Box(300 - i * 46, 722 + i * 20, 780 + i * 46, ScenerySet.Bottom, 3);
        painter.Lay(steps, 1.9f, 2.5f);
        var floor = Ground(800, 6, ScenerySet.Bottom, 8, 3);
        painter.Lay(floor, 2.3f, 2.5f);
        var slabs = Lines("-20 838  1100 838")
            .Lines("-20 890  1100 890")
            .Lines("-20 958  1100 958");
        // The joints fan out from 90 apart at y 790 to 150 apart at the bottom, which makes the
        // floor recede.
        for (int i = -7; i <= 7; i++)
            slabs = slabs.Lines((540 + i * 90, 790), (540 + i * 150, ScenerySet.Bottom));
        painter.Trace(slabs, painter.Paper(4).Fade(.30f), 3, floor);
    }

    public static void Above(SceneryPainter painter)
    {
        var ivy = Strip("-20 190 40  120 208 26  260 196 4")
            .Strip("1100 190 40  960 208 26  820 196 4");
        // The fourth Vine argument changes sign at the centre: about .10 at x 20 and -.10 at x
        // 1062, so the two sides mirror each other.
        foreach (
            var (x, length) in Pairs(
                "20 330  70 210  126 120  180 70  1062 300  1010 190  956 130  900 60"
            )
        )
            ivy = ivy.Vine(x, 196, length, (540 - x) * .0002f, (int)x);
        painter.Lay(ivy, 4);
        var buds = new SKPath();
        // Each bud sits near the end of one of the longer vines: the vine at x 70 ends at about
        // 196 + 210 = 406 and its bud is at y 392. Move the two lists together.
        foreach (var (x, y) in Pairs("52 500  90 392  126 310  1030 480  990 380  956 322"))
            buds = buds.Leaf(x, y, MathF.PI / 2, 26, 9);
        painter.Lit(buds, 16, 0x9affd8);
    }

    static void Before(SceneryPainter painter)
    {
        var agave = new SKPath();
        // Leaf 1 points straight up, as y grows downwards. Leaf 0 tilts .32 radians to the left
        // and leaf 4 tilts .96 to the right.
        for (int i = 0; i < 5; i++)
            agave = agave.Leaf(i * 8 - 20, 1020, (i - 1) * .32f - MathF.PI / 2, 150 - i * 8, 22);
        painter.Lay(agave.Twin(), 4.5f);
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Poly(Hollow(terrace, 0, 2000, 2)), edge: 3);
        // The ring is placed around the boss tile.
        painter.Put(Ring, 540, 514, .98f);
        var columns = new SKPath();
        foreach (var (x, height) in Pairs("60 330  170 170  930 240  1030 380"))
            columns = columns.Add(Column(x, 1430, height));
        painter.Lay(columns, 2.6f, 3);
        var ivy = new SKPath();
        foreach (
            var (x, y, length) in Triples(
                "40 1080 240  90 1080 130  1006 1030 280  1060 1030 160  950 1170 120"
            )
        )
            ivy = ivy.Vine(x, y, length, 0, (int)x);
        painter.Lay(ivy, 3.8f);
        Knolls(painter);
        Corners(painter, Above);
    }

    /// <summary>Draws nested holes that get brighter with depth.</summary>
    public static void Tunnel(SceneryPainter painter)
    {
        // The white disc shows through the smallest hole. The sheets must then go from the
        // smallest hole to the largest, since each one covers what lies outside its own hole.
        painter.Tint(Disc(0, 0, 120), SKColors.White);
        for (int i = 0; i < 6; i++)
        {
            var sky = Colours.Sky;
            // The blend runs on across the switch: sheets 0 to 2 take .2, .6 and 1 of the way to
            // the second sky colour, and sheets 3 to 5 take .3, .6 and .9 of the way to the third.
            var paper =
                i < 3 ? Mix(sky[0], sky[1], .2f + i * .4f) : Mix(sky[1], sky[2], (i - 2) * .3f);
            // Hole radii grow from 62 to 222, and the extra turn of .6 per sheet keeps the bumps
            // from lining up. The callback below uses hole and paper, which are new in each pass,
            // and not the shared i.
            var hole = Wavy(62 + i * 32, 8 + i, 6 + i % 2, i * .6f);
            painter.Moving(
                Drift(9 - i * 1.5f, 7 + i),
                painter =>
                {
                    // The cut edge at radius 250 falls beneath the stones of Ring, which reach
                    // from 236 to 300.
                    painter.Canvas.ClipPath(Disc(0, 0, 250), antialias: true);
                    painter.Canvas.Lay(
                        Disc(0, 0, 300).Without(hole),
                        paper,
                        paper,
                        Mix(paper, SKColors.White, .6f),
                        2.5f,
                        2,
                        10,
                        .13f
                    );
                }
            );
        }
    }

    static SKPath Wavy(float radius, float rough, int waves, float turn)
    {
        // Two points per wave, one pushed out and one pulled in, so the even count lets the
        // pattern close. Radius 62, rough 8 and 6 waves give 12 points, 30 degrees apart, at 70
        // and 54 in turn.
        var edge = new (float, float)[waves * 2];
        for (int i = 0; i < edge.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.PI / waves);
            float reach = radius + (i % 2 == 0 ? rough : -rough);
            edge[i] = (cos * reach, sin * reach);
        }
        return Blob(edge);
    }

    /// <summary>Draws a ring of fourteen rune stones, one of which floats out of place.</summary>
    public static void Ring(SceneryPainter painter)
    {
        const int count = 14,
            loose = 2;
        var stone = Cut(stone =>
        {
            // The outer arc is centred on the top, at -90 degrees. The inner arc sweeps back the
            // other way, so the outline does not cross itself. A stone takes 24.4 of its 360 / 14
            // = 25.7 degrees, which leaves a narrow gap.
            stone.ArcTo(new(-300, -300, 300, 300), -102.2f, 24.4f, true);
            stone.ArcTo(new(-236, -236, 236, 236), -77.8f, -24.4f, false);
            stone.Close();
        });
        for (int i = 0; i < count; i++)
        {
            // The rune is centred at 268, halfway between the stone's radii of 236 and 300. The
            // two kinds alternate all the way round because the count is even.
            var rune = Star(0, -268, i % 2 == 0 ? 17 : 13, 4, i % 2 == 0 ? .42f : 0);
            float turn = i * 360f / count;
            if (i == loose)
                painter.Moving(
                    Drift(7, 6.5f),
                    painter => Lay(painter, Adrift(stone).Turned(turn), Adrift(rune).Turned(turn))
                );
            else
                Lay(painter, stone.Turned(turn), rune.Turned(turn));
        }

        // Must run before the turn around the ring: the pivot (0, -268) is the centre of a stone
        // still at the top, where -34 also means outwards.
        static SKPath Adrift(SKPath piece) => piece.Turned(16, 0, -268).Moved(12, -34);

        static void Lay(SceneryPainter painter, SKPath stone, SKPath rune)
        {
            painter.Lay(stone, 1.7f, 3);
            painter.Lit(rune, 18, 0x9affd8);
        }
    }

    /// <summary>A column. Short columns have a broken top instead of a capital.</summary>
    static SKPath Column(float x, float y, float height)
    {
        var column = Box(x - 38, y - 22, x + 38, y, 4).Box(x - 26, y - height, x + 26, y);
        // A height of exactly 300 still gets the broken top. The capital's two boxes overlap by 4
        // and rise 30 above the given height.
        return height > 300
            ? column
                .Box(x - 42, y - height - 30, x + 42, y - height - 8, 4)
                .Box(x - 34, y - height - 12, x + 34, y - height + 6)
            : column.Add(Poly("-26 1  -10 -22  4 -10  26 -32  26 1").Moved(x, y - height));
    }
}
