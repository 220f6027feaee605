/*
 * Paints a magpie beside a treasure-filled nest in a forked tree, among drifting clouds. Lay fixes
 * the depth: three far clouds, a new still layer with the tree, two low clouds, then the nest and
 * the bird. As LayerCutter orders layers, a moving piece lies above the whole still layer that is
 * current when it is drawn, even above still parts drawn later. The random shapes use fixed seeds,
 * so the picture comes out the same each time.
 */
using static MorvellanUI.LayerMotion;

namespace MorvellanUI;

/// <summary>
/// The background of the treasure screen: a magpie on its nest. The main subject is above y 1000.
/// </summary>
public static class MagpieNest
{
    public static readonly Scenery Picture = new(FernWood.Colours, Lay);

    static void Lay(SceneryPainter painter)
    {
        painter.Shine(
            Box(Picture.Frame),
            540,
            560,
            1050,
            0xfffbe0,
            0xffdf98,
            0x9ccabc,
            0x3f7a98,
            0x16344e
        );
        painter.Sun(540, 520, 250);
        Cloud(painter, 900, 0xd8ecd8, 0x8ac0bc, 3);
        Cloud(painter, 1010, 0xa8d0c8, 0x4a8a9c, 5);
        Cloud(painter, 1130, 0x5a9aa8, 0x16344e, 9);
        // Without a new still layer here, the tree would be recorded beneath the three clouds that
        // are already drifting.
        painter.Cover();
        Tree(painter);
        Cloud(painter, 1640, 0x3f7f98, 0x122c48, 6);
        Cloud(painter, 1770, 0x28567a, 0x0c1e36, 8);
        Nest(painter);
        Magpie(painter);
    }

    /// <summary>
    /// The seed chooses the outline and also sets the drift period, 10 + seed seconds, so that
    /// sheets with different seeds do not move in step.
    /// </summary>
    static void Cloud(SceneryPainter painter, float y, uint high, uint low, int seed)
    {
        var random = new Random(seed);
        // The sheet reaches 60 units beyond x 0 and 1080, more than the drift of 18, so its sides
        // do not slide into view.
        var cloud = Box(-60, y, 1140, 1980);
        // Discs stand 84 apart with radii of at least 56, so neighbours overlap and leave no gaps.
        // Their tops rise between 26 and 100 above y.
        for (float x = -20; x < 1120; x += 84)
            cloud = cloud.Disc(x, y + random.Between(0, 30), random.Between(56, 100));
        painter.Moving(Drift(18, 10 + seed), painter => painter.Piece(cloud, high, low, .25f, 3));
    }

    /// <summary>Draws the forked tree that holds the nest.</summary>
    static void Tree(SceneryPainter painter)
    {
        // Each triple is a point and a width there. Both branches start at y 1150, inside the
        // trunk, and everything is gathered in one path before painting, so that no edges are
        // drawn where the parts meet.
        var tree = Strip("560 2000 250  540 1500 170  540 1180 150  540 1060 180")
            .Strip("520 1150 120  300 1010 74  130 860 50  60 640 30  -40 480 16")
            .Strip("560 1150 120  800 1010 70  960 880 48  1010 660 30  1120 480 16");
        foreach (
            var (x, y, angle) in Triples(
                "90 740 -.3  110 800 -2.8  20 560 -.2  996 740 -2.9  1000 700 -.4  1070 560 -2.8  "
                    + "200 930 -2.4  890 940 -.7"
            )
        )
            tree = tree.Frond(x, y, angle, 170, .4f, 7, 64, 15, 5);
        painter.Piece(tree, 0x2f6a70, 0x0a2434, .45f, 3);
    }

