namespace MorvellanUI;

/// <summary>
/// The program's icon: the red book cover with the moon. After a change, "./look --icon" writes the
/// file that Windows shows.
/// </summary>
public static class BookIcon
{
    /// <summary>Draws the icon on a square of 128 units.</summary>
    public static void Draw(SKCanvas canvas)
    {
        canvas.Lay(Box(26, 8, 116, 120, 8), LampHigh, Lamp, SKColors.White, 2, 3, 4);
        canvas.Lay(Box(12, 4, 106, 124, 9), Rgb(0xd8402c), Rgb(0x8c1a22), CoralHigh, 2, 2, 4);
        var window = Arch(26, 16, 98, 112);
        canvas.Tint(window.Grown(5), Lamp);
        using (var dusk = Radial(62, 84, 66, LampHigh, Rgb(0xff9f6a), Rgb(0x8a4a9a), Rgb(0x3d2a6e)))
            canvas.DrawPath(window, dusk);
        canvas.Tint(Disc(59, 60, 25).Without(Disc(70, 51, 22)), Cream);
    }
}
