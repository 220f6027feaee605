/*
 * Casts the scenes of five stories for StoryScene to paint over their settings. Several callbacks
 * open with light, rain or bunting, since whatever is laid first ends up behind the figures.
 * Figures on a pile take their height from what Books gives back, so changing the number of books
 * moves the figure too.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.InkMood;
using static MorvellanUI.StorySetting;

namespace MorvellanUI;

/// <summary>The pictures of the wizard's lessons, before the ink was spilt.</summary>
static class PrologueScenes
{
    public static readonly StoryScene[] Pupil =
    [
        new(
            Wood(720),
            stage =>
            {
                // The suitcase comes before the wizard so that he overlaps it. The tree house
                // stands at 720, which puts the sun at 540 - 180 * .6 = 432.
                stage.Thing("suitcase", 170, 200, Tan);
                stage.Wizard(360, 440);
                stage.Cat(830, 290, flipped: true);
            }
        ),
        new(
            Study(120),
            stage =>
            {
                stage.Wizard(340, 420);
                stage.Cat(770, 440, flipped: true, on: stage.Books(770, 5));
                stage.Sparks("560 620 20  980 560 16  900 440 12");
            }
        ),
        new(
            DarkStudy(),
            stage =>
            {
                // Laid first to shine from behind the cast; its x of 520 is also that of Chocho
                // and the pile, so the three should move together.
                stage.Painter.Glow(520, 1050, 560);
                stage.Wizard(170, 370);
                stage.Monster("Chocho", 520, 330, on: stage.Books(520, 2, 130));
                // Two places share the one element given, so the list of elements may be shorter
                // than the list of places.
                stage.Orbs("300 860  440 760", 42, EElement.Red);
                stage.Inkwell(860, .95f, Curious);
            }
        ),
    ];

    public static readonly StoryScene[] RoomForTwo =
    [
        new(
            RainyMarsh(830),
            stage =>
            {
                // RainyMarsh changes the colours but brings no rain, so each of its scenes must
                // ask for it. As the first call it falls behind the figures.
                stage.Rain();
                stage.Monster("Nalshi", 400, 560, on: 800);
                stage.Wizard(380, 440);
                stage.Cat(760, 240, flipped: true);
            }
        ),
        new(
            RainyMarsh(),
            stage =>
            {
                stage.Rain();
                stage.Monster("Nalshi", 560, 420, on: 640);
                // The dome goes over the rain and Nalshi, and the wizard and cat are painted after
                // it so that they stay clear in front. Its middle is 540, and the orbs at 190 and
                // 890 sit 350 to either side of that.
                stage.Dome(540, 370, 720);
                stage.Wizard(400, 460);
                stage.Cat(750, 250, flipped: true);
                stage.Orbs("190 800  890 800", 48, EElement.Blue);
            }
        ),
        new(
            Study(),
            stage =>
            {
                stage.Inkwell(540, 1.45f, Curious, on: stage.Books(540, 3, 260));
                stage.Monster("Chung", 910, 300);
                stage.Sparks("260 700 18  830 640 14");
            }
        ),
    ];

    public static readonly StoryScene[] Bedtime =
    [
        new(
            NightWood(),
            stage =>
            {
                stage.Monster("Horong", 800, 300, on: 760);
                stage.Cat(520, 380, on: stage.Books(520, 4, 170));
                // Drawn through Props with a fixed place, not through Books, so the open book does
                // not follow if the pile at 520 changes height.
                stage.Props.Put("open-book", 690, 1040, 220, Linen, -14);
                stage.Monster("Pyogo", 190, 300);
                stage.Monster("Gaegul", 880, 320);
                // At 1465 and 1470 these two are the lowest of the scene, so they are painted
                // last, in front of the rest.
                stage.Monster("Nono", 370, 220, on: 1465);
                stage.Monster("Ikki", 680, 220, flipped: true, on: 1470);
            }
        ),
        new(
            Attic(),
            stage =>
            {
                stage.Monster("HonJr", 250, 300, on: 800);
                stage.Monster("Mushi", 270, 440);
                stage.Cat(760, 400, flipped: true, on: stage.Books(760, 2));
            }
        ),
        new(
            DarkStudy(),
            stage =>
            {
                // The glow shares its x of 440 with the inkwell and is painted first, so that it
                // surrounds it.
                stage.Painter.Glow(440, 1150, 520, 0xc89cff);
                stage.Inkwell(440, 1.6f, Curious);
                stage.Bubble(830, 740, "?");
            }
        ),
    ];

    public static readonly StoryScene[] LostProperty =
    [
        new(
            Snow(260),
            stage =>
            {
                stage.Quill(760, 1420, 1.4f, 8);
                stage.Wizard(400, 430);
                stage.Sparks("600 700 20  940 820 16  900 560 24");
            }
        ),
        new(
            Snow(),
            stage =>
            {
                // The hand reaches to 450, 1240, which is 100 above the quill's 1340. The quill is
                // painted before the arm so that the hand covers it.
                stage.Quill(440, 1340, 1.15f, 8);
                stage.Reaching(210, 470, 450, 1240);
                stage.Cat(790, 420);
            }
        ),
        new(
            Kiln,
            stage =>
            {
                stage.Monster("BulsaeBoss", 620, 700, on: 1090);
                // Painted after the boss, so that the quill shows in front of it. Its 930 is well
                // above the boss's 1090.
                stage.Quill(690, 930, .8f, 128);
                stage.Wizard(210, 380);
                stage.Cat(760, 220, flipped: true);
                stage.Sparks("990 1080 22  860 1240 16");
            }
        ),
    ];

    public static readonly StoryScene[] LastLesson =
    [
        new(
            Morning,
            stage =>
            {
                // Five places and five elements, matched in order. The heights 1000, 760, 650, 690
                // and 860 make an arch over the wizard, who is painted afterwards.
                stage.Orbs(
                    "130 1000  230 760  470 650  730 690  920 860",
                    62,
                    EElement.Red,
                    EElement.Blue,
                    EElement.Rainbow,
                    EElement.Yellow,
                    EElement.Purple
                );
                stage.Wizard(440, 560);
                stage.Cat(850, 280, flipped: true);
            }
        ),
        new(
            Study(),
            stage =>
            {
                // The bunting hangs behind everyone. Gaori and Horong are up at 930 and 900, the
                // middle row follows, and SikkoJr at 1470 comes last.
                stage.Bunting(330);
                stage.Monster("Gaori", 260, 300, on: 930);
                stage.Monster("Horong", 840, 280, on: 900);
                stage.Monster("Gaegul", 190, 330);
                stage.Monster("Nakji", 890, 330);
                stage.Wizard(500, 450);
                stage.Monster("SikkoJr", 720, 180, on: 1470);
                stage.Sparks("540 720 24  400 820 14  690 790 16");
            }
        ),
        new(
            DarkStudy(),
            stage =>
            {
                stage.Bunting(250);
                stage.LastPage(840, 150, 960);
                // Adding 10 sets the inkwell a little below the top of the pile, since y grows
                // downwards. It stands at 420 while the pile is at 290, so it is 130 off the
                // middle and tipped by 26.
                stage.Inkwell(420, 1.1f, Curious, 26, on: stage.Books(290, 6, 210) + 10);
            }
        ),
    ];
}
