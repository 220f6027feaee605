namespace MorvellanUI;

/// <summary>A button that shows an orb and a number.</summary>
public class OrbCount : Button
{
    readonly Plate plate = new();
    readonly Orb orb = new() { Size = (34, 34) };

    public OrbCount() => Size = (62, 102);

    public EElement Element
    {
        get => orb.Element;
        set => orb.Element = value;
    }
    public Label Number { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 30,
            MinSize = 28,
            MaxLines = 1,
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [plate, orb, Number];

    protected override void Arrange()
    {
        plate.Fill();
        orb.At = (Width / 2, 30);
        Number.Size = (Width - 8, 40);
        Number.At = (Width / 2, Height - 25);
    }

    sealed class Plate : Cutout
    {
        protected override object Look => true;

        protected override void Paint(SKCanvas canvas) =>
            canvas.Lay(
                Scissors.Box(Bounds, 14),
                Rgb(0x1f4a5c),
                Night,
                Haze.Fade(.4f),
                2,
                strength: 0
            );
    }
}
