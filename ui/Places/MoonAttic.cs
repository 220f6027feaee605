/*
 * Supplies the attic's palette and the painting steps for its screens and its board. Sceneries
 * bundles the four steps: Behind for the room and sky, Above and Before for the upper and lower
 * curtains, and Board for the playing field. Moon and Stairway are drawn around their own origin,
 * so Put can place them at different sizes, and Moon also appears on the title cover. The second
 * argument of Lay grows from 0 for the far ground to 3.2 for the curtains in front.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The scenery of act 5: an attic open to the night sky, with a moon in a nightcap.
/// </summary>
public static class MoonAttic
{
    public static readonly SceneryPalette Colours = new(
        sky: [0xf0e4ff, 0xb99af0, 0x6a58b0, 0x262a62],
        papers: [0x9a8ac8, 0x4a4a98, 0x14163c],
        light: 0xe8d8ff
    );

    /// <summary>
    /// Static fields are initialised in the order they are written, so this one has to stay below
    /// Colours.
    /// </summary>
    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(540, 540, 740);
        // Stars are refused in the middle column, within 190 of x 540, unless they are above y
        // 330.
        painter.Stars(100, 12, 640, (x, y) => MathF.Abs(x - 540) > 190 || y < 330, true);
        // The room needs a still layer of its own, so that the ground and beams cover the
        // twinkling stars.
        painter.Cover();
        painter.Lay(Ground(690, 60, ScenerySet.Bottom, 5), 0, 2.5f);
        // The roof beams.
        var beam = Poly("540 130  540 178  -60 700  -60 640");
        // Only the left beam is written out. It ends at x 540, so it meets its mirror image there
        // at the ridge.
        painter.Lay(beam.Twin(), .9f, 2.5f);
        painter.Lay(Box(0, 250, 1080, 276), 1.1f, 2.5f);
        painter.Put(Stairway, 372, 700);
        // The swaying face becomes a layer above the quilts that are drawn after it. That does not
        // show, because the face ends near y 537 and the quilts start well below.
        painter.Put(Moon, 716, 384, .86f);
        Quilt(painter, Ground(738, 26, ScenerySet.Bottom, 9, 3), 1, 690, 3);
        Quilt(painter, Ground(792, 10, ScenerySet.Bottom, 8), 2, 770, 5);
    }

    public static void Above(SceneryPainter painter)
    {
        Drapes(
            painter,
            Blob("-60 60  270 60  236 200  150 310  60 390  24 450  -60 460"),
            "M60 150 Q40 350 2 446 M118 150 Q78 350 9 446 M176 150 Q116 350 16 446 M234 150 "
                + "Q154 350 23 446"
        );
        // The cord covers y 436 to 458, the narrow place where this cloth ends and the one in
        // Before begins.
        var cord = Box(-20, 436, 36, 458, 10)
            .Strip("24 452 6  40 500 5")
            .Poly("32 496  48 496  54 540  28 540");
        painter.Piece(cord.Twin(), 0xffe0a0, 0xd08a3a, .4f);
    }

    /// <summary>
    /// The folds start at x 2, 9, 16 and 23, where those of Above end, so a change to one curtain
    /// needs the same change in the other.
    /// </summary>
    static void Before(SceneryPainter painter) =>
        Drapes(
            painter,
            Blob("-60 454  20 452  36 560  42 720  66 860  104 1030  -60 1030"),
            "M2 460 Q4 700 6 1010 M9 460 Q16 700 32 1010 M16 460 Q28 700 58 1010 "
                + "M23 460 Q40 700 84 1010"
        );

    static void Drapes(SceneryPainter painter, SKPath cloth, string folds)
    {
        var both = cloth.Twin();
        painter.Lay(both, 3.2f, 3);
        // Passes the cloth along as well as the folds. A mistake in the path text makes
        // ParseSvgPathData return null.
        painter.Trace(SKPath.ParseSvgPathData(folds).Twin(), Ink.Fade(.25f), 6, both);
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, Clouds, edge: 3);
        painter.Put(Moon, 116, 1190, .62f);
        painter.Put(Stairway, 950, 1440, .9f);
        Knolls(painter);
        Corners(painter, Above);

        // Cuts discs out of a terrace to give it a scalloped edge. The terrace number is the seed,
        // so each terrace keeps its own shape whatever the others do.
        static SKPath Clouds(int terrace)
        {
            var random = new Random(terrace);
            var puffs = new SKPath();
            foreach (var (x, y) in Hollow(terrace, 10, 96, 2))
                puffs = puffs.Join(Disc(x, y, random.Between(50, 84)));
            return Poly(Hollow(terrace, 0, 100, 2)).Without(puffs);
        }
    }

    /// <summary>Draws stairs that lead to a free-standing door.</summary>
    public static void Stairway(SceneryPainter painter)
    {
        // Steps are drawn from the top down, so nearer ones overlap those behind. The lowest is 92
        // wide at y 0 and the highest 64 wide at y -310, just below the door.
        for (int i = 10; i >= 0; i--)
        {
            float x = MathF.Sin(i * .8f) * 26,
                y = -i * 31,
                half = 46 - i * 1.4f,
                back = half * .86f;
            painter.Lay(
                Poly((x - half, y), (x + half, y), (x + back, y + 12), (x - back, y + 12)),
                .9f,
                3
            );
        }
        painter.Glow(0, -394, 170, 0xffe6b0, .75f);
        painter.Lay(Arch(-50, -474, 50, -326), 1.8f, 2);
        painter.Lit(Arch(-38, -462, 38, -330), 40, 0xffe0a0);
        // The leaf is painted after the lit opening and covers only its left part, so the door
        // seems to stand ajar.
        var leaf = Hand("M-38 -424 C-38 -450 -22 -460 -6 -464 L-6 -308 L-38 -330 Z");
        painter.Piece(leaf, 0xa888e0, 0x5a48a0, .3f);
        painter.Tint(Disc(-15, -382, 4), Rgb(0xffe08a));
    }

    public static void Moon(SceneryPainter painter)
    {
        painter.Glow(0, 0, 330, 0xfff0c0, .55f);
        // Only the face sways; the glow stays still. The pivot is near the chin and is converted
        // with the current transform: at 716, 384 and scale .86 it lands at about 733, 504.
        painter.Moving(Sway(2.5f, 5.2f, 20, 140), MoonFace);
    }

    static void MoonFace(SceneryPainter painter)
    {
        var face = Hand(
            "M20 -170 C120 -164 180 -80 176 10 C172 110 96 178 0 172 C-34 170 -64 158 -84 140 "
                + "C-40 138 -14 122 0 100 C-6 92 -18 92 -22 82 C-24 76 -18 72 -12 68 "
                + "C-20 66 -26 60 -22 52 C-20 46 -12 44 -8 38 C-14 30 -36 34 -46 24 "
                + "C-50 18 -36 4 -22 -22 C-16 -36 -20 -60 -24 -80 C-28 -120 -10 -150 20 -170 Z"
        );
        painter.Piece(face, 0xfffbe8, 0xffd88a, .4f, 3);
        painter.Trace(Hand("M4 -18 Q24 0 44 -18 M-12 66 Q2 78 14 66"), Rgb(0x9a5a5a), 5);
        painter.Glow(44, 40, 34, 0xff8a8a, .5f);
        var cap = Hand(
            "M-42 -72 C-30 -170 60 -230 150 -170 C210 -130 214 -60 200 10 "
                + "C188 -20 176 -60 150 -80 C110 -60 20 -56 -42 -72 Z"
        );
        painter.Piece(cap, 0x8ab8ff, 0x4a58b8, .3f);
        // The brim is painted after the cap to hide its lower edge.
        var brim = Hand("M-52 -84 C20 -64 110 -66 162 -96 L170 -70 C110 -38 20 -36 -46 -56 Z");
        painter.Piece(brim, 0xffffff, 0xd0d4ff, .3f);
        painter.Piece(Star(200, 24, 26, 5), 0xfff2b0, 0xffb84a, .3f);
    }

    /// <summary>Draws a hill covered with quilt patches in perspective.</summary>
    static void Quilt(SceneryPainter painter, SKPath hill, float depth, float y, int seed)
    {
        painter.Lay(hill, depth, 3);
        var random = new Random(seed);
        // A fixed seed repeats the same patches. A dye is drawn only for patches that are tinted,
        // so changing the test below also changes the colours that follow.
        SKColor[] dyes = [Rgb(0xff9ac8), Rgb(0x8ad0ff), Rgb(0xffe0a0), Rgb(0xc8b0ff)];
        (float, float) Corner(int column, int row) =>
            (
                540 + column * (92 + row * 20),
                y + row * (38 + row * 3) + MathF.Sin(column * .9f + row) * 6
            );

        // Corner gives neighbouring patches identical corners, so they meet exactly. Columns are
        // 92 wide in row 0 and 192 in row 5, and rows grow taller as well, which gives the
        // perspective. Row 0 reaches from x -12 to 1092, just past both sides of the screen.
        var seams = new SKPath();
        painter.Canvas.Save();
        // Keeps patches and stitches on the hill, so Restore has to wait until the seams are
        // drawn.
        painter.Canvas.ClipPath(hill, antialias: true);
        for (int row = 0; row < 6; row++)
        for (int column = -6; column < 6; column++)
        {
            var (left, right) = (Corner(column, row), Corner(column + 1, row));
            var below = Corner(column, row + 1);
            if (random.Next(5) < 2)
                painter.Tint(
                    Poly(left, right, Corner(column + 1, row + 1), below),
                    dyes[random.Next(4)].Fade(.13f)
                );
            // Adds only the left and upper sides, since the neighbours supply the others. A side
            // drawn twice could fill the gaps between its own dashes.
            seams = seams.Lines(below, left, right);
        }
        using var stitch = Paints.Line(Rgb(0xfff0ff, .35f), 3);
        using var dashes = SKPathEffect.CreateDash([11, 11], 0);
        stitch.PathEffect = dashes;
        painter.Canvas.DrawPath(seams, stitch);
        painter.Canvas.Restore();
    }
}
