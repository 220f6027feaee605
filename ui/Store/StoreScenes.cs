using static MorvellanUI.EventPapers;
using static MorvellanUI.EventSetting;
using static MorvellanUI.MonsterPapers;

namespace MorvellanUI;

/// <summary>The pictures of the purchase sheet and of the intermission.</summary>
static class StoreScenes
{
    public const string Counter = "StoreCounter",
        Intermission = "StoreIntermission";

    public static readonly EventScene[] All =
    [
        new(
            Counter,
            Meadow,
            stage =>
            {
                stage.Awning(540, 330, Coral);
                stage.Glow(540, 300, 220);
                stage.Table(540, 280, 430, Linen);
                stage.Sparks("360 250 20 730 230 26 700 350 14");
                stage.Wizard(120);
            }
        ),
        new(
            Intermission,
            Room,
            stage =>
            {
                stage.Glow(540, 300, 220);
                stage.Table(540, 190, 400, Coral);
                stage.Stand("teapot", 540, 230, Brass, on: 405);
                stage.Steam(455, 240);
                stage
                    .Stand("cat", 880, 290, Soot, flipped: true)
                    .With("pointy-hat", 392, 20, 220, Plum, -8);
                stage.Wizard(200);
            }
        ),
    ];

    /// <summary>The scene in an arched window that fits a notice's page.</summary>
    public static PictureWindow Window(string scene)
    {
        var picture = new EventPicture { Scene = scene, Size = (744, 420) };
        return new(picture) { Size = picture.Size };
    }
}
