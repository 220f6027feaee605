/*
 * Builds and blends SkiaSharp colours with plain per-channel arithmetic on unpremultiplied bytes,
 * cutting fractions off instead of rounding.
 */
using SkiaSharp;

namespace MorvellanEngine;

public static class ColourMath
{
    /// <summary>
    /// The casts keep the lowest eight bits of each shift, so bits above 0xFFFFFF are ignored.
    /// Alpha .5 gives 127.
    /// </summary>
    public static SKColor Rgb(uint rgb, float alpha = 1) =>
        new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, (byte)(alpha * 255));

    public static SKColor Mix(SKColor a, SKColor b, float t)
    {
        byte Between(byte from, byte to) => (byte)(from + (to - from) * t);
        return new(
            Between(a.Red, b.Red),
            Between(a.Green, b.Green),
            Between(a.Blue, b.Blue),
            Between(a.Alpha, b.Alpha)
        );
    }

    /// <summary>Returns the colour with its opacity replaced by alpha, from 0 to 1.</summary>
    public static SKColor Fade(this SKColor colour, float alpha) =>
        colour.WithAlpha((byte)(Math.Clamp(alpha, 0, 1) * 255));
}
