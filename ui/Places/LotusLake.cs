/*
 * Paints a lake from back to front: sky, shore, water, lily pads, small lotuses, the great lotus,
 * paper boats and fireflies. Lay sets the order and places the repeated things from coordinate
 * lists, with LilyPad and Lotus drawing one plant each. Petals and boats go through Moving, whose
 * callback receives a painter of its own. A shape has to be drawn with that inner painter to take
 * part in the motion.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The background of the lake: a giant lotus. The main subject is above y 1000.</summary>
public static class LotusLake
{
    /// <summary>
    /// Lay reads Picture.Frame, so it must not run before this field is assigned.
    /// </summary>
    public static readonly Scenery Picture = new(GreenDoor.Colours, Lay);

    static void Lay(SceneryPainter painter)
    {
        painter.Shine(
            Box(Picture.Frame),
            540,
            440,
            1000,
            0xf4ffe8,
            0xa8e0cc,
            0x4a9aa8,
            0x1c4a70,
            0x0c2440
        );
        painter.Stars(70, 3, 560, (x, _) => MathF.Abs(x - 540) > 240);
        painter.Sun(540, 430, 170);
        var shore = Ground(640, 50, 1500, 4);
        // Trees 5 to 8, at x 360 to 606, are left out to keep the view of the sun open. The
        // remainder varies y between 520 and 553; tree 4, for example, stands at 520 + 148 % 34 =
        // 532.
        for (int i = 0; i < 14; i++)
            if (i is < 5 or > 8)
                shore = shore.Add(Pine(i * 82 - 50, 520 + i * 37 % 34, 120));
        painter.Piece(shore, 0x6fb8ac, 0x3a8a94, .2f);
        painter.Piece(Box(-60, 690, 1140, 1980), 0x66bcbc, 0x0a2440, .3f, 3);
        painter.Tint(Ripples(706, 1300, 16, 120, 50, 2), Rgb(0xf4ffe8, .6f));
        painter.Tint(Ripples(1010, 1700, 18, 120, 540, 5), Rgb(0xa8e0cc, .14f));
        foreach (
            var (x, y, half) in Triples(
                "190 800 90  870 770 80  330 1060 150  800 1030 170  120 1010 110  1000 920 100  "
                    + "560 1130 110"
            )
        )
            LilyPad(painter, x, y, half);
        LanternMarsh.Above(new(painter.Canvas, painter.Colours, ScenerySet.Top, ScenerySet.Bottom));
        var still = new SceneryPainter(painter.Canvas, painter.Colours);
        // Each lotus asks for four moving rings. The small ones ask a second painter on the same
        // canvas, not the one passed to Lay.
        foreach (var (x, y, scale) in Triples("200 800 .26  880 766 .22  1000 916 .3"))
            Lotus(still, x, y, scale);
        Lotus(painter, 540, 1010, 1.1f);
        foreach (var (x, y, size) in Triples("330 770 84  720 800 96  100 930 120"))
            painter.Moving(
                Drift(12, 8 + x % 3),
                painter =>
                {
                    painter.Glow(x, y - 10, size * 1.3f, strength: .7f);
                    painter.Canvas.Lantern(
                        "paper-boat",
                        x - size / 2,
                        y - size * .8f,
                        size,
                        new(0xfffaf0, 0xe8b880, 0xffe08a),
                        18
                    );
                }
            );
        Fireflies(painter, new(100, 560, 980, 1180), 22, 9, 0xfff3a0);
    }

    static void LilyPad(SceneryPainter painter, float x, float y, float half)
    {
        // The wedge starts at the pad's centre and reaches 1.2 times its half width, past the rim,
        // so that the cut is open at the edge.
        var notch = Poly(
            (x, y),
            (x + half * 1.2f, y - half * .28f),
            (x + half * 1.2f, y + half * .02f)
        );
        var pad = Oval(x, y, half, half * .27f).Without(notch);
        painter.Tint(pad.Moved(0, 7), Rgb(0x0f4450, .8f));
        painter.Piece(pad, 0x6cc49a, 0x23786c, .25f, 3);
    }

    static void Lotus(SceneryPainter painter, float x, float y, float scale)
    {
        painter.Glow(x, y - 150 * scale, 460 * scale, 0xffe0c0, .9f);
        // The petal's base is at the origin and its tip is 270 above, so turning it before moving
        // it fans the petals out from the point x, y.
        var petal = Hand("M0 0 C-70 -60 -66 -190 0 -270 C66 -190 70 -60 0 0 Z");
        Ring(7, 78, 1.12f, 0xffc0d4, 0xd8608c);
        Ring(6, 58, 1, 0xffd4e0, 0xe8789c);
        Ring(5, 46, .82f, 0xffe8ee, 0xf498b4);
        Ring(3, 26, .62f, 0xfff6f4, 0xffb8c8);

        // Rings are called from the back to the front, each with fewer, shorter and paler petals.
        // The period depends on the count, 8.2 seconds for 7 petals and 5.8 for 3, so the rings
        // slide against each other.
        void Ring(int count, float spread, float size, uint high, uint low) =>
            painter.Moving(
                Drift(3 * scale, 4 + count * .6f),
                painter =>
                {
                    // Petals are drawn from the outside in, so that the middle one is on top.
                    for (int i = 0; i < count; i++)
                    {
                        // Alternates between the two ends and closes in on the middle: 7 petals
                        // give places 0, 6, 1, 5, 2, 4, 3.
                        int place = i % 2 == 0 ? i / 2 : count - 1 - i / 2;
                        // Spreads the places evenly from -spread to spread, so place 3 of 7 stands
                        // upright. A count of 1 would divide zero by zero.
                        float turn = (place / (count - 1f) * 2 - 1) * spread;
                        painter.Piece(
                            petal.Turned(turn).Moved(x, y, size * scale),
                            high,
                            low,
                            .3f,
                            2.5f
                        );
                    }
                }
            );
    }
}
