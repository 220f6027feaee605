using SkiaSharp;

namespace Morvellan.Tests;

public class CollageTests
{
    readonly Headless game = new();

    SKColor ColourAt(int x, int y)
    {
        game.Step();
        using var screen = SKBitmap.FromImage(game.Picture());
        return screen.GetPixel(x, y);
    }

    [Fact]
    public void A_rotated_collage_is_redrawn_when_its_children_change()
    {
        var dot = new Picture("Icon/plain-circle")
        {
            At = (50, 50),
            Size = (80, 80),
            Colour = SKColors.Red,
        };
        var collage = new Collage
        {
            At = (200, 200),
            Size = (100, 100),
            Turn = 90,
            Children = [dot],
        };
        game.Open(collage);
        Assert.Equal(SKColors.Red, ColourAt(200, 200));
        Assert.Equal(SKColors.Red, ColourAt(200, 200));
        dot.Colour = SKColors.Blue;
        Assert.Equal(SKColors.Blue, ColourAt(200, 200));
        collage.At = (400, 200);
        Assert.Equal(SKColors.Blue, ColourAt(400, 200));
        Assert.Equal(0, ColourAt(200, 200).Alpha);
        dot.Active = false;
        Assert.Equal(0, ColourAt(400, 200).Alpha);
    }
}
