using SkiaSharp;

namespace Morvellan.Tests;

public sealed class PaletteTests
{
    /// <summary>How far apart the hues of two neighbouring shades may lie, in degrees.</summary>
    const float LargestTurn = 25;

    /// <summary>A wrong digit in a colour makes it stand out from its shades.</summary>
    [Theory]
    [InlineData("CreamQuiet Haze Mist DuskHigh Dusk Night Ink")]
    [InlineData("Cream Page PageLow PageEdge TextQuiet Text")]
    [InlineData("LampHigh Lamp Gold LampLow LampEdge LampText")]
    [InlineData("CoralHigh CoralLow RedInk")]
    [InlineData("HealthHigh HealthLow")]
    [InlineData("Gain GainLow")]
    [InlineData("Shield Middle")]
    public void Shades_of_one_colour_grow_darker_and_keep_their_hue(string names) =>
        AssertShades([
            .. names
                .Split(' ')
                .Select(name => (SKColor)typeof(Colours).GetField(name)!.GetValue(null)!),
        ]);

    [Theory]
    [InlineData(EElement.Red, 0)]
    [InlineData(EElement.Yellow, 45)]
    [InlineData(EElement.Blue, 210)]
    [InlineData(EElement.Purple, 275)]
    public void An_orb_has_the_colour_of_its_name(EElement element, float hue)
    {
        var (main, deep, light) = element.Tones;
        Assert.InRange(Turn(hue, HueOf(main)), 0, 15);
        AssertShades([light, main, deep]);
    }

    static void AssertShades(SKColor[] shades) =>
        Assert.All(
            shades.Zip(shades.Skip(1)),
            it =>
            {
                Assert.True(BrightnessOf(it.First) > BrightnessOf(it.Second), $"{it}");
                Assert.InRange(Turn(HueOf(it.First), HueOf(it.Second)), 0, LargestTurn);
            }
        );

    static float Turn(float from, float to) => 180 - MathF.Abs(180 - MathF.Abs(from - to));

    static float HueOf(SKColor colour)
    {
        colour.ToHsl(out float hue, out _, out _);
        return hue;
    }

    static double BrightnessOf(SKColor colour) =>
        .2126 * Math.Pow(colour.Red, 2.2)
        + .7152 * Math.Pow(colour.Green, 2.2)
        + .0722 * Math.Pow(colour.Blue, 2.2);
}
