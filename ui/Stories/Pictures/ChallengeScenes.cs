/*
 * Holds the scenes of six stories as static arrays, each scene pairing a StorySetting with a
 * callback that puts the cast on a StoryStage. The arrays are built once, when the class is first
 * used, and the setting methods run then. The callbacks run later, whenever StoryScene lays its
 * last sheet for Build or PaintStill, so one callback can run many times and should keep nothing
 * between runs. Calls paint in turn, so whatever stands in front comes last. Numbers share the
 * settings' coordinates, with y growing downwards, so a larger `on` stands lower on the screen.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.InkMood;
using static MorvellanUI.StorySetting;

namespace MorvellanUI;

/// <summary>The pictures of the stories that the first clear of each difficulty earns.</summary>
static class ChallengeScenes
{
    /// <summary>
    /// The first Attic gets 700, so its stairway stands there and the moon hangs at 290. The two
    /// without a number have no stairway, and their moon hangs at 790.
    /// </summary>
    public static readonly StoryScene[] BlankPage =
    [
        new(
            Attic(700),
            stage =>
            {
                stage.Wizard(330, 470);
                stage.Cat(830, 260, flipped: true);
                stage.Sparks("560 420 18  860 300 22  850 560 14");
            }
        ),
        new(
            Attic(),
            stage =>
            {
                stage.LastPage(580, 290, 540);
                stage.Wizard(190, 400);
                stage.Cat(930, 220, flipped: true);
            }
        ),
        new(
            Attic(),
            stage =>
            {
                stage.LastPage(820, 190, 850);
                stage.Giant(300, .95f, Sad);
            }
        ),
        new(
            Morning,
            stage =>
            {
                stage.Wizard(240, 440);
                stage.Monster("Syasya", 570, 210, on: 1455);
                stage.Cat(840, 350, flipped: true);
            }
        ),
    ];

    public static readonly StoryScene[] Puddle =
    [
        new(
            Wood(),
            stage =>
            {
                // The monster's 640 against the wizard's 320 makes it loom over him; change one
                // and the contrast changes with it.
                stage.Monster("Gaegul", 710, 640);
                stage.Wizard(150, 320);
                stage.Bubble(820, 560, "!");
            }
        ),
        new(
            Wood(260),
            stage =>
            {
                // The puddle comes first so that both monsters, set at 1370 and 1380, are painted
                // over it.
                stage.Puddle(520, 360);
                stage.Monster("Gaegul", 850, 360, on: 1370);
                stage.Monster("Ikki", 170, 240, on: 1380);
                stage.Sparks("420 1290 22  600 1230 28  520 1120 16");
            }
        ),
        new(
            NightWood(),
            stage =>
            {
                stage.Giant(330, .95f, Curious, holdsPage: true);
                stage.Wizard(780, 400, flipped: true);
                // Loose pages come in threes of x, y and tilt, so "900 480 20" is one page and the
                // string must hold whole threes.
                stage.Pages("900 480 20  700 330 -16");
            }
        ),
    ];

    public static readonly StoryScene[] Whale =
    [
        new(
            Snow(),
            stage =>
            {
                stage.Monster("Mul", 690, 760, flipped: true, on: 1390);
                stage.Wizard(140, 290);
            }
        ),
        new(
            Study(110),
            stage =>
            {
                stage.LastPage(790, 200, 720);
                stage.Reaching(370, 580, 630, 1290, Plum);
                stage.Quill(560, 1460, .58f, 80);
                stage.Inkwell(950, .55f, Curious, on: 1440);
            }
        ),
        new(
            Snow(),
            stage =>
            {
                stage.Monster("Mul", 430, 620, on: 1190);
                stage.Wizard(190, 340);
                stage.Cat(830, 360, isAsleep: true);
            }
        ),
    ];

    public static readonly StoryScene[] Paws =
    [
        new(
            NightWood(300),
            stage =>
            {
                stage.Monster("Horong", 620, 240, on: 700);
                // Books lays the pile and gives back the height of its top. As an argument it runs
                // before Cat draws, so the cat sits in front of its pile, and the shared 760 keeps
                // the two in line.
                stage.Cat(760, 420, flipped: true, on: stage.Books(760, 2));
                stage.Monster("Mushi", 180, 260);
                stage.Monster("Pyogo", 400, 230);
                stage.Monster("Chocho", 540, 170, on: 1470);
            }
        ),
        new(
            Study(960),
            stage =>
            {
                stage.Cat(430, 620, on: stage.Books(430, 2, 290));
                stage.Quill(590, 1440, .72f, 62);
            }
        ),
        new(
            DarkStudy(130),
            stage =>
            {
                stage.Inkwell(560, 1.3f, Sad, on: stage.Books(560, 4, 220));
                stage.Wizard(230, 300);
                stage.Cat(900, 260, flipped: true);
            }
        ),
    ];

    public static readonly StoryScene[] Question =
    [
        new(
            Kiln,
            stage =>
            {
                stage.Monster("BulsaeBoss", 680, 660, on: 1060);
                // Quill and hand belong together: the quill is at 440, 1330 and the arm reaches to
                // 432, 1250, which is 80 higher. Move one and the other must follow. The arm is
                // painted second, so the hand closes over the quill.
                stage.Quill(440, 1330, .85f, -6);
                stage.Reaching(210, 460, 432, 1250);
                stage.Cat(820, 260, flipped: true, isAsleep: true);
                stage.Sparks("380 820 20  560 1250 14");
            }
        ),
        new(
            NightWood(),
            stage =>
            {
                // The bank of mist goes down before the face, which it would otherwise veil.
                stage.MistBank(760);
                stage.MistFace(720, 900, 1.35f, Hungry);
                stage.Painter.Glow(380, 1230, 420, strength: .9f);
                // The stick runs from 478 to 494, so its middle is 486. The hand reaches to that x
                // at 1290, near the lower end, and the flame sits on it at 1204, near the top.
                // Stick, hand and flame are painted in this order and must move together.
                stage.Props.Cut(Box(478, 1200, 494, 1320, 6), Tan);
                stage.Reaching(270, 440, 486, 1290);
                stage.Painter.Put(SceneryProps.Flame, 486, 1204, 1.3f);
            }
        ),
        new(
            NightWood(),
            stage =>
            {
                stage.Giant(790, 1, Curious, flipped: true);
                // Painted after the giant and before the wizard, so the glow falls on the one and
                // shines from behind the other.
                stage.Painter.Glow(260, 1220, 360);
                stage.Wizard(250, 440);
                stage.Bubble(300, 800, "?");
            }
        ),
        new(
            Marsh(250),
            stage =>
            {
                stage.Reaching(230, 470, 420, 1270);
                stage.Drop(590, 1.05f, Glad, flipped: true, on: stage.Books(590, 2, 120));
                stage.Cat(890, 290, flipped: true);
                stage.Sparks("430 960 18  700 900 24  590 820 14");
            }
        ),
    ];

    public static readonly StoryScene[] LastPage =
    [
        new(
            Attic(760),
            stage =>
            {
                // The crowd is painted from back to front: two high up at 760 and 860, two at 1300
                // and 1270, then the wizard and Drop, and last the small ones at 1450 to 1475. Put
                // a new figure where its depth belongs, not simply at the end.
                stage.Monster("Gaori", 230, 260, on: 760);
                stage.Monster("BulsaeBoss", 480, 280, on: 860);
                stage.Monster("Geom", 170, 380, on: 1300);
                stage.Monster("Bul", 430, 330, on: 1270);
                stage.Wizard(720, 430);
                stage.Drop(950, .7f, Glad);
                stage.Cat(520, 210, on: 1450);
                stage.Monster("Gaegul", 310, 220, on: 1465);
                stage.Monster("Pyogo", 130, 190, on: 1475);
            }
        ),
        new(
            Attic(),
            stage =>
            {
                stage.LastPage(560, 300, 480);
                // Page, quill, hand: the quill at 520, 1290 lies over the page, and the arm
                // reaches to 500, 1200 to hold it.
                stage.Quill(520, 1290, 1.1f, 6);
                stage.Reaching(240, 500, 500, 1200);
                stage.Cat(660, 250, flipped: true, on: 1450);
                stage.Drop(910, .9f, Curious, flipped: true);
            }
        ),
        new(
            Morning,
            stage =>
            {
                stage.LastPage(540, 390, 400, "Story/#LastWords");
                stage.Wizard(180, 380);
                stage.Drop(540, .95f, Glad);
                stage.Cat(890, 260, flipped: true);
                stage.Sparks("200 480 26  900 900 22  250 930 16  760 470 18");
            }
        ),
        new(
            Door,
            stage =>
            {
                // The doorway is centred on 540, 740 and the pages fan out from it: those on the
                // left tilt by -24 and -30, those on the right by 22 and 34.
                stage.Pages("540 700 -10  380 520 -24  740 560 22  860 330 34  190 330 -30");
                stage.Wizard(300, 420);
                stage.Drop(560, .7f, Glad);
                stage.Cat(810, 260, flipped: true);
            }
        ),
        new(
            Wood(280),
            stage =>
            {
                stage.Cat(660, 440, on: stage.Books(660, 3, 230), isAsleep: true);
                stage.Monster("Mushi", 930, 200, on: 1465);
                stage.Wizard(190, 360);
                stage.Bubble(900, 560, "z");
            }
        ),
        new(
            Panorama,
            stage =>
            {
                stage.Drop(890, .95f, Glad, flipped: true, on: stage.Books(890, 6, 160));
                // The pile is centred on 540 while the wizard stands at 480, so he is 60 left of
                // its middle.
                stage.Wizard(480, 370, on: stage.Books(540, 3, 180));
                stage.Cat(190, 250, isAsleep: true);
                stage.Pages("600 600 20  300 420 -18", 1.3f);
                stage.Sparks("740 660 20  1020 700 18  420 620 14");
            }
        ),
    ];
}
