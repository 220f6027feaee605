namespace MorvellanUI;

/// <summary>The player's wizard in a lit ring, with the hat overlapping the ring.</summary>
public sealed class PlayerPortrait : Cutout
{
    const string Face = "wizard-face";

    public PlayerPortrait() => Size = (124, 124);

    protected override float Margin => 30;

    protected override object BitmapKey => true;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        float middle = Width / 2,
            ring = middle * .87f,
            side = Width * .97f,
            left = middle - side / 2,
            top = middle - side * .58f;
        var disc = Disc(middle, middle, middle);
        canvas.Shadow(disc, 6, 10, .6f);
        canvas.Tint(disc, Ink);
        using (
            var lamp = Radial(middle, middle * .8f, middle * 1.06f, Rgb(0xffe9b0), Lamp, LampLow)
        )
            canvas.DrawCircle(middle, middle, ring, lamp);
        canvas.ClipPath(
            Disc(middle, middle, ring).Join(Box(0, -Margin, Width, middle)),
            antialias: true
        );
        canvas.Lantern(Face, left, top, side, new(0x58b4cc, 0x1f6a88, 0xffd9a8), 14);
        canvas.Repaint(
            Icons.Icon(Face).Placed(left, top, side),
            Box(left, top + side * .425f, left + side, top + side),
            new(0xfff6e6, 0xd9c0a0, 0xffd9a8)
        );
    }
}
