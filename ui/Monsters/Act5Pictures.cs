/*
 * Holds the drawings for act 5 as one table of settings and drawing lambdas, stacked from back to
 * front in the order of their calls. It also keeps what those lambdas need beyond the common
 * parts: the bedsheet outline shared by two ghosts, Torn for ragged paper and Number for a printed
 * label. Most faces are given as MonsterEye values, but some lambdas draw eyes themselves through
 * ClosedEye or OpenEye. Nothing is painted until a lambda is called with a canvas, and the random
 * edges use fixed seeds, so repeated calls give the same picture.
 */
using static MorvellanUI.MonsterFaces;
using static MorvellanUI.MonsterParts;

namespace MorvellanUI;

/// <summary>The monster pictures of act 5, the Moon Attic.</summary>
static class Act5Pictures
{
    /// <summary>
    /// Entries may leave settings out: Mushi has no Eyes because its sleeping eyes are drawn in
    /// Over.
    /// </summary>
    public static readonly MonsterPicture[] All =
    [
        new("Gaori", 5)
        {
            Light = Rgb(0xd8f0ff),
            Weapon = "paper-plane",
            Hover = 51,
            Stance = 184,
            Eyes = EyePair(256, 46, 150, 30, lid: .4f, tilt: -10, lookY: .2f),
            Body = canvas =>
            {
                canvas.Piece(
                    "manta-ray",
                    256,
                    236,
                    470,
                    new(0x8ad8f8, 0x3a3aa0, 0xfff0b0),
                    turn: -45
                );
                // The two bows follow the tail downwards, turned opposite ways so that they look
                // loosely tied.
                canvas.Piece("bow-tie", 262, 430, 96, MonsterPapers.Coral, turn: 10);
                canvas.Piece("bow-tie", 246, 486, 96, MonsterPapers.Coral, turn: -14);
            },
            Over = canvas => canvas.Lips(256, 206, 24, 8),
        },
        new("Samchim", 5)
        {
            Light = Rgb(0xfff6e0),
            Weapon = "ringing-bell",
            Stance = 174,
            Eyes = EyePair(256, 54, 236, 38, lid: .42f, tilt: 16),
            Body = canvas =>
            {
                canvas.Shoes(new(0xffb0d0, 0x8a3a9a, 0xffffff), 256, 134, 90);
                // Passes only parts whose bounds begin above 150; parts that start lower on the
                // dial are dropped, which leaves room for the face.
                var clock = Shape("alarm-clock", 256, 262, 520, only: r => r.Top < 150);
                canvas.Lantern(clock, new(0xff9ac0, 0x7a3a9a, 0xfff6e0));
            },
            Over = canvas =>
            {
                var hands = new Tones(0x7a4ab0, 0x3a1a5a, 0xffffff);
                // This path and the next mirror each other about x 256: 140 on the left answers
                // 372 on the right. Change both to keep the face even.
                canvas.Lantern(
                    Hand("M256 300 C220 286 170 310 140 356 C180 350 230 350 256 322 Z"),
                    hands,
                    6
                );
                canvas.Lantern(
                    Hand("M256 300 C292 286 342 310 372 356 C332 350 282 350 256 322 Z"),
                    hands,
                    6
                );
                // The negative bend makes a frown whose middle sits 8 above its corners, at y 362.
                canvas.Lips(256, 370, 22, -8);
            },
        },
        new("Nalshi", 5)
        {
            Light = Rgb(0xffffff),
            Weapon = "lightning-trio",
            Hover = 20,
            Eyes = [new(316, 186, 38, Lid: .5f, Tilt: -16)],
            Body = canvas =>
            {
                canvas.Piece("sun", 96, 110, 230, new(0xffe070, 0xf09a2a, 0xfffbe0));
                // Painted before the cloud, as the drops are, so the cloud covers whatever reaches
                // up into it.
                var bolt = Hand("M330 280 L416 280 L380 356 L430 356 L316 492 L344 396 L296 396 Z");
                canvas.Lantern(bolt, new(0xfff0a0, 0xf0a02a, 0xffffff));
                foreach (var (x, y) in Pairs("110 340  180 400  236 340"))
                    canvas.Piece("drop", x, y, 84, new(0xa0e0ff, 0x3a6ad0, 0xffffff));
                // The filter leaves out parts that begin at 100 or lower, so the rain comes from
                // the drops placed by hand above.
                var cloud = Shape("raining", 256, 256, 520, only: r => r.Top < 100);
                canvas.Lantern(cloud, new(0xf0f0ff, 0x7a7ad0, 0xffffff));
            },
            Over = canvas =>
            {
                // Stands in for the second eye, as Eyes lists only the right one. A bend of -1 at
                // width 36 lifts the middle of the line by 18, which reads as a wink.
                canvas.ClosedEye(200, 190, 36, -1);
                // The mouth is a path of its own because Lips can draw only a single curve, and
                // this one waves.
                using var wavering = Line(Ink, 9);
                canvas.DrawPath(
                    Hand("M214 250 C236 274 250 250 270 250 C290 250 300 236 320 254"),
                    wavering
                );
            },
        },
        new("Mushi", 5)
        {
            Light = Rgb(0xffffff),
            Weapon = "pillow",
            Body = canvas =>
            {
                // The three points share one x, so each leg is straight. The body is drawn
                // afterwards and covers the tops.
                foreach (var x in new[] { 150f, 220f, 300f, 370f })
                    canvas.Limb(Rgb(0x5a4a88), (x, 400), (x, 440), (x, 478));
                canvas.Lantern(
                    Shape("thought-bubble", 256, 290, 600, only: r => r.Top < 100),
                    MonsterPapers.Sheet
                );
                var face = new Tones(0x8a78b8, 0x3a2c68, 0xffffff);
                // The ears sit 106 to either side of x 256 with opposite turns. The head oval
                // follows and covers their inner ends.
                canvas.Lantern(Oval(150, 226, 52, 24, -20), face);
                canvas.Lantern(Oval(362, 226, 52, 24, 20), face);
                canvas.Lantern(Oval(256, 274, 76, 104), face);
                canvas.Piece("fluffy-trefoil", 256, 150, 130, MonsterPapers.Sheet);
            },
            Over = canvas =>
            {
                canvas.ClosedEye(220, 270, 24, .8f);
                canvas.ClosedEye(292, 270, 24, .8f);
                canvas.Lips(256, 332, 14, 5, 8);
                // The tag must be painted before the number, which is centred on it at x 256.
                canvas.Lantern(Poly("212 372  300 372  306 436  206 436"), MonsterPapers.Gold, 10);
                Number(canvas, "13", 256, 423);
            },
        },
        new("HonJr", 5)
        {
            Light = Rgb(0xe8fbff),
            Weapon = "candle-flame",
            Size = 230,
            Hover = 51,
            Stance = 154,
            Eyes = EyePair(256, 50, 234, 34, lookY: -.2f),
            Body = canvas =>
            {
                canvas.Glow(256, 40, 120, Rgb(0xffd070));
                canvas.Piece("candle-light", 256, 56, 130, MonsterPapers.Gold);
                // The sheet goes over the candle, so only what rises above the cloth stays
                // visible.
                canvas.Lantern(Hand(bedsheet), MonsterPapers.Sheet);
            },
            Over = canvas => canvas.OpenMouth(256, 318, 24, 40),
        },
        new("Goo", 5, MonsterRank.Elite)
        {
            Light = Rgb(0xfff0a0),
            Weapon = "fangs",
            Hover = 31,
            Eyes = [new(161, 271, 38, Lid: .42f, Tilt: 12, LookX: .2f)],
            Body = canvas =>
            {
                // The width limit keeps the narrow parts of the icon and drops those 200 or wider.
                // The moon is then painted on top.
                canvas.Lantern(
                    Shape("meal", 256, 276, 560, only: r => r.Width < 200),
                    MonsterPapers.Steel
                );
                canvas.Piece("evil-moon", 256, 284, 400, new(0x8a6ae0, 0x2a2060, 0xfff0a0));
                canvas.Piece("santa-hat", 192, 84, 230, MonsterPapers.Coral, turn: -16);
            },
        },
        new("Hon", 5, MonsterRank.Boss)
        {
            Light = Rgb(0xe8fbff),
            Weapon = "ghost",
            Stance = 256,
            Eyes = EyePair(256, 60, 176, 38, lid: .42f, tilt: 13),
            Body = canvas =>
            {
                canvas.Glow(256, 20, 190, Rgb(0xffd070));
                canvas.Piece("candles", 256, 26, 170, MonsterPapers.Gold);
                // One outline for the body with both arms raised; the hands peak near (50, 120)
                // and (462, 120).
                var raised = Hand(
                    "M256 70 C346 70 372 136 380 200 C416 186 446 160 462 120 C500 130 516 190 500 266 C484 340 478 410 500 482 C460 500 430 466 396 484 C360 500 330 468 296 488 C262 502 240 468 206 488 C170 502 150 468 116 486 C80 500 50 472 12 482 C34 410 28 340 12 266 C-4 190 12 130 50 120 C66 160 96 186 132 200 C140 136 166 70 256 70 Z"
                );
                canvas.Lantern(raised, MonsterPapers.Sheet);
                // Each triple is the centre and size of a small ghost drawn on the big sheet.
                foreach (var (x, y, size) in Triples("120 360 126  256 400 146  392 360 126"))
                {
                    // Half the size is taken off to turn the centre into a corner: "120 360 126"
                    // is placed from (57, 297).
                    canvas.Cuts(
                        Rgb(0xfff0b0),
                        Hand(bedsheet).Placed(x - size / 2, y - size / 2, size),
                        3
                    );
                    // Offsets and radii are shares of the size, so the eyes scale with the ghost.
                    // Twin takes the ghost's own x as the axis for the second eye.
                    var eye = Oval(x - size * .11f, y - size * .07f, size * .05f, size * .08f);
                    canvas.Tint(eye.Twin(x), Rgb(0x3a2a78));
                }
            },
            Over = canvas => canvas.OpenMouth(256, 254, 40, 56),
            FuryBehind = canvas =>
            {
                canvas.Piece("lit-candelabra", 30, 60, 190, MonsterPapers.Gold, turn: -14);
                canvas.Piece("lit-candelabra", 482, 60, 190, MonsterPapers.Gold, turn: 14);
            },
        },
        new("Gumungu", 5, MonsterRank.Boss)
        {
            Light = Rgb(0xe0b0ff),
            Weapon = "papers",
            Eyes = [new(250, 246, 78, Lid: .3f, Tilt: 8, LookX: .1f, LookY: .1f, Slit: true)],
            Body = canvas =>
            {
                var page = Torn(256, 252, 226, corners: 33, rough: .12f, seed: 5);
                canvas.Lantern(page, MonsterPapers.Page);
                // The hole reaches 196 at most against the page's 226, so a ragged paper rim shows
                // around it. It has its own seed and corner count, so the two edges do not run
                // parallel.
                var hole = Torn(256, 252, 196, corners: 29, rough: .2f, seed: 12);
                canvas.Lantern(hole, new(0x4a2e80, 0x0a0820, 0xe0b0ff), 7);
                for (int i = 0; i < 9; i++)
                {
                    // Steps of 2.4 radians, about 137 degrees, scatter the nine dots round a
                    // circle of radius 150 without an obvious pattern. The dot radius cycles
                    // through 3, 4 and 5.
                    var (sin, cos) = MathF.SinCos(i * 2.4f);
                    canvas.Tint(Disc(256 + 150 * cos, 252 + 150 * sin, 3 + i % 3), Rgb(0xffe8ff));
                }
                // Flaps of the torn page, bent outwards.
                foreach (
                    var (turn, width, height) in Triples(
                        "-64 62 116  -22 44 80  14 70 130  62 50 90  118 60 70  168 54 76  236 66 100"
                    )
                )
                {
                    // Every flap is drawn upright at the top and then swung round the centre (256,
                    // 252). Without the save and restore the turns would add up from flap to flap.
                    canvas.Save();
                    canvas.RotateDegrees(turn, 256, 252);
                    // The base lies 176 from the centre and the tip 182 plus the height, so the
                    // first flap, 116 high, ends at y -46 before it is turned.
                    canvas.Lantern(
                        Poly((256 - width, 76), (256 + width, 76), (270, 70 - height)),
                        MonsterPapers.Page,
                        9
                    );
                    canvas.Restore();
                }
            },
            Over = canvas =>
            {
                // The pairs hold distances from x 256, and side mirrors them. "190 300" on the
                // right gives a finger from (389, 286) over (446, 280) down to (446, 300).
                for (int side = -1; side <= 1; side += 2)
                    foreach (var (x, y) in Pairs("190 300  182 352  152 398"))
                        canvas.Limb(
                            Rgb(0x8a5ad0),
                            (256 + side * x * .7f, 76 + y * .7f),
                            (256 + side * x, y - 20),
                            (256 + side * x, y)
                        );
            },
            FuryOver = canvas =>
            {
                // These extra eyes are drawn directly and pass no lid colour, so they get the
                // plain ink lid.
                foreach (
                    var (x, y, r) in Triples(
                        "150 170 22  362 166 26  140 262 15  376 250 17  226 374 24  306 370 18"
                    )
                )
                    canvas.OpenEye(new(x, y, r, Lid: .25f, Tilt: 8, Slit: true), Rgb(0xff8060));
            },
        },
    ];

