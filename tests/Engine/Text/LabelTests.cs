using SkiaSharp;

namespace Morvellan.Tests;

public sealed class LabelTests
{
    /// <summary>An enlarged bitmap would have soft edges.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(1.5f)]
    public void An_enlarged_text_is_as_sharp_as_a_large_one(float scale)
    {
        float large = Softness(40 * scale, scale: 1);
        Assert.Equal(large, Softness(40, scale), large / 4);
    }

    /// <summary>The share of pixels that the text covers in part.</summary>
    static float Softness(float textSize, float scale)
    {
        var game = new Headless();
        game.Open(
            new Label
            {
                At = (540, 960),
                Fit = Fit.Both,
                TextSize = textSize,
                IsSharp = true,
                Scale = (scale, scale),
                Text = "ab",
            }
        );
        game.Step();
        using var picture = SKBitmap.FromImage(game.Picture());
        return picture.Pixels.Average(pixel => pixel.Alpha is > 20 and < 235 ? 1f : 0);
    }
}
