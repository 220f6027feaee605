using static MorvellanUI.EventPapers;
using static MorvellanUI.EventSetting;
using static MorvellanUI.EventStage;
using static MorvellanUI.MonsterPapers;

namespace MorvellanUI;

/// <summary>The pictures of events at a stall, a counter or a workshop.</summary>
static class TradeScenes
{
    public static readonly EventScene[] All =
    [
        new(
            "VegetableShow",
            Meadow,
            stage =>
            {
                stage.Awning(660, 300, Teal);
                stage
                    .Stand("rabbit", 790, 320, Linen, flipped: true)
                    .Eye(395, 205, 20, .4f)
                    .With("ribbon-medal", 330, 370, 170, Coral);
                stage.Table(510, 120, 410, Pink);
                stage.Put("carrot", 510, 330, 160, Ginger, 20);
                stage.Wizard(190);
            }
        ),
        new(
            "DiceToad",
            Marsh,
            stage =>
            {
                stage
                    .Stand("frog", 720, 360, Tan, on: 450)
                    .Eyes(68, 112, 34, .6f)
                    .With("top-hat", 256, 20, 170, Plum, 8);
                stage.Table(660, 250, 420, Leaf);
                stage.Put("perspective-dice-six-faces-five", 490, 300, 150, Linen, -18);
                stage.Coins("800 402  840 402  820 372");
                stage.Wizard(220);
            }
        ),
        new(
            "FoxBank",
            AutumnForest,
            stage =>
            {
                stage.Stand("fox", 780, 400, Ginger, on: 480).With("bow-tie", 340, 270, 110, Teal);
                stage.Cut(Hand("M560 520 Q595 490 590 410 L760 410 Q755 490 790 520 Z"), Wood);
                stage.Cut(Oval(675, 410, 86, 18), Tan);
                stage.Coins("640 390  680 392  660 360");
                stage.Cut(Strip("400 440 40  360 490 40  420 530 40  330 570 40"), Linen);
                stage.Doll(470, Footing);
                stage.Wizard(190);
            }
        ),
        new(
            "FloatingCoin",
            Meadow,
            stage =>
            {
                foreach (
                    var (x, y, tones) in (ValueTuple<float, float, Tones>[])
                        [(790, 120, Coral), (900, 170, Teal), (690, 170, Plum)]
                )
                {
                    stage.Painter.Trace(Lines((x, y), (720, 400)), Cream, 3);
                    stage.Cut(Oval(x, y, 52, 64), tones);
                }
                stage.Line("510 150  600 300  720 400", 3, 0xfff3dc);
                stage.Glow(500, 130, 150);
                stage.Coins("500 130", 58);
                stage.Stand("pig", 720, 330, Pink, flipped: true).Eye(420, 215, 20);
                stage.Wizard(240);
            }
        ),
        new(
            "SnowSmith",
            Winter,
            stage =>
            {
                stage.Glow(420, 400, 230);
                stage.Stand("furnace", 420, 250, Coral);
                stage.Cut(Oval(840, 518, 160, 18), Blue);
                stage.Stand("snowman", 840, 380, Snow, flipped: true);
                stage.Stand("anvil", 620, 190, Steel);
                stage.Put("flat-hammer", 650, 280, 130, Wood, flipped: true);
                stage.Sparks("590 360 20  555 320 12  640 365 10");
                stage.Wizard(170);
            }
        ),
        new(
            "TonicCart",
            DuskForest,
            stage =>
            {
                stage.Stand("old-wagon", 830, 400, Plum);
                stage
                    .Stand("snake", 650, 300, Leaf, flipped: true)
                    .Eye(385, 85, 24, .5f)
                    .With("top-hat", 350, -30, 170, Coral, 10);
                stage.Glow(450, 440, 150);
                stage.Stand("round-potion", 460, 170, Teal);
                stage.Stand("round-potion", 365, 90, Teal);
                stage.Steam(470, 345, .8f);
                stage.Wizard(190);
            }
        ),
        new(
            "BeetleCustoms",
            Forest,
            stage =>
            {
                stage.Stand("chest", 880, 200, Tan);
                stage.Stand("trophy-cup", 850, 120, Brass, on: 375);
                stage.Stand("umbrella", 950, 150, Coral, on: 390);
                stage
                    .Stand("scarab-beetle", 650, 330, Teal)
                    .Eyes(34, 120, 22, .5f)
                    .With("captain-hat-profile", 256, 50, 170, Blue);
                stage.Put("stamper", 505, 250, 120, Coral, -20);
                for (int i = 0; i < 5; i++)
                    stage.Cut(
                        Box(400 - i * 7, 470 + i * 22, 440 - i * 7, 490 + i * 22, 3),
                        i % 2 == 0 ? Coral : Linen
                    );
                stage.Wizard(230);
            }
        ),
        new(
            "BatLibrary",
            Cave,
            stage =>
            {
                foreach (
                    var (x, size, tones) in (ValueTuple<float, float, Tones>[])
                        [(400, 190, Coral), (880, 210, Teal)]
                )
                {
                    stage.Put("bookshelf", x, 105 + size / 2, size, tones, 180);
                    stage.Cut(
                        Box(x - 120, 100, x + 120, 122)
                            .Join(Box(x - 100, -10, x - 90, 110).Twin(x)),
                        Wood
                    );
                }
                stage.Line("625 0  625 110  655 110  655 0", 7);
                stage.Cut(Hand("M610 90 Q520 190 560 290 L720 290 Q760 190 670 90 Z"), Soot);
                stage.Line("570 200  680 280", 4);
                stage.Cut(
                    Poly("580 340  565 425  625 370").Twin(640).Join(Oval(640, 320, 72, 60)),
                    Plum
                );
                stage.Eye(612, 335, 16);
                stage.Eye(668, 335, 16);
                stage.Canvas.Lips(640, 300, 16, -7, 6);
                stage.Stand("book-pile", 830, 140, Brass);
                stage.Pages("470 470 -25");
                stage.Wizard(240);
            }
        ),
        new(
            "SquirrelArmoury",
            Winter,
            stage =>
            {
                foreach (var (x, y) in Pairs("420 465  540 465  480 380"))
                    PineCone(stage, x, y);
                stage.Line("480 320  495 285  525 275", 6);
                stage.Sparks("535 270 26");
                stage.Stand("squirrel", 830, 320, Ginger, flipped: true).Eye(385, 175, 27);
                stage.Steam(760, 240, .6f);
                stage.Wizard(200);
            }
        ),
        new(
            "LastCocoa",
            Room,
            stage =>
            {
                stage.Body(760, 250, Teal);
                stage.Put("monkey", 760, 225, 230, Tan).Eyes(72, 262, 34, .4f);
                stage.Cut(Box(440, 410, 960, Footing, 6), Wood);
                stage.Cut(Box(420, 395, 980, 420, 8), Tan);
                stage.Painter.Lit(Arch(500, 260, 620, 392), 40, 0xffe7a6);
                stage.Cut(Oval(560, 350, 22, 32, 20), Wood);
                stage.Line("570 325  550 376", 4);
                stage.Stand("coffee-cup", 900, 100, Linen, on: 395);
                stage.Wizard(290);
            }
        ),
        new(
            "UnderThePage",
            Burrow,
            stage =>
            {
                stage.Cut(
                    Strip("330 -10 26  420 250 26  340 520 26")
                        .Strip("900 -10 26  820 250 26  920 520 26"),
                    Linen
                );
                stage.Put("big-gear", 900, 330, 260, Brass);
                stage.Put("big-gear", 420, 180, 170, Steel);
                stage.Put("big-gear", 800, 470, 120, Steel);
                stage.Spider(640, 270, Soot);
                stage.Put("oil-can", 500, 400, 140, Coral, flipped: true);
                stage.Wizard(220);
            }
        ),
        new(
            "SpiderTailor",
            NightRoom,
            stage =>
            {
                stage.Spider(640, 210, Pink);
                stage.Cut(Strip("490 250 14  560 340 14  700 310 14  790 250 14"), Brass);
                stage.Table(760, 170, 430);
                stage.Stand("sewing-machine", 800, 170, Teal, on: 430);
                stage.Stand("sewing-string", 470, 130, Coral);
                stage.Pages("650 395 -8");
                stage.Wizard(270);
            }
        ),
        new(
            "KilnSalamander",
            Burrow,
            stage =>
            {
                stage.Cut(Arch(460, 130, 880, Footing).Join(Box(760, 60, 830, 220)), Coral);
                stage.Painter.Lit(Arch(530, 220, 810, 490), 60, 0xffa040);
                stage.Put("gecko", 670, 400, 210, Soot, 50);
                stage.Cut(Box(550, 305, 790, 319), Wood);
                stage.Pages("635 275 -6  705 275 8");
                stage.Stand("amphora", 940, 170, Teal);
                stage.Stand("porcelain-vase", 410, 130, Blue);
                stage.Wizard(220);
            }
        ),
        new(
            "TeapotInn",
            Starlight,
            stage =>
            {
                stage.Glow(680, 370, 340);
                stage.Stand("teapot", 680, 540, Teal);
                stage.Painter.Lit(
                    Arch(625, 395, 705, 505).Arch(560, 335, 604, 390).Arch(726, 335, 770, 390)
                );
                stage.Steam(925, 250, 1.2f);
                stage.Wizard(240);
            }
        ),
        new(
            "UmbrellaMender",
            Rain,
            stage =>
            {
                stage.Put("umbrella", 860, 260, 220, Coral, 22);
                stage.Put("umbrella", 480, 290, 190, Brass, -24);
                stage
                    .Stand("octopus", 670, 340, Plum)
                    .Eye(225, 190, 22, .4f)
                    .Eye(290, 190, 22, .4f);
                stage.Cut(Cloud(670, 120, 1.1f), Snow);
                stage.Stand("sewing-string", 910, 100, Teal);
                stage.Wizard(220);
            }
        ),
        new(
            "CrabBarber",
            Shore,
            stage =>
            {
                var pole = Box(900, 230, 950, Footing, 20);
                stage.Cut(pole, Linen);
                for (int y = 250; y < 480; y += 70)
                    stage.Canvas.Repaint(pole, Box(880, y, 970, y + 30).Turned(-25, 925, y), Coral);
                stage
                    .Stand("sad-crab", 670, 380, Coral)
                    .Eyes(42, 215, 24, .4f)
                    .With("comb", 440, 70, 170, Brass);
                stage.Cut(
                    Hand("M670 385 Q700 365 730 390 Q745 395 755 378 Q750 425 670 402 Z").Twin(670),
                    Soot
                );
                stage.Put("scissors", 500, 200, 130, Steel);
                stage.Pages("400 330 -30  430 490 75");
                stage.Wizard(220);
            }
        ),
        new(
            "AntAuction",
            Forest,
            stage =>
            {
                foreach (float x in Numbers("450 600 750"))
                    Ant(stage, x, Footing);
                stage.Glow(600, 300, 240);
                stage.Cut(Box(410, 395, 790, 430, 17), Plum);
                stage.Stand("jewel-crown", 600, 230, Brass, on: 395);
                stage.Sparks("470 230 20  730 200 26");
                stage.Cut(Box(850, 380, 970, Footing, 8), Wood);
                Ant(stage, 915, 380);
                stage.Put("gavel", 835, 270, 80, Tan, flipped: true);
                stage.Wizard(200);
            }
        ),
    ];

    static void PineCone(EventStage stage, float x, float y)
    {
        foreach (
            var (across, down) in Pairs("0 -44  -20 -20  20 -20  -34 8  34 8  0 4  -18 34  18 34")
        )
            stage.Cut(Oval(x + across, y + down, 18, 21), Wood);
    }

    static void Ant(EventStage stage, float x, float on)
    {
        var legs = Lines("-26 0  -4 -42  4 0")
            .Lines("-4 -42  30 0")
            .Lines("-58 -112  -40 -76  -28 -114");
        stage.Painter.Trace(legs.Moved(x, on), Ink, 6);
        stage.Cut(
            Oval(38, -42, 32, 23).Join(Disc(-2, -46, 16)).Join(Disc(-38, -64, 24)).Moved(x, on),
            Coral
        );
        stage.Eye(x - 44, on - 68, 9, look: -.3f);
    }
}
