/*
 * Casts the scenes of two stories, with the settings fixed when the arrays are first built and the
 * figures drawn anew at each painting. Order in a callback is depth: pages and mist that should
 * lie behind a figure are laid before it, and mist that should hide its feet is laid after it.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.InkMood;
using static MorvellanUI.StorySetting;

namespace MorvellanUI;

/// <summary>The pictures of the first launch and of the first run.</summary>
static class OpeningScenes
{
    public static readonly StoryScene[] Inkwell =
    [
        new(
            Panorama,
            stage =>
            {
                stage.Pages("190 330 -14  440 470 20", 1.3f);
                stage.Wizard(600, 330);
                stage.Cat(830, 190, flipped: true);
                stage.Sparks("330 1150 16  960 760 14  560 640 12");
            }
        ),
        new(
            Wood(),
            stage =>
            {
                stage.LastPage(500, 250, 600);
                // 820 lifts Horong into the air beside the page, while Pyogo and Chocho, at 1450
                // and 1460, come last and stand in front of the others.
                stage.Monster("Horong", 850, 280, on: 820);
                stage.Monster("Ggot", 190, 330);
                stage.Monster("Gaegul", 850, 380);
                stage.Monster("Pyogo", 410, 250, on: 1450);
                stage.Monster("Chocho", 630, 200, on: 1460);
            }
        ),
        new(
            Panorama,
            stage =>
            {
                stage.Giant(330, 1, Hungry, holdsPage: true);
                stage.Inkwell(70, .52f, null, 96, on: 1350);
                stage.Pages("110 300 -14  620 250 30", 1.3f);
                stage.Wizard(720, 350, flipped: true);
                stage.Cat(930, 170, flipped: true);
            }
        ),
        new(
            Marsh(800),
            stage =>
            {
                // Marsh(800) sets the windmill at 800 and the sun at 384. Both monsters are
                // painted before the mist, so the bank from 1000 rises in front of them, and the
                // face comes on top of it.
                stage.Monster("Chung", 220, 330, on: 960);
                stage.Monster("Mogi", 500, 240, on: 660);
                stage.MistBank(1000);
                stage.MistFace(540, 1170, 1.3f, Hungry);
                stage.Pages("150 1060 -24  900 1010 18  770 900 40");
            }
        ),
    ];

    public static readonly StoryScene[] SettingOut =
    [
        new(
            Wood(760),
            stage =>
            {
                stage.Thing("wooden-fence", 180, 260, Linen, on: 1240);
                stage.Monster("Ggot", 400, 340, on: 1230);
                // The bank starts at 1240, where the fence stands at 1240 and Ggot at 1230, so it
                // must follow both to swallow their feet.
                stage.MistBank(1240);
                stage.MistFace(760, 1300, .75f, Hungry);
                stage.Pages("150 880 -20  300 700 16");
            }
        ),
        new(
            Study(950),
            stage =>
            {
                stage.Cat(690, 470, flipped: true, on: stage.Books(680, 6));
                stage.Wizard(210, 430);
            }
        ),
        new(
            Panorama,
            stage =>
            {
                stage.Cat(900, 250, flipped: true, on: stage.Books(890, 7, 160));
                stage.Wizard(490, 380, on: stage.Books(530, 3, 190));
                // Three places, as pairs of x and y, match the three elements that follow; add a
                // place and its element together.
                stage.Orbs(
                    "290 900  350 740  500 650",
                    46,
                    EElement.Red,
                    EElement.Blue,
                    EElement.Yellow
                );
                stage.Drop(200, .6f, Hungry);
            }
        ),
    ];
}
