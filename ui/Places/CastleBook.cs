/*
 * Paints the lobby from back to front with paper shapes. Lay draws sky, moon, clouds, castle and
 * book, and adds the stones around the moon when asked, which gives the two still pictures.
 * LayLights draws the fireflies and the lamp's glow as a scenery of their own, so they can lie
 * over either picture. Shapes that use chance take a fixed seed and come out the same on each
 * drawing. Most positions are plain canvas coordinates, centred on x 540.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The lobby's scenery: a castle that rises from an open book, under a full moon.
/// </summary>
public static class CastleBook
{
    /// <summary>
    /// The moon's disc, halo and stones and the gap in the stars follow MoonY, but its craters have
    /// coordinates of their own. Moving the moon means moving those too.
    /// </summary>
    const float MoonY = 640,
        BookY = 1232;

    /// <summary>
    /// Static fields are set in the order they are written, so the palette has to stand above the
    /// sceneries that receive it.
    /// </summary>
    public static readonly SceneryPalette Colours = new(
        sky: [0xffe0a0, 0xf79a5e, 0xa9587a, 0x473a72, 0x1a2650],
        papers: [0xb97a92, 0x544a80, 0x161a38],
        light: 0xffc8a0
    );

    public static readonly Scenery Picture = new(Colours, painter => Lay(painter, false));

    /// <summary>The same, with the gateway's stones around the moon.</summary>
    public static readonly Scenery WithGateway = new(Colours, painter => Lay(painter, true));

    /// <summary>The moving lights, which lie over either picture.</summary>
    public static readonly Scenery Lights = new(Colours, LayLights);

    static void Lay(SceneryPainter painter, bool hasGateway)
    {
        painter.Sky(540, 690, 1000);
        // Keeps stars at least 360 from the moon's centre, clear of the disc at 285 and of the
        // stones, whose outer edge is at 312.
        painter.Stars(70, 5, 820, (x, y) => new Vec2(x - 540, y - MoonY).Length > 360);
        Moon(painter);
        if (hasGateway)
            GatewayStones(painter);
        painter.Piece(Clouds(936, 90, seed: 3), 0xe88a7a, 0x8a4c7c, .22f);
        painter.Piece(Clouds(1010, 120, seed: 8), 0xa3628c, 0x4c3a7a, .3f);
        painter.Piece(Pines(1086, 80, 120, 160, seed: 4), 0x6a5a98, 0x34346a);
        painter.Glow(540, 756, 400, 0xffe6a0, .8f);
        Castle(painter);
        // Drawn after the castle, so that this ground covers the feet of the walls, which end at
        // 1180.
        painter.Piece(Pines(1176, 104, 140, 130, seed: 14), 0x2f8a86, 0x164a60, .45f);
        // Darkens the lower part before the book is drawn, which keeps the book itself bright. The
        // rectangle runs past the bottom edge, where the canvas cuts it off.
        using (var dusk = Vertical(1240, 1420, Night.Fade(0), Rgb(0x102a3c), Night))
            painter.Canvas.DrawRect(0, 1240, Scenery.Width, Scenery.Height, dusk);
        Book(painter);
        // The sway is given the same point as the wizard, 262 and 1262, so the two have to be
        // moved together.
        painter.Moving(
            Sway(1.2f, 3.2f, 262, 1262),
            painter => Travellers.Wizard(painter.Canvas, 262, 1262, 228)
        );
    }

    static void LayLights(SceneryPainter painter)
    {
        Fireflies(painter, new(40, 900, 1040, 1180), 12, 3, 0xffe08a);
        // Lies over the castle's lamp, which Castle draws around 540 and 762.
        painter.Moving(Breathe(.6f, 3.6f), painter => painter.Glow(540, 760, 130, 0xfff6d0));
    }

    static void Moon(SceneryPainter painter)
    {
        // Fades to the same colour without opacity at the circle's own radius, so the halo shows
        // no rim.
        using (var halo = Radial(540, MoonY, 470, Rgb(0xffe9b0, .9f), Rgb(0xffe9b0, 0)))
            painter.Canvas.DrawCircle(540, MoonY, 470, halo);
        painter.Piece(Disc(540, MoonY, 285), 0xfffdf0, 0xffe6a8, 0, 0);
        foreach (var (x, y, radius) in Triples("420 560 34  690 500 22  672 736 40  470 450 18"))
            painter.Tint(Disc(x, y, radius), Rgb(0xf2cf8a, .45f));
    }

    static void GatewayStones(SceneryPainter painter)
    {
        // The stone is drawn upright above the origin, from 262 to 312 away, with its rune midway
        // at 287. Placed has to turn it before moving it, so that it circles the moon's centre.
        // Seven stones at steps of 16 degrees span -48 to 48.
        var stone = Poly("-32 -312  32 -312  26 -262  -26 -262");
        for (int i = -3; i <= 3; i++)
        {
            var rune = Star(0, -287, i % 2 == 0 ? 15 : 11, 4, i % 2 == 0 ? .42f : 0);
            painter.Piece(Placed(stone), 0x6fc8b8, 0x2a8488);
            painter.Lit(Placed(rune), 16, 0x9affd8);

            SKPath Placed(SKPath piece) => piece.Turned(i * 16).Moved(540, MoonY);
        }
    }

    /// <summary>A bank of clouds that rises towards the sides.</summary>
    static SKPath Clouds(float y, float rise, int seed)
    {
        var random = new Random(seed);
        var bank = Poly(
            (-100, y - rise),
            (540, y + 20),
            (1180, y - rise),
            (1180, 1200),
            (-100, 1200)
        );
        // Steps by the radius of the disc just added, so neighbours overlap. The height follows
        // the square of the distance from the middle: y at x 540, and y - rise at x 0 or 1080,
        // before the random drop.
        for (float x = -80; x < 1180; )
        {
            float radius = random.Between(46, 108),
                side = (x - 540) / 540;
            bank = bank.Join(Disc(x, y - side * side * rise + random.Between(0, 26), radius));
            x += radius;
        }
        return bank;
    }

    /// <summary>Ground with a row of pines, which leaves a gap for the castle.</summary>
    static SKPath Pines(float y, float step, float size, float gap, int seed)
    {
        var sheet = Ground(y, 20, 1330, seed);
        var random = new Random(seed);
        for (float x = 20; x < Scenery.Width; x += step)
        {
            // The height is drawn before the gap is tested, so changing the gap leaves the other
            // pines as they were. The gap counts to either side: with 160 and a step of 80, the
            // pines at 420 to 660 are left out.
            float height = size + random.Between(0, 70);
            if (MathF.Abs(x - 540) > gap)
                sheet = sheet.Add(Pine(x - height / 2, y + 10 - height * .93f, height));
        }
        return sheet;
    }

    static void Castle(SceneryPainter painter)
    {
        Tones shaded = new(0xe9b89a, 0x9a6a86, 0),
            warm = new(0xf6d2b4, 0xb0827e, 0),
            bright = new(0xffe9cc, 0xc99a86, 0),
            blue = new(0x5ab4cc, 0x1f6a88, 0),
            amber = new(0xffb84a, 0xb4601a, 0);
        // Towers further back come first, in shaded tones; the two warm ones at the end stand in
        // front of the middle tower.
        Tower(372, 910, 66, shaded, blue, "935 1030");
        Tower(706, 850, 72, shaded, blue, "878 962 1046");
        // The flag's pole ends at 504, just above the tip of the middle roof at 710 - 175 * 1.16 =
        // 507.
        Part(Hand("M540 504 L540 430 Q590 420 628 446 Q590 452 566 478 L540 474 Z"), amber);
        Wall(540, 710, 116, bright, "855 957 1060");
        var lamp = Box(487, 708, 593, 808, 8);
        painter.Tint(lamp.Grown(7), Rgb(0x554c4b));
        painter.Shine(lamp, 540, 762, 82, 0xffffff, 0xfff0b0, 0xffc65c);
        painter.Trace(Hand("M513 712 V806 M540 712 V806 M567 712 V806"), Rgb(0x72605a), 7);
        Part(Box(464, 807, 616, 826, 5), bright);
        Roof(540, 710, 116, new(0xff7a56, 0xb4291f, 0));
        Tower(448, 980, 60, warm, amber, "1005 1078");
        Tower(630, 1010, 56, warm, amber, "1034");

        void Tower(float x, float top, float width, Tones wall, Tones roof, string windows)
        {
            Wall(x, top, width, wall, windows);
            Roof(x, top, width, roof);
        }

        void Wall(float x, float top, float width, Tones wall, string windows)
        {
            // A wall widens from 88% of its width at the top to 112% at the foot.
            float narrow = width * .44f,
                wide = width * .56f;
            Part(
                Poly((x - narrow, top), (x + narrow, top), (x + wide, 1180), (x - wide, 1180)),
                wall
            );
            foreach (var (i, y) in Numbers(windows).Index())
            {
                // Windows alternate sides: for the tower at 372 with width 66, the first is
                // centred near 364 and the second near 381.
                float middle = x + (i % 2 == 0 ? -.12f : .14f) * width;
                painter.Lit(Arch(-.1f, 0, .1f, .34f).Moved(middle, y, width), width * .3f);
            }
        }

        void Roof(float x, float y, float width, Tones tones) =>
            Part(
                Hand("M0 -175 Q16 -70 66 -4 Q0 12 -66 -4 Q-16 -70 0 -175 Z", x, y, width / 100),
                tones
            );

        // Lays a grown copy underneath as the border, then the sheet. What is left after cutting
        // away a copy moved by -10 and -3 is a strip along the right and lower edges, which is
        // tinted as shade.
        void Part(SKPath sheet, Tones tones)
        {
            var border = Mix(tones.Bottom, Ink, .6f);
            painter.Piece(sheet.Grown(5), border, border, .42f, 0);
            painter.Piece(sheet, tones.Top, tones.Bottom, 0);
            painter.Tint(sheet.Without(sheet.Moved(-10, -3)), border.Fade(.3f));
        }
    }

    static void Book(SceneryPainter painter)
    {
        painter.Canvas.Lay(
            Leaves(36, 12),
            Rgb(0xd9482f),
            Rgb(0x7a1c1c),
            Rgb(0xffb090),
            2.5f,
            20,
            26
        );
        // Runs from the lowest leaf to the highest, since later leaves cover earlier ones. Only
        // their edges stay visible, in alternating colours.
        for (int i = 5; i > 0; i--)
            painter.Tint(Leaves(i * 5, 4 - i * .4f), Rgb(i % 2 == 0 ? 0xdcc196u : 0xf3e0bcu));
        var top = Leaves(0, 0);
        painter.Shine(top, 540, BookY + 40, 520, 0xe8cf9e, 0xfff4d0, 0xfff8e6, 0xfbeed2);
        painter.Canvas.LitEdge(top, SKColors.White, 2.5f);
        var lines = Lines((540, BookY - 22), (540, BookY + 110));
        // Four lines of writing, each 20 lower and 8 longer than the last, are drawn on the right
        // page and mirrored to the left.
        for (int i = 0; i < 4; i++)
            lines = lines.Add(
                Hand($"M70 26 C180 -12 330 -14 {430 + i * 8} 8", 540, BookY + 4 + i * 20).Twin()
            );
        painter.Trace(lines, PageEdge.Fade(.45f), 4, top);

        static SKPath Leaves(float drop, float spread)
        {
            // The half leaf reaches 1 past the middle, so the two halves overlap and join without
            // a seam. It is 520 wide, so the scale moves its outer corner out by exactly spread:
            // 12 makes it 532.
            var leaf = Hand(
                "M1 -22 C-100 -86 -320 -74 -474 -36 L-520 96 C-340 52 -110 42 1 110 Z",
                540,
                BookY + drop
            );
            return leaf.Join(leaf.Mirrored())
                .Transformed(SKMatrix.CreateScale(1 + spread / 520, 1, 540, 0));
        }
    }
}