    /// <summary>
    /// Used by HonJr at full size and by Hon for the small ghosts, so a change here reshapes both
    /// pictures.
    /// </summary>
    const string bedsheet =
        "M256 80 C360 80 396 170 400 270 C404 350 420 400 450 450 C410 470 390 430 356 448 C330 462 316 440 290 456 C262 472 250 440 220 456 C190 470 176 436 150 450 C120 466 100 440 66 450 C96 400 108 350 112 270 C116 170 152 80 256 80 Z";

    /// <summary>A round shape with a torn edge.</summary>
    static SKPath Torn(float x, float y, float radius, int corners, float rough, int seed)
    {
        // A fixed seed repeats the same edge on every call. Adding, removing or reordering the
        // random draws below changes the outline for every seed.
        var random = new Random(seed);
        var points = new (float, float)[corners];
        for (int i = 0; i < corners; i++)
        {
            // The shift is less than half a step, so corners stay in order round the circle and
            // the outline cannot cross itself.
            var (sin, cos) = MathF.SinCos((i + .5f * random.NextSingle()) * MathF.Tau / corners);
            // Even corners keep the full radius and odd ones dip by .5 to 1.5 times rough. With
            // radius 196 and rough .2 a dip lies between about 137 and 176. Keep rough below two
            // thirds, or a corner could land beyond the centre.
            float reach = radius * (i % 2 == 0 ? 1 : 1 - rough * (.5f + random.NextSingle()));
            points[i] = (x + reach * cos, y + reach * sin);
        }
        return Poly(points);
    }

    static void Number(SKCanvas canvas, string number, float x, float y)
    {
        // The typeface is loaded and released on every call. In DrawText below, x is the middle of
        // the text and y its baseline, not its top.
        using var typeface = SKTypeface.FromFile(Assets.Path("fonts/Title.ttf"));
        using var font = new SKFont(typeface, 52) { Subpixel = true };
        using var ink = Fill(Text);
        canvas.DrawText(number, x, y, SKTextAlign.Center, font, ink);
    }
}
