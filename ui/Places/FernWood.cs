/*
 * Draws the forest act in four layers, which Sceneries bundles: Behind, Above, Before and Board.
 * Behind builds on Wood, which paints the trees in any palette and lets the caller add a landmark
 * between its rows. Board frames the map with terraces and uses the tree house and the Above layer
 * again at a smaller scale. TreeHouse and Toadstools draw around their own origin, and Put places
 * them.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.Plants;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of act 1: a forest in late sunlight, with a tree house.</summary>
public static class FernWood
{
    /// <summary>
    /// Has to stand above Sceneries, since static fields are set in the order they are written.
    /// </summary>
    public static readonly SceneryPalette Colours = new(
        sky: [0xffeeb4, 0xffc06a, 0x9fc09a, 0x24626e],
        papers: [0x93b68f, 0x2b7480, 0x0a2434],
        light: 0xffe09a
    );

    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        Wood(painter, 3, () => painter.Put(TreeHouse, 712, 800));
        Fireflies(painter, new(40, 300, 1040, 800), 18, 11, 0xfff3a0);
    }

    public static void Above(SceneryPainter painter)
    {
        // The boughs enter from beyond both sides and point inwards. The joints that Bough returns
        // serve twice, as the outline of the limb and as the places where ferns grow.
        var left = Bough(-40, 167, .32f, 432, 44, 6, .5f);
        var right = Bough(1120, 159, MathF.PI - .3f, 238, 44, 6, -.5f);
        var boughs = new SKPath().Limb(left).Limb(right);
        for (int i = 2; i < left.Length; i += 3)
            Fern(left[i], 1);
        for (int i = 2; i < right.Length; i += 6)
            Fern(right[i], -1);
        // One more frond continues the left bough beyond its last joint.
        var (_, x, y, angle, _) = left[^1];
        boughs = boughs.Frond(x, y, angle + .1f, 130, .3f, 6, 50, 12, 4);
        // The boughs are in shade, so they are drawn without the usual light gradient.
        var paper = painter.Paper(3);
        painter.Canvas.Lay(boughs, paper, paper, Mix(paper, Colours.Light, .32f), 1.8f, 8, 16, .5f);

        // Adds to the shared boughs path, so the calls have to come before it is laid. Side 1 on
        // the left and -1 on the right both turn a fern downwards: .32 + 1.25 and 3.14 - .3 - 1.25
        // are each close to a quarter turn. Towards the tip, ferns get shorter and lean closer to
        // the bough.
        void Fern(Joint joint, float side) =>
            boughs = boughs.Frond(
                joint.X,
                joint.Y,
                joint.Angle + side * (1.25f - joint.Along * .7f),
                150 * (1.1f - joint.Along * .35f),
                -side / 2,
                7,
                56,
                13,
                4
            );
    }

    /// <summary>
    /// The right pair mirrors the left around x 540, with 1110 for -30 and an angle of 1.25 - PI
    /// for -1.25. Its fronds are slightly shorter, so the sides are not exact copies.
    /// </summary>
    static void Before(SceneryPainter painter) =>
        painter.Lay(
            new SKPath()
                .Frond(-30, 1020, -1.25f, 206, .9f, 10, 70, 14, 7)
                .Frond(10, 1034, -.72f, 165, .6f, 9, 58, 12, 6)
                .Frond(1110, 1020, 1.25f - MathF.PI, 193, -.9f, 10, 70, 14, 7)
                .Frond(1070, 1034, .72f - MathF.PI, 158, -.6f, 9, 58, 12, 6),
            4.2f
        );

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Blob(Hollow(terrace, 24, 150, 10)), Pines);
        painter.Put(TreeHouse, 124, 1420, .74f);
        painter.Put(Toadstools, 930, 1370);
        var ferns = new SKPath();
        foreach (var (x, y) in Pairs("20 1420  230 1480  360 1600"))
            ferns = ferns.Frond(x, y, -1.2f, 130, .9f, 8, 46, 10, 5);
        // Knolls mirrors its hill but not the plants it is given, so the ferns are mirrored here
        // first.
        Knolls(painter, ferns.Twin());
        Corners(painter, Above);

        void Pines(int terrace)
        {
            // Pines stand on terraces 1 to 3 only; the farthest one and the two nearest stay bare.
            if (terrace is 0 or > 3)
                return;
            var pines = new SKPath();
            foreach (var (y, size) in Pairs("880 110  980 130  1090 110  1210 130"))
            {
                // Puts about 70% of the pine's width outside the opening's edge and lets the rest
                // lean over it. The right pine sits 10 further out and 30 lower than a true mirror
                // image.
                float x = Slope(terrace, y) - size * .7f,
                    top = y - size * .9f;
                pines = pines.Add(Pine(x, top, size)).Add(Pine(1090 - x - size, top + 30, size));
            }
            // Adds .2 to the terrace's own depth, so on terrace 2 the pines lie at 2.3 and the
            // ground at 2.1.
            painter.Lay(pines, 1 + terrace * .65f);
        }
    }

    /// <summary>
    /// Draws the forest in the painter's palette: the sun behind hills, three rows of trees and
    /// shafts of light.
    /// </summary>
    public static void Wood(SceneryPainter painter, int seed, Action? landmark = null)
    {
        // Heights are fractions of the painter's range, so the wood fits a painter of any height,
        // while x stays in fixed canvas units.
        float top = painter.Top,
            height = painter.Bottom - top,
            middle = top + height * .46f;
        painter.Sky(540, middle, height * .82f);
        painter.Sun(540, middle - height * .02f, height * .235f);
        var hills = Ground(top + height * .62f, 40, painter.Bottom, seed + 1, 5);
        // Leaves out pines 6 to 9, which opens the middle for the sun. The remainders vary the
        // trees without a random source: pine 1 is 7 lower and 93 tall, pine 2 is 14 lower and 96
        // tall.
        for (int i = 0; i < 16; i++)
            if (i is < 6 or > 9)
                hills = hills.Add(
                    Pine(67.5f * i - 11, top + height * .5f + i * 37 % 30, 90 + i * 53 % 50)
                );
        painter.Lay(hills, 0);
        painter.Lay(
            Ground(top + height * .72f, 22, painter.Bottom, seed + 2)
                .Tree(238, top + height * .74f, height * .95f, 26, seed + 5, 46)
                .Tree(853, top + height * .74f, height * .95f, 28, seed + 8, 46)
                .Tree(351, top + height * .72f, height * .9f, 15, seed + 12, 34)
                .Tree(756, top + height * .72f, height * .9f, 15, seed + 15, 34),
            1
        );
        // Drawn between the second and third rows, so the nearest trees and ground can cover it.
        landmark?.Invoke();
        painter.Lay(
            Ground(top + height * .8f, 18, painter.Bottom, seed + 4, 3)
                .Tree(92, top + height * .84f, height * 1.15f, 46, seed + 21, 64)
                .Tree(1004, top + height * .84f, height * 1.15f, 48, seed + 27, 64),
            2
        );
        // The inner painter hides the outer one on purpose of scope: the shafts have to be drawn
        // with the painter that Moving passes in.
        painter.Moving(Breathe(.7f, 9), painter => Shafts(painter, middle));
    }

    static void Shafts(SceneryPainter painter, float from)
    {
        var light = painter.Colours.Light;
        using var shaft = Vertical(from, painter.Bottom, light.Fade(.3f), light.Fade(0));
        shaft.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 18);
        // Five shafts start 28 apart and end 260 apart, so they fan out: the outermost run from
        // 484 and 596 down to centres at 20 and 1060.
        for (int i = -2; i <= 2; i++)
            painter.Canvas.DrawPath(
                Poly(
                    (540 + i * 28, from),
                    (590 + i * 260, painter.Bottom),
                    (490 + i * 260, painter.Bottom)
                ),
                shaft
            );
    }

    public static void TreeHouse(SceneryPainter painter)
    {
        // The trunk stands on the origin and grows towards negative y. The parts follow from back
        // to front: trunk, ladder, hut, roof, then the balcony and its lantern.
        var tree = Strip("-8 80 230  0 0 110  -8 -140 74  10 -260 66  0 -360 62  4 -470 44")
            .Strip("-8 -330 34  -72 -380 22  -122 -470 16  -146 -590 10")
            .Strip("12 -330 34  88 -380 22  124 -470 16  168 -600 10")
            .Frond(-118, -460, -2.6f, 110, .5f, 6, 40, 9, 4)
            .Frond(-140, -550, -2.4f, 100, .5f, 6, 36, 8, 4)
            .Frond(126, -470, -.4f, 110, -.5f, 6, 40, 9, 4);
        painter.Lay(tree, 1.25f);
        var ladder = Strip("-75 -360 4  -78 -220 4  -74 -100 4")
            .Strip("-45 -360 4  -46 -220 4  -42 -100 4");
        for (int y = -338; y < -110; y += 22)
            ladder = ladder.Box(-76, y, -44, y + 5, 2);
        painter.Lay(ladder, 2.1f, 1);
        var wall = Poly("-62 -470  70 -470  58 -360  -50 -360");
        painter.Piece(wall, 0x9a9a72, 0x5c5a4e);
        var planks = new SKPath();
        // The planks are 24 apart at the top and 21 at the bottom, following the wall as it
        // narrows. They run past it at both ends, so the wall is passed along to bound them.
        for (int i = 0; i < 7; i++)
            planks = planks.Lines((-72 + i * 24, -480), (-62 + i * 21, -350));
        painter.Trace(planks, Ink.Fade(.22f), 3, wall);
        painter.Glow(4, -412, 100);
        painter.Lit(Disc(4, -412, 25));
        // The window's bars span exactly the disc of radius 25 around 4 and -412, so they change
        // together with it.
        painter.Trace(Lines("4 -437  4 -387").Lines("-21 -412  29 -412"), Rgb(0x3c3430), 4);
        var roof = Blob(
            "4 -592  26 -538  102 -454  74 -448  46 -438  18 -446  -10 -438  -38 -447  -66 -439  "
                + "-94 -454  -18 -538"
        );
        painter.Piece(roof, 0xc8805e, 0x74483e);
        painter.Trace(Shingles(), Ink.Fade(.25f), 3, roof);
        var balcony = Box(-90, -362, 100, -349, 4).Box(-36, -392, 94, -386, 3);
        for (int x = -28; x < 90; x += 28)
            balcony = balcony.Box(x, -388, x + 5, -360);
        painter.Lay(balcony, 2.4f);
        Lantern(painter, 88, -338, .8f, 2.6f, 14);
    }

    /// <summary>
    /// A sweep from 0 to 180 draws the lower half of an oval, which gives a hanging scale. Odd rows
    /// shift by 17, half a scale, so that the joints alternate. The rows are wider than the roof,
    /// which bounds them when they are traced.
    /// </summary>
    static SKPath Shingles() =>
        Cut(shingles =>
        {
            for (int row = 0; row < 3; row++)
            for (int i = -4; i < 5; i++)
            {
                float x = i * 34 + row % 2 * 17 - 13,
                    y = row * 30 - 538;
                shingles.AddArc(new(x, y, x + 34, y + 28), 0, 180);
            }
        });

    public static void Toadstools(SceneryPainter painter)
    {
        var stem = Strip("0 60 34  6 -30 24  0 -90 30");
        var cap = Blob("-86 -80  -70 -136  0 -176  70 -136  86 -80  0 -66");
        var spots = Disc(-36, -112, 13).Disc(8, -140, 10).Disc(40, -106, 12).Disc(0, -98, 7);
        // The same three shapes are reused for each toadstool at its own place and scale. The glow
        // scales with them: at .7 its centre lies 63 above the foot and its radius is 105.
        foreach (var (x, y, scale) in Triples("54 -20 1  -44 10 .7  10 34 .5"))
        {
            painter.Glow(x, y - 90 * scale, 150 * scale, strength: .45f);
            painter.Piece(stem.Moved(x, y, scale), 0xd8d0a0, 0x4a7068);
            painter.Piece(cap.Moved(x, y, scale), 0xd8805c, 0x84443c);
            painter.Lit(spots.Moved(x, y, scale), 14);
        }
    }
}
