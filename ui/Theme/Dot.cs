namespace MorvellanUI;

/// <summary>The red badge that marks something new.</summary>
public class Dot : Cutout
{
    public Dot() => Size = (26, 26);

    /// <summary>Makes the dot darker, with a light rim, so that it shows on coral paper.</summary>
    public bool IsOnCoral
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => 4;

    protected override object BitmapKey => IsOnCoral;

    protected override void Paint(SKCanvas canvas)
    {
        float radius = Width / 2;
        canvas.Tint(
            Shapes.Disc(radius, radius, radius + 3),
            IsOnCoral ? Colours.Cream : Colours.Ink
        );
        var (high, low) = IsOnCoral ? (0xc02a1cu, 0x8c1410u) : (0xff8a6au, 0xe5412fu);
        using var red = Paints.Vertical(0, Height, Rgb(high), Rgb(low));
        canvas.DrawCircle(radius, radius, radius, red);
    }
}
