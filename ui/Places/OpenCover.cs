/*
 * Paints the title screen as three sceneries, so that the cover can swing between the pages behind
 * it and the light before it. LayCover draws in flat board coordinates, and OnCover slants them
 * into the ajar position. InWindow goes one step further and gives Sky, Ice and Wood an origin at
 * the window's upper left. Opened then returns the transform that takes the already slanted cover
 * to any stage of opening. LayBehindCover can also paint a wider area, for windows that extend
 * beyond the scenery.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The scenery of the title screen: a slightly open book with the game's name on its cover.
/// </summary>
public static class OpenCover
{
    const float BoardWidth = 900,
        BoardHeight = 1480;

    /// <summary>
    /// The cover's corners, clockwise from the upper left. The left edge is the hinge.
    /// </summary>
    static readonly (float, float)[] ajar = Pairs("64 226  936 172  936 1734  64 1676"),
        open = Pairs("64 226  560 20  560 1886  64 1676");

    /// <summary>
    /// Needs ajar, so it has to stay below it: static fields are initialised in the order they are
    /// written.
    /// </summary>
    static readonly SKMatrix ajarTransform = Perspective(ajar, BoardWidth, BoardHeight);
    static readonly SKPath window = Arch(134, 372, 816, 1390);

    /// <summary>
    /// The plain painting covers exactly one scenery, and surround calls the same method with
    /// whatever rectangle is to be filled, so both agree where they overlap.
    /// </summary>
    public static readonly Scenery Behind =
            new(
                MoonAttic.Colours,
                painter => LayBehindCover(painter, new(0, 0, Scenery.Width, Scenery.Height)),
                surround: LayBehindCover
            ),
        Cover = new(MoonAttic.Colours, LayCover),
        Before = new(MoonAttic.Colours, LayLight);

    /// <summary>
    /// The transform that swings the cover on its hinge: 0 is ajar and 1 is open.
    /// </summary>
    public static SKMatrix Opened(float progress)
    {
        // The two hinge corners are equal in both lists and stay fixed. Halfway, the upper right
        // corner is at 748, 96. Progress is not limited here, so values outside 0 to 1 overshoot.
        var corners = ajar.Zip(open, (from, to) => Between(from, to, progress)).ToArray();
        // The cover is painted with ajarTransform already applied. The inverse therefore acts
        // first and flattens it, and the new perspective acts second. At progress 0 the two cancel
        // out.
        return Perspective(corners, BoardWidth, BoardHeight).PreConcat(ajarTransform.Invert());
    }

    static (float, float) Between((float X, float Y) from, (float X, float Y) to, float progress) =>
        (from.X + (to.X - from.X) * progress, from.Y + (to.Y - from.Y) * progress);

    static void LayCover(SceneryPainter painter)
    {
        OnCover(painter, Board);
        InWindow(painter, Sky);
        // Sky contains moving layers. A new still layer lets Ice cover them, and the one before
        // Wood does the same for anything moving in Ice.
        painter.Cover();
        InWindow(painter, Ice);
        painter.Cover();
        InWindow(painter, Wood);
        OnCover(painter, painter => painter.Canvas.LitEdge(window, Ink.Fade(.5f), 10));
        OnCover(painter, painter => Logo.Draw(painter, 475, 270, 800));
    }

    static void OnCover(SceneryPainter painter, Action<SceneryPainter> lay)
    {
        painter.Canvas.Save();
        // Concat adds to the transform that is already set, so the cover also works on a painter
        // that is scaled or shifted.
        painter.Canvas.Concat(in ajarTransform);
        lay(painter);
        painter.Canvas.Restore();
    }

    static void InWindow(SceneryPainter painter, Action<SceneryPainter> lay) =>
        OnCover(
            painter,
            painter =>
            {
                // The clip comes before the shift because the window path is in board coordinates.
                // After the shift, the view runs from 0, 0 to 682, 1018.
                painter.Canvas.ClipPath(window, antialias: true);
                painter.Canvas.Translate(134, 372);
                lay(painter);
            }
        );

    static void LayLight(SceneryPainter painter)
    {
        // The light dims to .55 halfway through each 4.6 seconds. Plus is given for the layer as a
        // whole, so that it brightens what is beneath it.
        painter.Moving(Breathe(.45f, 4.6f), PageLight, SKBlendMode.Plus);
        Fireflies(painter, new(900, 160, 1070, 1500), 14, 4, 0xffe08a);
    }

    /// <summary>
    /// Draws everything behind the cover. It extends seamlessly to the sides of a wide window.
    /// </summary>
    static void LayBehindCover(SceneryPainter painter, SKRect window)
    {
        // Here window is the rectangle to fill and hides the field of that name, which is the arch
        // in the cover.
        Night(painter, window);
        Table(painter, window);
        Pages(painter);
        MonsterPicture.All["Pyogo"].Draw(painter.Canvas, 972, 1716, 230, lean: 8);
    }

    static void Night(SceneryPainter painter, SKRect window)
    {
        // The screen may end within a pixel, which the sky must cover as fully as the glow on it.
        var sky = Box(SKRect.Inflate(window, 40, 0));
        painter.Shine(sky, 600, 860, 1200, 0x6a4c80, 0x2f3768, 0x13264a, 0x081924);
        // Floor is needed for windows that start left of 0: -.5 widths must give tile -1, while a
        // plain cast would give 0 and leave that side without stars.
        int first = (int)MathF.Floor(window.Left / Scenery.Width);
        // Each tile is one scenery wide and takes its seed from its number. Tile 0 therefore has
        // the same stars however wide the window is, and a wider window only adds tiles.
        for (int i = first; i * Scenery.Width < window.Right; i++)
        {
            painter.Canvas.Save();
            painter.Canvas.Translate(i * Scenery.Width, 0);
            // Only tile 0 contains the book, so only there are stars limited to the margins beside
            // and above it.
            bool isBookThere = i == 0;
            painter.Stars(
                90,
                5 + i,
                1400,
                (x, y) => !isBookThere || x < 54 || x > 1044 || y < 160,
                twinkling: true
            );
            painter.Canvas.Restore();
        }
    }

    static void Table(SceneryPainter painter, SKRect window)
    {
        const float low = 1960;
        // Never narrower than the scenery itself, with 40 to spare on both sides.
        float left = MathF.Min(window.Left, 0) - 40,
            right = MathF.Max(window.Right, Scenery.Width) + 40;
        // The middle of the edge is a fixed curve, and straight lines continue it outwards with a
        // slope of .08, close to the curve's slope at its ends, so no kink shows. With left at
        // -540, the edge has dropped from 1640 to 1680.
        var table = Cut(table =>
        {
            table.MoveTo(left, 1640 - (left + 40) * .08f);
            table.LineTo(-40, 1640);
            table.CubicTo(300, 1612, 780, 1612, 1120, 1640);
            table.LineTo(right, 1640 + (right - 1120) * .08f);
            table.LineTo(right, low);
            table.LineTo(left, low);
            table.Close();
        });
        painter.Piece(table, 0x54406c, 0x10182e, .6f, 3);
        // The table always ends at the same height, which keeps its shading independent of the
        // window. Anything lower is filled with the table's darker colour, overlapping by 1 to
        // avoid a seam.
        if (window.Bottom > low)
            painter.Tint(Box(left, low - 1, right, window.Bottom), Rgb(0x10182e));
    }

    /// <summary>Draws the book's glowing pages.</summary>
    static void Pages(SceneryPainter painter)
    {
        using (var shadow = Blur(Ink.Fade(.75f), 30))
            painter.Canvas.DrawOval(540, 1722, 500, 36, shadow);
        painter.Glow(960, 900, 900, 0xffa84a, .75f);
        painter.Piece(Poly("84 236  1030 222  1030 1676  84 1662"), 0x8a2420, 0x4a1218, .6f, 3);
        // Pages go from the lowest to the topmost. Each is 10 narrower at the right and 4 shorter
        // at top and bottom, from right edge 1020 to 980, so a strip of every lower page stays
        // visible.
        for (int i = 0; i < 5; i++)
        {
            float right = 1020 - i * 10;
            var page = Poly((90, 246), (right, 236 + i * 4), (right, 1660 - i * 4), (90, 1650));
            painter.Shine(page, 900, 900, 860, 0xffffff, 0xfff0b8, 0xffc860, 0xe8893a);
            painter.Trace(page, Rgb(0xc8702a, .45f), 2);
        }
        // The bar lies along the cover's free edge, near x 936. The cover hides its left part and
        // the rest seems to shine out of the gap.
        using var beam = Blur(Rgb(0xfff0b8, .8f), 34);
        painter.Canvas.DrawRect(930, 300, 26, 1290, beam);
    }

    /// <summary>
    /// Draws the light that spills past the cover's edge. It fades out before the edge of the
    /// screen.
    /// </summary>
    static void PageLight(SceneryPainter painter)
    {
        using var ray = Blur(SKColors.White, 14);
        ray.BlendMode = SKBlendMode.Plus;
        // Colour fades to nothing at x 1076, and Clamp keeps it transparent from there to the end
        // of the shape at 1120.
        using var fading = SKShader.CreateLinearGradient(
            new(930, 0),
            new(1076, 0),
            [Rgb(0xffc860, .42f), Rgb(0xffa040, 0)],
            SKShaderTileMode.Clamp
        );
        ray.Shader = fading;
        painter.Canvas.DrawPath(Poly("934 220  1120 60  1120 1840  934 1690"), ray);
    }

    static void Board(SceneryPainter painter)
    {
        var canvas = painter.Canvas;
        var board = Box(0, 0, BoardWidth, BoardHeight, 22);
        canvas.Shadow(board.Moved(6, 0), 0, 14, .30f);
        painter.Shine(board, 430, 700, 1000, 0xd8492f, 0xb22f28, 0x74191f);
        canvas.LitEdge(board, Rgb(0xffb090, .8f), 4);
        // A dark line with a light one beside it makes the crease along the hinge.
        painter.Trace(Lines("46 0  46 1480"), Ink.Fade(.35f), 10);
        painter.Trace(Lines("54 0  54 1480"), Rgb(0xffa080, .35f), 3);
        var frame = Bitten(new(84, 36, 866, 1444), 54);
        painter.Trace(frame, Rgb(0x5a1418, .6f), 9);
        painter.Trace(frame, Rgb(0xffc860), 5);
        // Fills the whole opening. The view drawn later covers the inside and leaves a rim 16
        // wide.
        painter.Tint(window.Grown(16), Rgb(0x5a1418));
        painter.Trace(window.Grown(16), Rgb(0xffc860), 5);
    }

    // Sky, Ice and Wood draw the view through the cover's window (682 x 1018): landmarks of all
    // five acts from back to front, joined by a lit path.

    static void Sky(SceneryPainter painter)
    {
        painter.Shine(
            Box(0, 0, 682, 1018),
            341,
            400,
            680,
            0xfff0c8,
            0xffb880,
            0xb8608c,
            0x4a3f8a,
            0x20265c
        );
        var random = new Random(8);
        // Stars go to the two paths in turn, 22 each: the first is painted still and the second
        // fades in and out.
        SKPath[] stars = [new(), new()];
        for (int i = 0; i < 44; i++)
            stars[i % 2] = stars[i % 2]
                .Add(
                    Star(
                        random.Between(0, 682),
                        random.Between(0, 320),
                        random.Between(2, 8),
                        4,
                        .3f
                    )
                );
        painter.Tint(stars[0], Rgb(0xfffbe8, .9f));
        painter.Moving(
            Breathe(.8f, 3.7f),
            painter =>
            {
                // A moving layer takes over the transform but not the clip, so the window is
                // clipped again here. Its path is shifted back by the window's corner because the
                // origin now lies there.
                painter.Canvas.ClipPath(window.Moved(-134, -372), antialias: true);
                painter.Tint(stars[1], Rgb(0xfffbe8, .9f));
            }
        );
        // These two threads come before the moon, which covers their lower ends and seems to hang
        // from them.
        painter.Trace(Lines("320 0  320 130").Lines("380 0  380 172"), Rgb(0xfff3d0, .75f), 2.5f);
        painter.Put(MoonAttic.Moon, 300, 232, .66f);
        // Landmarks from other acts bring their own palette. The moon needs none, as the cover
        // already uses the attic's colours.
        painter.Put(KilnHills.Skull, 556, 530, .38f, KilnHills.Colours);
        var embers = Poly(
            "-20 520  60 462  130 496  230 440  300 490  420 470  520 500  610 480  700 500  "
                + "700 1060  -20 1060"
        );
        // The triples are points of the lit path with its width. It widens from 8 here to 110 in
        // the foreground, and each hill's piece starts a little above the end of the one behind,
        // so the path looks continuous.
        Hill(painter, embers, 0xf49a70, 0xa85068, "318 480 8  360 530 14  300 580 18  330 640 20");
        painter.Moving(
            Sway(1.6f, 5.4f, 196, 650),
            painter => painter.Put(PaperSnow.Ship, 196, 650, .40f, PaperSnow.Colours)
        );
    }

    static void Ice(SceneryPainter painter)
    {
        var ice = Poly(
            "-20 640  60 610  120 640  210 618  300 646  400 606  470 634  560 590  640 622  "
                + "700 600  700 1060  -20 1060"
        );
        Hill(painter, ice, 0xb4dcec, 0x5a94bc, "330 630 20  420 690 26  360 740 30  340 800 30");
        painter.Canvas.LitEdge(ice, Rgb(0xfbffff), 9);
        painter.Put(LanternMarsh.Windmill, 566, 776, .50f, LanternMarsh.Colours);
    }

    static void Wood(SceneryPainter painter)
    {
        var marsh = Blob("-20 770  150 738  330 764  520 746  700 760  700 1160  -20 1160")
            .Reeds(470, 690, 770, 60, 20, 3)
            .Reeds(-10, 240, 760, 60, 22, 4);
        Hill(painter, marsh, 0x9a6a9c, 0x54427e, "340 750 30  270 810 38  330 860 46  380 930 50");
        painter.Put(FernWood.TreeHouse, 104, 956, .54f, FernWood.Colours);
        var wood = Blob("-20 910  160 876  340 900  520 872  700 906  700 1160  -20 1160");
        Hill(painter, wood, 0x3a8a84, 0x143f54, "380 880 52  400 930 64  340 980 84  320 1060 110");
        Travellers.Wizard(painter.Canvas, 372, 968, 160);
        var ferns = new SKPath()
            .Frond(-10, 1030, -1.2f, 210, .8f, 9, 54, 12, 6)
            .Frond(30, 1030, -.7f, 160, .8f, 9, 54, 12, 6);
        // Mirrored around 341, the middle of the 682 wide window, so that ferns frame both lower
        // corners.
        painter.Piece(ferns.Twin(341), 0x14405a, 0x0a2434, .45f);
    }

    static void Hill(SceneryPainter painter, SKPath hill, uint high, uint low, string path)
    {
        painter.Piece(hill, high, low, edge: 2.5f);
        painter.Canvas.Save();
        // The path and its glow must not spill over the hill's crest, or the path would seem to
        // float before the hill behind.
        painter.Canvas.ClipPath(hill, antialias: true);
        using (var glow = Blur(Rgb(0xffe08a, .55f), 9))
            painter.Canvas.DrawPath(Strip(path), glow);
        painter.Tint(Strip(path), Rgb(0xfff0c0, .85f));
        painter.Canvas.Restore();
    }

    /// <summary>The perspective transform that maps a rectangle onto four corners.</summary>
    static SKMatrix Perspective((float X, float Y)[] corners, float width, float height)
    {
        // Corners are expected clockwise from the upper left, so the rectangle's 0, 0 goes to a,
        // width, 0 to b, width, height to c and 0, height to d. The last three must not lie on one
        // line, or the divisor below is 0.
        var (a, b, c, d) = (corners[0], corners[1], corners[2], corners[3]);
        float bx = b.X - c.X,
            by = b.Y - c.Y,
            dx = d.X - c.X,
            dy = d.Y - c.Y,
            sx = a.X - b.X + c.X - d.X,
            sy = a.Y - b.Y + c.Y - d.Y,
            across = (sx * dy - dx * sy) / (bx * dy - dx * by) / width,
            down = (bx * sy - sx * by) / (bx * dy - dx * by) / height;
        // For a parallelogram across and down are 0 and the map has no perspective. For ajar, down
        // is 0 and across is about -.00008, so the divisor falls from 1 at the hinge to .928 at x
        // 900. That matches the edge heights, 1450 / 1562, and makes the free edge look nearer.
        return new()
        {
            ScaleX = (b.X - a.X) / width + across * b.X,
            SkewX = (d.X - a.X) / height + down * d.X,
            TransX = a.X,
            SkewY = (b.Y - a.Y) / width + across * b.Y,
            ScaleY = (d.Y - a.Y) / height + down * d.Y,
            TransY = a.Y,
            Persp0 = across,
            Persp1 = down,
            Persp2 = 1,
        };
    }
}
