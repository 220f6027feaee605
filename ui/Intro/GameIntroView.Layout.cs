/*
 * Lays out the intro screen: scenery, the travellers, and a sheet with a heading and a text.
 * OnEnable in the other half of the class places and words the heading, and shows the sheet and
 * text only when a new run begins.
 */
namespace MorvellanUI;

partial class GameIntroView
{
    readonly Ribbon heading = new();
    readonly Label text = new()
    {
        At = (540, 1400),
        Size = (760, 260),
        Align = Vec2.Half,
        TextSize = 40,
        Colour = Colours.Text,
        Term = "ViewIntro/#New_Text",
    };
    readonly Sheet sheet = new() { At = (540, 1380), Size = (880, 380) };

    protected override Node[] Nodes =>
        [
            new SceneryView(ReadingDesk.Sceneries.Behind) { FillsWindow = true },
            new SceneryView(ReadingDesk.Sceneries.Before),
            new Wizard { At = (500, 890) },
            new Cat { At = (700, 900) },
            new PetSwitch { At = (876, 848), Size = (130, 130) },
            new Valance
            {
                At = (540, 1440),
                Size = (Screen.Width, 960),
                StandsUp = true,
            },
            sheet,
            heading,
            text,
        ];

    sealed class Wizard : Cutout
    {
        /// <summary>
        /// Bounds relative to the point where the wizard is drawn: 240 to each side, 420 above and
        /// 60 below.
        /// </summary>
        protected override SKRect Area => new(-240, -420, 240, 60);

        /// <summary>
        /// Constant, which fits a picture whose Paint reads no state.
        /// </summary>
        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas) => Travellers.Wizard(canvas, 0, 0, 300);
    }
}
