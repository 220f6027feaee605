/*
 * Paints smoking kilns and a dragon's skull lit from within, for a backdrop and for a board.
 * Sceneries passes the palette and the callbacks Behind, Above, Before and Board to ScenerySet,
 * and each draws on the painter it is given, with later calls covering earlier ones. Skull draws
 * around the origin and is put in place by its callers, while Crock takes its position directly.
 * Ribcage and Seams return paths and draw nothing. Board reuses the skull, the ribs and, through
 * Corners, the branches of Above.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of act 4: kilns and a dragon's skull filled with fire.</summary>
public static class KilnHills
{
    public static readonly SceneryPalette Colours = new(
        sky: [0xfff0b0, 0xff9a4a, 0xb8503e, 0x4a1f34],
        papers: [0xd08a60, 0x8a3c3c, 0x2c1426],
        light: 0xffd08a
    );

    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(540, 560, 780);
        // This list places the smoke here and the kilns below, so the two stay together.
        var kilns = Triples("70 690 1.1  196 700 .8  880 700 .8  1010 690 1.1");
        foreach (var (x, y, scale) in kilns)
            painter.Moving(
                Sway(2.5f, 6 + scale * x % 3, x, y - 130 * scale),
                painter =>
                    painter.Tint(
                        Strip("0 -136 16  14 -200 26  -12 -270 34  20 -350 26  6 -430 4")
                            .Moved(x, y, scale),
                        Rgb(0xffd8a0, .30f)
                    )
            );
        painter.Cover();
        var hills = Ground(690, 50, ScenerySet.Bottom, 3, 5);
        var mouths = new SKPath();
        // The chimney box reaches down to -70, inside the dome that peaks at -84, so no gap shows
        // between them.
        var kiln = Blob("-62 10  -56 -50  -24 -84  24 -84  56 -50  62 10").Box(-14, -130, 14, -70);
        foreach (var (x, y, scale) in kilns)
        {
            hills = hills.Add(kiln.Moved(x, y, scale));
            // The kilns merge into the hills as one sheet, but the mouths stay apart because they
            // are lit and must be drawn on top.
            mouths = mouths.Add(Arch(-20, -40, 20, 4).Moved(x, y, scale));
        }
        painter.Lay(hills, .1f, 3);
        painter.Lit(mouths, 30, 0xffa030);
        // The dragon faces the viewer, so its ribs are drawn behind its skull.
        painter.Piece(Ribcage(540, 560, 1.12f), 0xd27a52, 0x9a4440, .3f, 3);
        // The smaller ribcage shares the larger one's centre and comes second, so it shows inside
        // it.
        painter.Piece(Ribcage(540, 560, .84f), 0xf0a468, 0xc46a4c, .3f, 3);
        painter.Glow(540, 540, 430, 0xffe48a, .95f);
        painter.Put(Skull, 540, 700);
        painter.Haze(620, 800, .35f, Rgb(0xffa050));
        var floor = Ground(782, 12, ScenerySet.Bottom, 12);
        painter.Lay(floor, 2.9f, 3);
        painter.Trace(Seams(), Rgb(0xff8a3a, .26f), 3, floor);
    }

    /// <summary>The joints between the floor's stones.</summary>
    static SKPath Seams()
    {
        // The fixed seed gives the same joints on every drawing.
        var random = new Random(3);
        var seams = new SKPath();
        for (int row = 0; row < 4; row++)
        for (int i = -7; i < 8; i++)
        {
            // Rows grow towards the viewer: the scale goes from 1 to 1.9, and y runs 806, 857,
            // 918, 989. Odd rows shift by half a stone, as in brickwork.
            float scale = 1 + row * .3f,
                x = 540 + (i + row % 2 * .5f) * 96 * scale,
                y = 806 + row * 46 + row * row * 5,
                uneven = random.Between(-12, 12);
            var bend = (x + 48 * scale, y - 12 + uneven / 2);
            // Each stone adds a bent joint along its row and a short one from the bend up towards
            // the row behind.
            seams = seams
                .Lines((x, y + uneven), bend, (x + 96 * scale, y))
                .Lines(bend, (x + 44 * scale, y - 44));
        }
        return seams;
    }

    public static void Above(SceneryPainter painter)
    {
        // The left side alone is listed, and Twin adds the other.
        var wood = Strip("-40 170 76  80 236 46  200 246 22  300 226 5")
            .Strip("90 232 26  130 300 14  190 330 4")
            .Strip("20 220 30  40 320 18  26 420 4")
            .Strip("190 246 14  240 286 4");
        painter.Lay(wood.Twin(), 3.6f, 2.5f);
        var leaves = new SKPath();
        foreach (
            var (x, y, angle) in Triples(
                "190 330 .4  150 312 1.4  26 420 1.5  36 350 .6  240 286 .7  300 226 .2  120 286 2.2"
            )
        )
            leaves = leaves.Leaf(x, y, angle, 42, 10);
        painter.Lit(leaves.Twin(), 14, 0xff9a40);
    }

    static void Before(SceneryPainter painter)
    {
        foreach (
            var (x, y, scale) in Triples("14 960 1.25  96 1010 .8  1066 960 1.25  984 1010 .8")
        )
            Crock(painter, x, y, scale);
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Poly(Hollow(terrace, 30, 90, 33)), Embers, 4);
        painter.Put(Skull, 144, 1400, .60f);
        painter.Piece(Ribcage(960, 1308, .36f), 0xd88a62, 0x7a3438, .4f, 2.5f);
        painter.Piece(Ribcage(950, 1330, .25f), 0xf0a87a, 0x9a4a40, .4f, 2.5f);
        Knolls(painter);
        Corners(painter, Above);

        // Draws glowing gaps between the rocks.
        void Embers(int terrace)
        {
            // Terraces calls this with each terrace's number, and only 1 and 3 glow.
            if (terrace is not (1 or 3))
                return;
            var gaps = new SKPath();
            // Terrace 1 starts at y 720 and gets six gaps, terrace 3 starts at 760 and gets five.
            // A gap is 84 tall, which leaves 46 before the next.
            for (float y = 700 + terrace * 20; y < 1400; y += 130)
                gaps = gaps.Strip(
                    (Slope(terrace, y) - 26, y, 0),
                    (Slope(terrace, y + 40) - 34, y + 46, 9),
                    (Slope(terrace, y + 80) - 22, y + 84, 0)
                );
            painter.Lit(gaps.Twin(), 20, 0xff8a30);
        }
    }

    /// <summary>Draws a clay jar with a lid.</summary>
    public static void Crock(SceneryPainter painter, float x, float y, float scale)
    {
        // The foot is at y 0, so x and y give the spot where the jar stands. The lid reaches down
        // to -122, just over the rim at -124.
        var belly = Blob("-34 0  -56 -50  -50 -100  -30 -124  30 -124  50 -100  56 -50  34 0");
        painter.Piece(belly.Moved(x, y, scale), 0x7c3e40, 0x341828, .5f, 3);
        painter.Trace(Hand("M-53 -70 Q0 -52 53 -70", x, y, scale), Rgb(0xc0705a, .7f), 5);
        var lid = Box(-38, -136, 38, -122, 6).Arch(-14, -152, 14, -130);
        painter.Piece(lid.Moved(x, y, scale), 0x8e4c48, 0x5a2a34, .4f);
    }

    static SKPath Ribcage(float x, float y, float scale)
    {
        // One strip lists the right half as a zigzag from the spine outwards. It starts at x 12,
        // where the spine covers the join with its mirror image.
        var rib = Strip(
            "12 -346 44  100 -364 56  220 -334 58  340 -230 54  396 -80 48  394 60 38  "
                + "340 200 22  298 252 3"
        );
        var spine = Blob("-40 -390  0 -400  40 -390  52 -350  32 -314  0 -304  -32 -314  -52 -350");
        return rib.Twin(0).Add(spine).Moved(x, y, scale);
    }

    public static void Skull(SceneryPainter painter)
    {
        // Mirrors a feature about x 0 and gives it the skull's own shift and scale. The skull
        // below repeats those numbers, so change both together or the eyes and folds will slip off
        // the bone.
        SKPath Both(SKPath half) => half.Twin(0).Moved(0, -170, 1.22f);
        // The fire comes first and is not scaled. The chin ends at 190 * 1.22 - 170, about 62, so
        // the fire's base at 110 shows beneath it.
        painter.Lit(Blob("-36 -12  36 -12  64 50  160 110  -160 110  -64 50"), 40, 0xffa030);
        // The half starts and ends at x 0, so its mirror image meets it along that line.
        var half = Hand(
            "M0 -100 L15 -68 L40 -96 L56 -64 C92 -82 130 -144 124 -244 C178 -186 176 -90 114 -36 "
                + "L156 -34 L120 0 L150 34 L104 34 C96 58 78 68 66 86 C56 106 66 122 68 140 "
                + "C66 158 52 164 45 161 L38 190 L29 162 L14 164 L0 160 Z"
        );
        painter.Piece(
            half.Join(half.Mirrored(0)).Moved(0, -170, 1.22f),
            0xa8503e,
            0x6a2a34,
            .45f,
            3
        );
        var folds = Lines("0 -40  22 -20  84 -48  104 -16").Lines("0 40  30 60  34 76");
        painter.Trace(Both(folds), Rgb(0x4a1a28, .5f), 5);
        painter.Lit(Both(Blob("10 84  26 92  24 110  12 104")), 16, 0xffa030);
        painter.Moving(
            Breathe(.45f, 3.4f),
            painter => painter.Lit(Both(Blob("24 8  44 -16  80 -30  82 0  54 18")), 34, 0xffc040)
        );
    }
}
