namespace MorvellanUI;

/// <summary>The red badge that marks something new.</summary>
public class Dot : Cutout
{
    public Dot() => Size = (26, 26);

    protected override float Margin => 4;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        float radius = Width / 2;
        canvas.Tint(Shapes.Disc(radius, radius, radius + 3), Colours.Ink);
        using var red = Paints.Vertical(0, Height, Rgb(0xff8a6a), Rgb(0xe5412f));
        canvas.DrawCircle(radius, radius, radius, red);
    }
}
