/*
 * Checks that float noise does not push a product past a whole number, so 1.08 × 25 rounds up to
 * 27, while 20.01 still becomes 21.
 */
namespace Morvellan.Tests;

public sealed class RoundingTests
{
    [Theory]
    [InlineData(1.08f, 25, 27, 27)]
    [InlineData(.3f, 100, 30, 30)]
    [InlineData(.29f, 100, 29, 29)]
    [InlineData(.01f, 2001, 20, 21)]
    [InlineData(-.3f, 100, -30, -30)]
    public void Noise_makes_no_whole_number_more(float share, int whole, int down, int up) =>
        Assert.Equal((down, up), (Rounding.Down(share * whole), Rounding.Up(share * whole)));
}
