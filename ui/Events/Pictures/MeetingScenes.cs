/*
 * Pairs each event name with a setting and a callback that composes the picture from icons, cut
 * shapes and creatures drawn by Travellers and MonsterPicture. A callback paints from back to
 * front, so the order of its calls decides what stands before what. Some numbers are picture
 * coordinates, while those chained onto a placed icon belong to that icon's own grid. Callbacks
 * and helpers that move or turn the shared canvas wrap this in Save and Restore, because whatever
 * is drawn next uses the same canvas.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.EventSetting;
using static MorvellanUI.EventStage;
using static MorvellanUI.MonsterPapers;

namespace MorvellanUI;

/// <summary>The pictures of events in which the player meets somebody.</summary>
static class MeetingScenes
{
    public static readonly EventScene[] All =
    [
        new(
            "Start",
            Room,
            stage =>
            {
                stage.Stand("book-pile", 880, 190, Coral);
                // The level 375 is where the candle meets the book pile, as 330 is where the cat
                // meets the suitcase. Resizing a lower thing means adjusting the level of the one
                // on top.
                stage.Stand("candle-holder", 880, 120, Brass, on: 375);
                stage.Stand("suitcase", 610, 380, Tan);
                stage
                    .Stand("cat", 610, 270, Soot, flipped: true, on: 330)
                    .With("pointy-hat", 392, 20, 220, Plum, -8);
                stage.Wizard(290);
            }
        ),
        new(
            "StartAct1",
            Meadow,
            stage =>
            {
                foreach (float x in Numbers("650 790 930"))
                    stage.Stand("wooden-fence", x, 220, Linen, on: 490);
                // The cat wears the same hat numbers as in the Start picture. They belong to the
                // cat's icon, so they hold at either size, 270 or 260; change both pictures
                // together to keep the cat alike.
                stage
                    .Stand("cat", 770, 260, Soot, flipped: true, on: 335)
                    .With("pointy-hat", 392, 20, 220, Plum, -8);
                // The sandwich is placed before the basket so that the basket hides its lower part
                // and it seems to stick out.
                stage.Put("sandwich", 515, 385, 150, Brass, -15);
                stage.Stand("basket", 500, 210, Tan);
                stage.Wizard(230);
            }
        ),
        new(
            "TollBridge",
            Marsh,
            stage =>
            {
                // The bridge spans 250 to 930 with the default half width of 340. Its deck is
                // highest at 590, where the owl stands on 465, just above the deck's middle line
                // at 480.
                Bridge(stage, 590, 480);
                stage.Glow(850, 350, 170);
                stage.Stand("old-lantern", 850, 180, Brass, on: 470);
                stage.Stand("owl", 600, 390, Tan, on: 465).Eyes(72, 140, 44, .45f);
                stage.Wizard();
            }
        ),
        new(
            "TollFee",
            NightForest,
            stage =>
            {
                stage.Canvas.Save();
                // The pivot is the point the bridge is built around, so the bridge tilts in place.
                // The canvas is restored before the owl, which would otherwise tilt and shift too.
                stage.Canvas.RotateDegrees(-14, 760, 330);
                Bridge(stage, 760, 330, 290);
                stage.Canvas.Restore();
                // Two Eye calls give the eyes different lids, .8 and .3. Their x values, 184 and
                // 328, lie 72 either side of 256, matching the Eyes(72, ...) call for the owl in
                // TollBridge.
                stage.Stand("owl", 680, 420, Tan).Eye(184, 140, 44, .8f).Eye(328, 140, 44, .3f);
                stage.Stand("chest", 150, 130, Brass);
                stage.Wizard(270);
                stage.Coins("400 505  460 515");
            }
        ),
        new(
            "MothLamp",
            Starlight,
            stage =>
            {
                stage.Cut(Strip("900 525 34  906 300 28  896 90 26  800 44 22  620 50 16"), Wood);
                stage.Cut(Poly("850 300  1000 290  1036 322  1004 356  854 364"), Tan);
                stage.Glow(620, 280, 340);
                stage.Line("620 50  620 110", 8);
                stage.Painter.Lit(Poly("470 160  770 160  740 420  500 420"));
                // Both left wings are added together before Twin mirrors them about 620, so the
                // ovals at 550 and 570 gain partners at 690 and 670. The spots and the body use
                // the same axis.
                stage.Cut(
                    Oval(550, 250, 72, 46, 28).Add(Oval(570, 325, 48, 32, -35)).Twin(620),
                    Plum
                );
                stage.Cut(Disc(540, 246, 17).Twin(620), Brass);
                // Both feelers are one line whose middle stretch, at y 225, is hidden by the head
                // cut next: the disc at 246 with radius 36 reaches up to 210.
                stage.Line("585 185  612 225  628 225  655 185");
                stage.Cut(Oval(620, 290, 28, 66).Join(Disc(620, 246, 36)), Bone);
                stage.Face(620, 244, 9, lid: .4f);
                stage.Put("open-book", 620, 335, 96, Coral);
                // Roof and base come after the moth and the lit glass, so that they frame both and
                // the moth appears to be inside the lamp.
                stage.Cut(
                    Poly("590 96  650 96  796 168  444 168").Box(484, 414, 756, 440, 8),
                    Soot
                );
                stage.Wizard(240);
            }
        ),
        new(
            "MistHeron",
            Shore,
            stage =>
            {
                foreach (var (x, size) in Pairs("350 110  460 150  600 200"))
                {
                    stage.Stand("mason-jar", x, size, Steel);
                    // The mist is scaled with its jar: size 150 puts it 63 above Footing at scale
                    // .3125. It is painted over the jar, since the icon would cover it the other
                    // way round.
                    stage.Cut(Cloud(x, Footing - size * .42f, size / 480), Plum);
                }
                stage.Stand("heron", 810, 470, Snow, flipped: true).Eye(300, 72, 15, .4f);
                stage.Cut(Cloud(610, 175, .6f), Plum);
                stage.Wizard(180);
            }
        ),
        new(
            "ColdMouse",
            Rain,
            stage =>
            {
                stage.Cut(Oval(640, 522, 220, 20), Blue);
                stage.Cut(Strip("560 450 10  545 300 9  580 170 7"), Leaf);
                // Hand takes SVG path data. The hole is taken out of the leaf before cutting, so
                // the background shows through it.
                stage.Cut(
                    Hand("M470 215 Q600 60 830 200 Q650 170 470 215 Z").Without(Disc(670, 160, 14)),
                    Leaf
                );
                stage.Mouse(670, 1.35f, Teal);
                stage.Coins("640 440", 46);
                stage.Wizard(270);
            }
        ),
        new(
            "MouseHouse",
            Winter,
            stage =>
            {
                // Each storey is inset by row * row * 5, so the walls curve inwards: row 0 spans
                // 500 to 900, row 5 only 625 to 775. Storeys are 65 high but rise by 62, and the
                // overlap of 3 leaves no gaps.
                for (int row = 0; row < 6; row++)
                    stage.Cut(
                        Box(
                            500 + row * row * 5,
                            450 - row * 62,
                            900 - row * row * 5,
                            515 - row * 62,
                            30
                        ),
                        row % 2 == 0 ? Coral : Linen
                    );
                stage.Cut(Strip("740 150 44  830 110 44  910 150 44  960 110 40"), Coral);
                stage.Painter.Lit(
                    Arch(660, 400, 740, 515)
                        .Disc(590, 355, 24)
                        .Disc(810, 355, 24)
                        .Disc(700, 240, 24)
                );
                stage.Mouse(450, .75f, Plum);
                stage.Mouse(570, .5f, Teal);
                stage.Mouse(850, .55f, Brass);
                stage.Mouse(950, .42f, Blue);
                stage.Wizard();
            }
        ),
        new(
            "MouseShop",
            Winter,
            stage =>
            {
                stage.Glow(830, 380, 280);
                stage.Stand("furnace", 830, 340, Soot);
                stage.Steam(830, 180);
                stage.Mouse(560, 1.4f, Coral);
                // The crown is placed in picture coordinates, not on the mouse, so changing the
                // mouse's position or its scale of 1.4 means moving the crown by hand.
                stage.Put("crown", 560, 245, 100, Brass);
                stage.Cut(Box(438, 300, 454, Footing, 4), Tan);
                stage.Cut(Oval(446, 295, 17, 24), Coral);
                stage.Painter.Put(SceneryProps.Flame, 446, 282);
                stage.Coins("650 505  690 512  670 480");
                stage.Wizard();
            }
        ),
        new(
            "LoudAcorn",
            Forest,
            stage =>
            {
                stage.Cut(Blob("470 520  480 450  640 430  800 450  820 520"), Grey);
                stage.Put("acorn", 640, 300, 290, Tan, -42);
                // The eyes are drawn on the stage rather than chained onto the acorn, so they stay
                // level although the acorn is turned by -42. The mouth at 638 lies midway between
                // 605 and 672.
                stage.Eye(605, 315, 18, .3f);
                stage.Eye(672, 315, 18, .3f);
                stage.Canvas.OpenMouth(638, 362, 30, 44);
                // A collection expression has no type of its own, so the cast is needed for
                // foreach to compile. Each string is one stroke, two on either side of the acorn.
                foreach (
                    string shout in (string[])
                        [
                            "480 260  430 225",
                            "470 320  405 320",
                            "800 260  850 225",
                            "810 320  875 320",
                        ]
                )
                    stage.Line(shout, 9, 0xfff3dc);
                stage.Wizard(230);
            }
        ),
        new(
            "GrownOak",
            Meadow,
            stage =>
            {
                stage.Cut(Hand("M520 520 Q590 470 580 250 L740 250 Q730 470 800 520 Z"), Wood);
                stage.Cut(Cloud(660, 160, 3.1f), Leaf);
                stage.Face(660, 345, 20, lid: .3f);
                stage.Coins("470 200  600 90  800 200  700 190  880 225", 22);
                stage.Pages("540 175 -14  740 100 12");
                stage.Wizard(250);
            }
        ),
        new(
            "DollTea",
            DuskForest,
            stage =>
            {
                stage.Cut(Box(760, 440, 860, Footing, 12), Tan);
                stage.Doll(810, 460);
                // The last number before the paper is the height of the table top. The teapot and
                // the cup repeat it as their level, so the three values of 400 belong together.
                stage.Table(570, 150, 400, Pink);
                stage.Stand("teapot", 530, 170, Teal, on: 400);
                stage.Stand("coffee-cup", 665, 90, Linen, on: 400);
                stage.Wizard(250);
            }
        ),
        new(
            "CoinRaven",
            AutumnForest,
            stage =>
            {
                stage.Cut(Strip("1090 400 46  860 385 34  620 410 14"), Wood);
                // The list mixes numbers with icon names, so it is spelled out as tuples instead
                // of a string for Pairs. The icons are placed after the branch and hang in front
                // of it.
                foreach (
                    var (x, icon) in (ValueTuple<float, string>[])
                        [(680, "key"), (870, "spoon"), (950, "diamond-ring")]
                )
                    stage.Put(icon, x, 460, 80, Steel);
                stage
                    .Stand("raven", 770, 340, Soot, flipped: true, on: 440)
                    .Eye(315, 88, 22)
                    .With("top-hat", 290, -10, 150, Coral, 8);
                // The line traces the coin's flight from near the wizard up to 440, 200, where the
                // glow and then the coin cover its end.
                stage.Line("320 400  400 330  440 200", 4, 0xfff3dc);
                stage.Glow(450, 160, 130);
                stage.Coins("450 160", 48);
                stage.Wizard(250);
            }
        ),
        new(
            "BookGoat",
            Meadow,
            stage =>
            {
                // The goat comes before the fence, which also stands lower, at 560 against 500, so
                // the goat looks out from behind it.
                stage.Stand("goat", 790, 420, Bone, flipped: true, on: 500).Eye(345, 215, 22, .5f);
                foreach (float x in Numbers("720 850 980"))
                    stage.Stand("wooden-fence", x, 190, Wood, on: 560);
                stage.Pages("600 385 -50  480 250 20  540 480 70");
                stage.Put("open-book", 430, 400, 170, Coral, 12);
                stage.Wizard(230);
            }
        ),
        new(
            "LeechDoctor",
            Marsh,
            stage =>
            {
                stage.Table(440, 90, 430);
                stage.Stand("mason-jar", 440, 220, Steel, on: 430);
                // The strip widens from 20 to 40 towards its last point, 440, 305, which serves as
                // the head. The face uses that same point and has to move with it.
                stage.Cut(Strip("410 400 20  460 385 34  430 340 36  440 305 40"), Plum);
                stage.Face(440, 305, 7);
                stage
                    .Stand("frog", 740, 380, Leaf)
                    .Eyes(68, 112, 34, .4f)
                    .With("stethoscope", 256, 320, 190, Steel);
                stage.Wizard(190);
            }
        ),
        new(
            "HoneyAunt",
            Meadow,
            stage =>
            {
                stage.Stand("beehive", 890, 330, Tan);
                stage.Cut(Oval(560, 170, 46, 84, -35).Twin(640), Ice);
                var bee = Oval(640, 290, 98, 128);
                stage.Cut(bee, Brass);
                // The stripes run from 530 to 750 while the body spans only 542 to 738. Passing
                // the body's outline along with them keeps the paint within the bee, which is why
                // the path is held in a variable.
                stage.Canvas.Repaint(bee, Box(530, 290, 750, 322).Box(530, 352, 750, 384), Soot);
                stage.Cut(Arch(new(595, 305, 685, 395), 6, 40), Linen);
                stage.Line("595 125  620 170");
                stage.Line("685 125  660 170");
                stage.Face(640, 228, 17, lid: .35f);
                stage.Put("spoon", 490, 290, 140, Steel, 130);
                stage.Stand("honeypot", 460, 170, Brass);
                stage.Wizard(230);
            }
        ),
        new(
            "TortoiseHermit",
            Sunset,
            stage =>
            {
                stage
                    .Stand("tortoise", 760, 400, Leaf, flipped: true)
                    .Eye(462, 245, 15, .7f)
                    .With("candle-holder", 220, 70, 150, Brass);
                stage.Glow(440, 470, 130);
                stage.Stand("jewel-crown", 440, 130, Brass);
                stage.Stand("teapot", 440, 170, Blue, on: 425);
                // The steam rises 75 to the right of the teapot's middle, near the edge of an icon
                // of size 170, instead of above the lid.
                stage.Steam(515, 320, .7f);
                stage.Wizard();
            }
        ),
        new(
            "GingerbreadMan",
            DuskForest,
            stage =>
            {
                foreach (float x in Numbers("790 930"))
                    stage.Stand("wooden-fence", x, 230, Linen, on: 495);
                stage
                    .Stand("gingerbread-man", 620, 360, Tan)
                    .With("hearts", 300, 300, 110, Coral, 12);
                stage.Put("rose", 455, 300, 130, Pink, -35);
                stage.Stand("raven", 860, 130, Soot, flipped: true, on: 305).Eye(315, 88, 30);
                stage.Wizard(230);
            }
        ),
        new(
            "PuppetShow",
            Starlight,
            stage =>
            {
                stage.Stand("rat", 900, 250, Grey, flipped: true).Eye(325, 100, 20);
                stage.Glow(560, 270, 330);
                stage.Painter.Lit(Box(370, 110, 750, 390));
                // The strings go in before the puppets, whose bodies hide the lower ends: a wizard
                // 140 high with feet at 375 reaches up to 235, above the string's end at 260.
                stage.Line("480 110  480 260", 3);
                stage.Line("640 110  640 260", 3);
                Travellers.Wizard(stage.Canvas, 475, 375, 140);
                MonsterPicture.All["Gaegul"].Draw(stage.Canvas, 640, 375, 150);
                // The left curtain is mirrored about 560, the middle of both the lit box and the
                // booth front. The front comes later and starts at 380, so it covers the hems at
                // 390.
                stage.Cut(
                    Hand("M350 100 L470 100 Q440 220 385 260 L400 390 L350 390 Z").Twin(560),
                    Coral
                );
                stage.Cut(
                    Box(330, 380, 790, Footing, 8).Add(Arch(new(330, 50, 790, 120), 40, 8)),
                    Plum
                );
                stage.Sparks("460 440 22  560 450 30  660 440 22");
                // The spectators stand nearest the viewer, so they are painted last. The wizard
                // appears only as a puppet here, and there is no closing stage.Wizard call.
                MonsterPicture.All["Nono"].Draw(stage.Canvas, 270, 560, 150);
                MonsterPicture.All["Pyogo"].Draw(stage.Canvas, 140, 540, 160);
            }
        ),
        new(
            "RoosterHerald",
            Sunset,
            stage =>
            {
                stage.Stand("rooster", 740, 400, Teal, flipped: true).Eye(385, 105, 16, .4f);
                stage
                    .Put("scroll-unfurled", 470, 350, 250, Linen, -6)
                    .With("crossed-swords", 256, 250, 190, Coral);
                stage.Wizard(210);
            }
        ),
        new(
            "LostLake",
            Forest,
            stage =>
            {
                stage
                    .Stand("duck", 790, 330, Linen, flipped: true)
                    .Eye(345, 85, 19, .4f)
                    .With("suitcase", 170, 200, 230, Coral, 8);
                stage.Cut(Poly("390 360  610 360  585 515  415 515"), Wood);
                // The hoops follow the taper of the tub: at y 410 its left side is at about 398
                // and the hoop begins at 396, at 470 they are at about 408 and 406.
                stage.Cut(Box(396, 410, 604, 426).Box(406, 470, 594, 486), Steel);
                // The water covers the rim, reaching 388 to 612 against 390 to 610, and so has to
                // come after the tub and before the things that float on it.
                stage.Cut(Oval(500, 358, 112, 28), Blue);
                stage.Put("paper-boat", 460, 325, 80, Linen);
                stage.Put("lotus", 555, 330, 80, Pink);
                stage.Put("tropical-fish", 510, 215, 80, Ginger, -30);
                stage.Wizard(210);
            }
        ),
        new(
            "MoleMap",
            Burrow,
            stage =>
            {
                stage.Stand("trench-spade", 900, 230, Steel);
                stage.Cut(Arch(620, 200, 840, 500), Plum);
                stage.SleepingFace(725, 285, 16);
                stage.Cut(Oval(715, 325, 30, 22), Pink);
                // The heap of earth covers the mole's lower body, the map lies over both, and the
                // paw follows the map so that it seems to hold it.
                stage.Cut(Blob("560 525  620 450  730 430  850 455  900 525"), Wood);
                stage.Put("treasure-map", 500, 330, 250, new(0x4a4470, 0x1c1834, 0x6a6496), -8);
                stage.Cut(Oval(615, 370, 36, 26, 20), Pink);
                stage.Wizard(220);
            }
        ),
        new(
            "Scarecrow",
            Sunset,
            stage =>
            {
                stage.Cut(Box(628, 250, 652, Footing + 10).Box(430, 268, 850, 288), Wood);
                stage.Pages("590 445 15  690 445 -20  495 330 40  790 330 -35");
                stage.Put("shirt", 640, 340, 250, Teal);
                stage.Cut(Disc(640, 185, 62), Bone);
                stage.Face(640, 185, 13, -.4f, .6f);
                stage.Put("outback-hat", 640, 115, 200, Brass, -6);
                // The eye numbers are the same for the flipped raven and the one facing the other
                // way, so they are given for the unflipped icon.
                stage.Stand("raven", 830, 140, Soot, flipped: true, on: 295).Eye(315, 88, 30);
                stage.Stand("raven", 450, 120, Soot, on: 290).Eye(315, 88, 30);
                stage.Wizard(220);
            }
        ),
        new(
            "SleepingBear",
            Cave,
            stage =>
            {
                stage.Coins("640 235  690 215  740 232  790 250", 24);
                stage.Sparks("620 170 20  760 150 28  840 200 16");
                stage.Cut(Hand("M520 518 C520 200 960 180 970 518 Z"), Wood);
                // Twin mirrors the ear at 420 about 505, giving the other at 590. Joining the ears
                // to the head makes one piece, which is cut over the body.
                stage.Cut(Disc(420, 325, 38).Twin(505).Join(Oval(505, 410, 118, 98)), Wood);
                stage.Cut(Oval(505, 450, 52, 38), Bone);
                stage.Cut(Oval(505, 436, 18, 11), Soot);
                stage.SleepingFace(505, 385, 24);
                stage.Cut(Oval(660, 495, 70, 28).Add(Oval(880, 495, 70, 28)), Tan);
                stage.Put("night-sleep", 470, 200, 110, Linen);
                stage.Wizard(210);
            }
        ),
        new(
            "PoliteGhost",
            NightRoom,
            stage =>
            {
                stage.Glow(680, 250, 260);
                // Twin sits inside the Join, so only the sleeve is mirrored about 680, from 540 to
                // 820. The table top at 405 later hides the sheet's lower edge at 420.
                stage.Cut(
                    Hand("M560 420 C550 60 810 60 800 420 Z")
                        .Join(Oval(540, 320, 50, 22, 35).Twin(680)),
                    MonsterPapers.Sheet
                );
                stage.Face(680, 235, 19);
                stage.Cut(Poly("620 305  740 305  680 385"), Coral);
                stage.Put("knife-fork", 850, 265, 110, Steel);
                stage.Table(680, 230, 405, Linen);
                stage.Cut(Oval(680, 400, 80, 11), Steel);
                stage.Stand("candle-holder", 500, 110, Brass, on: 405);
                stage.Wizard(290);
            }
        ),
        new(
            "SnailPost",
            Forest,
            stage =>
            {
                // The slime trail widens from 4 to 16 towards the snail and is cut first, so that
                // the snail covers its end.
                stage.Cut(Strip("380 518 4  480 514 14  620 516 16"), Ice);
                stage
                    .Stand("snail", 700, 380, Ginger)
                    .Eye(408, 125, 24, .6f)
                    .Eye(478, 135, 24, .6f)
                    .With("present", 200, 60, 210, Teal, -8);
                stage.Put("envelope", 470, 300, 90, Linen, -20);
                stage.Put("envelope", 420, 450, 70, Linen, 15);
                stage.Wizard(220);
            }
        ),
        new(
            "MrsBadger",
            AutumnForest,
            stage =>
            {
                stage.Body(760, 260, Pink);
                stage
                    .Put("badger", 760, 215, 220, Grey)
                    .Eyes(85, 262, 26)
                    .With("spoted-flower", 390, 70, 170, Coral);
                stage.Put("whistle", 655, 400, 80, Brass, -12);
                stage.Stand("mailbox", 430, 230, Coral);
                stage.Wizard(190);
            }
        ),
        new(
            "CloudWhale",
            Meadow,
            stage =>
            {
                // The rope starts behind the whale and ends behind the anchor, so it has to be
                // drawn before both of them.
                stage.Line("660 260  640 350  585 400", 7);
                stage.Put("anchor", 545, 425, 120, Steel, 70);
                stage.Put("sperm-whale", 690, 170, 440, Blue, flipped: true).Eye(350, 322, 20, .6f);
                stage.Cut(Cloud(880, 320, .9f).Add(Cloud(390, 290, .6f)), Snow);
                stage.Put("musical-notes", 330, 130, 90, Brass);
                stage.Wizard(240);
            }
        ),
        new(
            "MushroomRing",
            NightForest,
            stage =>
            {
                stage.Glow(640, 440, 300);
                // The triples run from back to front: the small mushrooms at .8 come first and the
                // largest, at 1.35, comes last and overlaps its neighbours.
                foreach (
                    var (x, on, scale) in Triples(
                        "560 470 .8  760 465 .8  450 525 1.2  870 520 1.2  660 535 1.35"
                    )
                )
                    DancingMushroom(stage, x, on, scale);
                stage.Put("violin", 945, 440, 120, Tan);
                stage.Put("musical-notes", 760, 190, 120, Brass);
                stage.Put("musical-notes", 520, 220, 80, Brass, -15);
                stage.Wizard(210);
            }
        ),
    ];

    /// <summary>
    /// Draws in coordinates whose origin is the mushroom's foot, which lands on x, on. A scale
    /// above 1 also selects the Coral cap, so .8 gives Plum.
    /// </summary>
    static void DancingMushroom(EventStage stage, float x, float on, float scale)
    {
        stage.Canvas.Save();
        stage.Canvas.Translate(x, on);
        stage.Canvas.Scale(scale);
        // The turn is the last change made to the canvas and so the first to act on the shapes,
        // which pivot about the foot. Mushrooms left of 700 lean right and the others lean left,
        // towards the middle of the ring.
        stage.Canvas.RotateDegrees(x < 700 ? 7 : -7);
        stage.Cut(Box(-32, -100, 32, 0, 24), Bone);
        stage.Cut(
            Hand("M-72 -84 C-70 -180 70 -180 72 -84 Q0 -70 -72 -84 Z"),
            scale > 1 ? Coral : Plum
        );
        stage.Painter.Tint(Disc(-36, -108, 11).Disc(2, -132, 13).Disc(38, -104, 10), Cream);
        stage.SleepingFace(0, -52, 8);
        // Without this, the next mushroom would be placed, scaled and turned relative to this one.
        stage.Canvas.Restore();
    }

    /// <summary>
    /// The deck's middle is at x, y; its ends lie half to either side and 40 lower.
    /// </summary>
    static void Bridge(EventStage stage, float x, float y, float half = 340)
    {
        var rail = Strip((x - half, y - 60, 14), (x, y - 110, 14), (x + half, y - 60, 14));
        // With half at 340 the five posts stand at -306, -153, 0, 153 and 306 from x. The i * i *
        // 11 term lowers their tops from 125 above y in the middle to 114 and 81, following the
        // arch of the rail.
        for (int i = -2; i <= 2; i++)
            rail = rail.Join(
                Box(
                    x + i * half * .45f - 8,
                    y - 125 + i * i * 11,
                    x + i * half * .45f + 8,
                    y + 20,
                    5
                )
            );
        stage.Cut(rail, Wood);
        // The deck is cut after the rail so that it passes in front of the posts.
        stage.Cut(Strip((x - half, y + 40, 36), (x, y, 36), (x + half, y + 40, 36)), Wood);
    }
}
