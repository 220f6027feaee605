/*
 * Describes a store scene as a list of drawing steps and builds the framed picture that popups put
 * on their page. Each entry of All joins a name and a room to the steps that furnish its stage.
 * Window takes such a name, so the constant keeps the entry and its users in step.
 */
using static MorvellanUI.EventPapers;
using static MorvellanUI.EventSetting;
using static MorvellanUI.MonsterPapers;

namespace MorvellanUI;

/// <summary>The picture of the intermission.</summary>
static class StoreScenes
{
    public const string Intermission = "StoreIntermission";

    public static readonly EventScene[] All =
    [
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
        // Picture and frame share one size, which PopupSimulatedPurchase reads back to size the
        // node around them.
        var picture = new EventPicture { Scene = scene, Size = (744, 420) };
        return new(picture) { Size = picture.Size };
    }
}
