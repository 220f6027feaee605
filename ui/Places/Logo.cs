/*
 * Sets the game's name as one path, bends it and lights it like a hole cut in front of a lamp.
 * Draw passes the bent path to Light, then sends each flame's position through the same Warp.
 * Letters and flames therefore stay aligned when the bend changes.
 */
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// Draws the game's name as backlit cut-out letters, with flames on the two letters "l".
/// </summary>
public static class Logo
{
    public static void Draw(SceneryPainter painter, float middle, float ground, float width)
    {
        const string name = "Morvellan",
            beforeCandles = "Morve";
        using var font = new SKFont(Fonts.Title.Typeface, 200);
        using var flat = font.GetTextPath(name, SKPoint.Empty);
        var bounds = flat.TightBounds;
        float scale = width / bounds.Width;
        // Warps the word so that it is taller towards both ends.
        SKPoint Warp(SKPoint point)
        {
            // Runs from -1 at the word's left edge to 1 at its right, so square is 0 in the middle
            // and 1 at both ends. Heights are multiplied by 1.1 in the middle and by 1.52 at the
            // ends, where the baseline also drops by 30 scaled units.
            float aside = (point.X - bounds.MidX) / bounds.Width * 2,
                square = aside * aside;
            return new(
                middle + aside * width / 2,
                ground + (point.Y * (1.1f + .42f * square) + 30 * square) * scale
            );
        }

        Light(painter, flat.Bent(Warp));
        float candle = font.MeasureText("l");
        for (int i = 0; i < 2; i++)
        {
            float x = font.MeasureText(beforeCandles) + candle * (i + .5f);
            var wick = Warp(new(x, -150));
            painter.Put(Flame, wick.X, wick.Y - 8, width / 900);
        }
    }

    static void Light(SceneryPainter painter, SKPath hole)
    {
        using (var glow = Blur(Rgb(0xffb040, .8f), 22))
            painter.Canvas.DrawPath(hole, glow);
        painter.Tint(hole.Grown(7), Rgb(0x4a0e14));
        var bounds = hole.TightBounds;
        using (
            var lamp = Vertical(
                bounds.Top,
                bounds.Bottom,
                Rgb(0xfffbe6),
                Rgb(0xffe7a6),
                Rgb(0xffb84a)
            )
        )
            painter.Canvas.DrawPath(hole, lamp);
        // Subtracting a copy moved down by 6 leaves thin strips along the upper edges, which read
        // as the thickness of the cut card.
        painter.Tint(hole.Without(hole.Moved(0, 6)), Rgb(0xc8601c));
    }
}
