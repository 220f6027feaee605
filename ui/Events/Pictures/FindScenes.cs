/*
 * Pairs each event name with a setting and a callback that paints the picture on the EventStage it
 * is given. The table is built once, but the coordinate strings sit inside the callbacks and are
 * parsed only when a picture is drawn. Pieces are painted in the order written and later ones
 * cover earlier ones, so moving a line changes what is hidden. Briar and Poppy build plants that a
 * callback places several times.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.EventSetting;
using static MorvellanUI.EventStage;
using static MorvellanUI.MonsterPapers;

namespace MorvellanUI;

/// <summary>The pictures of events in which the player comes upon a thing or a place.</summary>
static class FindScenes
{
    public static readonly EventScene[] All =
    [
        new(
            "WarmAshes",
            NightForest,
            stage =>
            {
                stage.Glow(620, 400, 330);
                stage.Stand("campfire", 620, 280, Flame);
                stage.Cut(Box(790, 440, 990, Footing, 30), Wood);
                stage.Cut(Oval(815, 478, 22, 34), Tan);
                stage.Sparks("590 190 12  660 150 16  630 90 9");
                stage.Stand("potato", 400, 130, Tan).Eyes(62, 240, 40);
                stage.Wizard(220);
            }
        ),
        new(
            "BrambleChest",
            DuskForest,
            stage =>
            {
                // Two briars come before the chest and two after it, so that it sits inside the
                // thicket. With y growing downwards, an angle of -1.57 radians is straight up,
                // -1.9 leans left and -1.3 leans right.
                Briar(stage, 560, -1.9f, 330, 1.5f);
                Briar(stage, 850, -1.3f, 400, -1.7f);
                stage.Glow(690, 390, 230);
                stage.Stand("chest", 690, 270, Brass, on: 500);
                Briar(stage, 450, -1.5f, 330, 1.9f);
                Briar(stage, 940, -1.9f, 340, -1.6f);
                stage.Cut(Poly("470 370  530 350  520 420  495 400  480 425"), Blue);
                foreach (var (x, y) in Pairs("430 450  900 300  960 420  600 250"))
                    stage.Cut(Disc(x - 9, y, 11).Disc(x + 9, y, 11).Disc(x, y + 14, 11), Plum);
                stage.Wizard(230);
            }
        ),
        new(
            "HoneyTree",
            Forest,
            stage =>
            {
                // Trunk and branches are joined before the single Cut, so no branch shows as a
                // separate piece on the trunk. The trunk runs up to y -20, beyond the top edge.
                var tree = Strip("700 530 130  690 300 90  710 -20 70")
                    .Join(Strip("690 380 36  580 350 24  450 360 12"))
                    .Join(Strip("700 230 36  820 195 24  960 205 12"))
                    .Join(Strip("700 90 36  590 55 24  430 65 12"));
                stage.Cut(tree, Wood);
                foreach (var (x, y, size) in Triples("520 405 95  870 275 150  500 165 210"))
                {
                    stage.Glow(x, y, size);
                    stage.Put("tree-beehive", x, y, size, Brass);
                }
                foreach (var (x, y, turn) in Triples("350 170 0  800 90 30  950 400 -30"))
                    stage.Put("bee", x, y, 70, Petal, turn);
                stage.Wizard(240);
            }
        ),
        new(
            "IceHole",
            Winter,
            stage =>
            {
                stage.Cut(Oval(670, 495, 300, 52), Ice);
                stage.Cut(Oval(690, 492, 130, 26), new(0x163f7c, 0x2a8fe0, 0xb8f0ff));
                stage.Put("tropical-fish", 720, 330, 200, Ginger, -35);
                stage.Coins("830 215  880 170", 22);
                stage.Sparks("620 440 14  780 445 18");
                stage.Stand("fishing-pole", 440, 270, Wood);
                stage.Wizard(220);
            }
        ),
        new(
            "WitchLaundry",
            NightForest,
            stage =>
            {
                stage.Line("40 90  300 130  560 140  820 125  1050 80", 5, 0xfff3dc);
                stage.Put("pointy-hat", 400, 190, 130, Plum, 175);
                stage.Put("socks", 880, 185, 130, Coral);
                stage.Put("socks", 240, 170, 100, Brass);
                stage.Stand("cauldron", 650, 280, Soot);
                stage.Cut(Cloud(650, 285, 1.15f), Teal);
                stage.Glow(650, 210, 110);
                stage.Put("diamond-ring", 650, 210, 110, Brass, 15);
                stage.Stand("magic-broom", 880, 220, Tan);
                stage.Wizard(250);
            }
        ),
        new(
            "PoppyField",
            Sunset,
            stage =>
            {
                // Each triple is the head's x and y and the stem's x at the ground. Feet lie
                // nearer the middle than heads, 470 against 400 and 900 against 970, so the
                // flowers fan outwards.
                foreach (
                    var (x, y, foot) in Triples(
                        "400 380 470  490 320 540  800 320 750  900 375 820  970 440 900"
                    )
                )
                {
                    Poppy(stage, x, y, foot, 40, Pink);
                    stage.SleepingFace(x, y - 2, 6);
                }
                stage.Glow(645, 260, 220);
                stage.Steam(645, 200, 1.2f);
                Poppy(stage, 645, 270, 645, 70, Flame);
                stage.Face(645, 262, 10, lid: .5f);
                stage.Wizard(200);
            }
        ),
        new(
            "LoneLever",
            Meadow,
            stage =>
            {
                // The arrow's 256, 205 are coordinates within the sign's icon, not the picture, so
                // they stay as they are when the sign moves.
                stage
                    .Stand("wooden-sign", 860, 250, Tan)
                    .With("plain-arrow", 256, 205, 130, Coral, 90);
                // The rod comes before the knob and the base, which hide its ends: it runs down to
                // 490 and the base begins at 425.
                stage.Cut(Strip("590 490 22  680 230 18"), Steel);
                stage.Glow(685, 215, 130);
                stage.Cut(Disc(685, 215, 46), Coral);
                stage.Cut(Arch(500, 425, 680, Footing).Join(Box(470, 495, 710, 520, 6)), Soot);
                stage.Coins("590 475", 16);
                stage.Wizard(260);
            }
        ),
        new(
            "StillMill",
            Marsh,
            stage =>
            {
                stage.Cut(Poly("640 200  780 200  820 515  600 515"), Linen);
                stage.Cut(Arch(new(620, 130, 800, 215), 85, 6), Coral);
                stage.Painter.Lit(Arch(680, 425, 740, 510));
                // Each sail is built upright above the hub at 710, 220 and turned about it by 55,
                // 145, 235 or 325 degrees. The coin cut afterwards covers the crossing, so it has
                // to move with the hub.
                for (int i = 0; i < 4; i++)
                    stage.Cut(
                        Box(704, 20, 716, 220)
                            .Join(Box(716, 24, 776, 170))
                            .Without(Box(728, 40, 764, 90).Box(728, 104, 764, 154))
                            .Turned(55 + i * 90, 710, 220),
                        Wood
                    );
                stage.Coins("710 220");
                stage.Cut(Star(905, 135, 74, 14, .72f), Soot);
                stage.Cut(Oval(895, 148, 42, 36), Bone);
                stage.Face(895, 140, 9, lid: .3f);
                stage.Cut(Cloud(60, 440, 1.9f), new(0x4a3f66, 0x1c1834, 0x4a3f66));
                stage.Eye(60, 420, 12, .6f, .3f);
                stage.Eye(110, 420, 12, .6f, .3f);
                stage.Wizard(370);
            }
        ),
        new(
            "BearPantry",
            Burrow,
            stage =>
            {
                // The jars stand on three levels 130 apart. The level also picks the colour, so
                // changing 385 in the string but not in the comparison would turn the middle row
                // Teal.
                foreach (var (x, on) in Pairs("480 515  780 515  555 385  705 385  630 255"))
                {
                    stage.Stand("covered-jar", x, 150, on == 385 ? Plum : Teal, on: on);
                    stage.Cut(Box(x - 26, on - 72, x + 26, on - 40, 4), Linen);
                }
                stage.Glow(630, 450, 170);
                stage.Stand("swap-bag", 630, 145, Brass);
                stage.Cut(
                    Disc(905, 245, 36).Join(Disc(1060, 235, 36)).Join(Oval(990, 330, 118, 100)),
                    Wood
                );
                stage.Cut(Oval(975, 372, 52, 38), Bone);
                stage.Cut(Oval(975, 358, 18, 11), Soot);
                stage.Eye(935, 305, 20, .6f, -.4f);
                stage.Canvas.ClosedEye(1020, 305, 22, 1);
                stage.Wizard(240);
            }
        ),
        new(
            "MoonLadder",
            Starlight,
            stage =>
            {
                stage.Glow(760, 170, 300);
                stage.Cut(Disc(760, 170, 135), new(0xfffbe8, 0xf2c878, 0xffffff));
                // No clip to the moon is set here, so the spots stay on it by position: the one at
                // 830, 100 lies 99 from the centre and reaches 119, within the radius of 135.
                stage.Painter.Tint(
                    Disc(830, 100, 20).Disc(850, 220, 14).Disc(700, 80, 12),
                    Rgb(0xd9a860, .5f)
                );
                stage.SleepingFace(780, 160, 20);
                stage.Canvas.Lips(785, 215, 14, -3, 7);
                // Gives six rungs, from y -40 to -320. They are built around a foot at 0, 0,
                // turned about it and only then moved; the rails need the same turn and move to
                // stay aligned.
                for (int y = -40; y > -330; y -= 56)
                    stage.Cut(Box(-40, y, 40, y + 12).Turned(27).Moved(460, Footing), Tan);
                // Twin mirrors the left rail about x 0. Cut after the rungs, the rails cover their
                // ends, which lie at 40, between 32 and 46.
                stage.Cut(Box(-46, -450, -32, 0).Twin(0).Turned(27).Moved(460, Footing), Wood);
                stage.Sparks("625 190 16  650 145 14");
                stage.Wizard(260);
            }
        ),
        new(
            "PiggyBank",
            Forest,
            stage =>
            {
                stage
                    .Stand("piggy-bank", 650, 380, Pink, flipped: true)
                    .Eye(375, 262, 22)
                    .With("claw-hammer", 340, 390, 130, Steel);
                stage.Coins("870 505  930 490  985 478", 16);
                // Covers the ball of the icon, which has the colour of the pig.
                stage.Coins("650 220", 46);
                stage.Put("hearts", 450, 190, 70, Coral, -15);
                stage.Wizard(290);
            }
        ),
        new(
            "FallenStar",
            Starlight,
            stage =>
            {
                foreach (var (x, y) in Pairs("400 110  880 150"))
                {
                    stage.Painter.Trace(Lines((x, 0), (x, y)), Cream, 3);
                    stage.Cut(Star(x, y, 40, 5), Brass);
                }
                stage.Line("650 0  650 170  664 196  644 212", 4, 0xfff3dc);
                stage.Glow(660, 420, 300);
                stage.Cut(Star(660, 420, 135, 5, .56f).Turned(10, 660, 420), Brass);
                stage.Face(660, 415, 16, -1);
                stage.Put("drop", 703, 452, 30, Blue);
                stage.Steam(790, 400, .7f);
                stage.Wizard(300);
            }
        ),
        new(
            "SlowMirror",
            NightForest,
            stage =>
            {
                stage.Shadow(700, 190);
                var glass = Arch(570, 110, 830, 490);
                stage.Cut(glass.Grown(24).Join(Disc(700, 76, 32)), Brass);
                stage.Painter.Shine(glass, 700, 320, 260, 0xffeeb4, 0xffc06a, 0x9fc09a);
                stage.Canvas.Save();
                // The clip is set before the mirroring, which is about 710 and would shift the
                // glass, centred on 700, by 20.
                stage.Canvas.ClipPath(glass, antialias: true);
                stage.Painter.Piece(Oval(700, 500, 220, 70), 0x93b68f, 0x2b7480);
                // From here x becomes 1420 - x, so the wizard at 710 keeps its place but is
                // mirrored. Without the Restore, the wizard at 330 would land at 1090, outside the
                // clip.
                stage.Canvas.Scale(-1, 1, 710, 0);
                Travellers.Wizard(stage.Canvas, 710, 465, 205);
                stage.Canvas.Restore();
                stage.Sparks("620 190 22  780 440 14");
                stage.Wizard(330);
            }
        ),
    ];

    /// <summary>
    /// Joins the bough and its thorns into one path before cutting, so that the thorns grow out of
    /// the stem as one piece. The root starts 10 below Footing.
    /// </summary>
    static void Briar(EventStage stage, float x, float angle, float length, float bend)
    {
        var joints = Plants.Bough(x, Footing + 10, angle, length, 24, 8, bend);
        var briar = new SKPath().Limb(joints);
        // The thorn is built pointing up, so turning it by the joint's angle sets it square to the
        // stem. Where the stem rises straight, at -90 degrees, even joints point left and odd
        // ones, turned 180 further, point right.
        foreach (var (i, joint) in joints.Index())
            briar = briar.Join(
                Poly("-9 0  0 -34  9 0")
                    .Turned(float.RadiansToDegrees(joint.Angle) + i % 2 * 180)
                    .Moved(joint.X, joint.Y)
            );
        stage.Cut(briar, new(0x5a9a5a, 0x1c4a3c, 0x5a9a5a));
    }

    /// <summary>
    /// The head is centred on x, y and foot is the stem's x at the ground. The heart is painted
    /// last, so a face has to be drawn after the call.
    /// </summary>
    static void Poppy(EventStage stage, float x, float y, float foot, float radius, Tones petals)
    {
        // The middle point keeps two thirds of its x from the foot, so a leaning stem rises
        // steeply first: foot 470 and x 400 give 447, not the halfway 435. With foot equal to x
        // the stem is straight.
        stage.Cut(
            Strip((foot, Footing, 11), ((foot * 2 + x) / 3, (Footing + y) / 2, 10), (x, y, 8)),
            Leaf
        );
        // The petals are laid out for a radius of 1, mirrored about x 0, then scaled and moved.
        // With radius 40 each disc has a radius of 24.8, centred 20 sideways and 18 up or down
        // from the middle.
        stage.Cut(
            Disc(-.5f, -.45f, .62f).Disc(-.5f, .45f, .62f).Twin(0).Moved(x, y, radius),
            petals
        );
        stage.Cut(Disc(x, y, radius * .5f), Bone);
    }
}
