/*
 * Shows a number beneath an orb or a snack picture, on a painted plate that works as a button. The
 * inner orb itself stores Element, while callers write the text straight into Number. Arrange
 * places the parts from the current size, and a change of state only alters the opacity.
 */
namespace MorvellanUI;

/// <summary>A button that shows an orb, or a snack, and a number.</summary>
public class OrbCount : Button
{
    readonly Plate plate = new();
    readonly Orb orb = new() { Size = (34, 34) };
    readonly Picture snack = new("Sticker/wrapped-sweet")
    {
        Size = (40, 40),
        Colour = Rgb(0xff9ab8),
        Active = false,
    };

    public OrbCount() => Size = (62, 88);

    public EElement Element
    {
        get => orb.Element;
        set => orb.Element = value;
    }

    /// <summary>Whether a snack stands in place of the orb.</summary>
    public bool CountsSnacks
    {
        // The inner assignment yields the value, so the orb gets its opposite and just one of them
        // shows. Left unset, the orb shows.
        init => orb.Active = !(snack.Active = value);
    }
    public Label Number { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 34,
            MinSize = 28,
            MaxLines = 1,
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [plate, orb, snack, Number];

    protected override void Arrange()
    {
        plate.Fill();
        // Orb and snack can share one place because they are not active together.
        orb.At = snack.At = (Width / 2, 26);
        Number.Size = (Width - 8, 40);
        Number.At = (Width / 2, Height - 22);
    }

    protected override void OnStateChange() => Alpha = Interactable ? 1 : .55f;

    sealed class Plate : Cutout
    {
        /// <summary>
        /// A constant is enough, as Paint depends on nothing but the bounds.
        /// </summary>
        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas) =>
            canvas.Lay(
                Shapes.Box(Bounds, 14),
                Rgb(0x1f4a5c),
                Night,
                Haze.Fade(.4f),
                2,
                strength: 0
            );
    }
}