    static void Nest(SceneryPainter painter)
    {
        // Both calls to Twigs draw from this one generator, so changing the number of twigs at the
        // back also rearranges those in front.
        var random = new Random(4);
        // These twigs form the far rim. The glow and the treasure come next, and the second bundle
        // then covers their lower parts, which makes them seem to lie inside the nest.
        painter.Piece(Twigs(random, 12, 900, 960, 400, 380), 0x8a5a3c, 0x4a2c28, .4f);
        painter.Glow(540, 740, 460, 0xffe08a, .95f);
        var canvas = painter.Canvas;
        canvas.Lantern("open-treasure-chest", 330, 520, 420, new(0xffc45a, 0x8a4a18, 0xfff6c0), 14);
        canvas.Lantern("crown", 200, 770, 150, new(0xffe27a, 0xc9800e, 0xfff6c8), 18);
        canvas.Lantern("cut-diamond", 720, 800, 110, new(0xbff0ff, 0x2f8fc8, 0xffffff), 20);
        canvas.Lantern("two-coins", 306, 806, 110, new(0xffdf7a, 0xc07a14, 0xfff6c8), 20);
        painter.Piece(Twigs(random, 26, 930, 1080, 420, 240), 0xb87c4c, 0x5a3430, .45f);
    }

    static SKPath Twigs(Random random, int count, float y0, float y1, float width0, float width1)
    {
        var twigs = new SKPath();
        for (int i = 0; i < count; i++)
        {
            // Goes from 0 for the first twig to 1 for the last, so count must be at least 2. In
            // the front bundle the rows sink from y 930 to 1080 while the width shrinks from 420
            // to 240, which gives a bowl.
            float down = i / (count - 1f),
                y = y0 + (y1 - y0) * down,
                width = width0 + (width1 - width0) * down,
                x = 540 + random.Between(-.3f, .3f) * width,
                half = width * random.Between(.5f, .8f),
                tilt = random.Between(-26, 26);
            // Both ends lie higher than the middle, so a twig sags. The tilt lifts one end and
            // lowers the other: with 10 the left end is at y - 50 and the right at y - 26.
            twigs = twigs.Strip(
                (x - half, y - 40 - tilt, 3),
                (x - half * .4f, y + 6, 13),
                (x + half * .4f, y + 8, 13),
                (x + half, y - 36 + tilt, 3)
            );
        }
        return twigs;
    }

    /// <summary>Draws the magpie in icon coordinates, mirrored to face left.</summary>
    static void Magpie(SceneryPainter painter)
    {
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(1010, 500);
        // The negative scale mirrors the icon to the left of x 1010: its 512 units cover x 1010
        // down to about 652, and y 500 to 858. Everything up to Restore uses icon coordinates.
        canvas.Scale(-.70f, .70f);
        var tail = Hand(
            "M150 400 L300 400 C290 520 250 640 190 740 L120 720 C140 620 150 520 150 400 Z"
        );
        painter.Tint(tail.Grown(14), Rgb(0x0c1626));
        painter.Piece(tail, 0x2a4478, 0x2f7a80, 0);
        canvas.Lantern("raven", 0, 0, 512, new(0x3c5a94, 0x14203c, 0xffe9a0), 14);
        // Intersecting the patch with the bird's own icon keeps the white inside its outline,
        // however roughly the patch is drawn.
        var breast = Blob("330 150  420 210  380 330  250 360  200 270  250 190");
        painter.Piece(
            Icons.Icon("raven").Combined(breast, SKPathOp.Intersect),
            0xfffdf2,
            0xc8d0dc,
            0,
            4
        );
        canvas.Lantern("diamond-ring", 452, 96, 110, new(0xffe27a, 0xc9800e, 0xffffff), 24);
        // The open eye is drawn over a closed one, which shows during a blink.
        painter.Tint(Disc(356, 66, 36), Ink);
        painter.Trace(Hand("M334 64 Q356 84 378 64"), Rgb(0x8ab0e0), 6);
        // The open eye vanishes for the last .14 seconds of each 5.5. Moving has to be called
        // before Restore, because the eye's position is in icon coordinates too.
        painter.Moving(
            Blink(5.5f),
            painter => painter.Canvas.OpenEye(new(356, 66, 30, .3f, -10), Rgb(0xffe08a))
        );
        canvas.Restore();
    }
}
