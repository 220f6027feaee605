/*
 * Offers small helpers for whole numbers, vectors, arcs and colours. Both Parabola overloads add
 * the height from Arc to a straight line between the two points.
 */
using System.Numerics;
using SkiaSharp;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// Overflow wraps instead of throwing, so Pow(2, 32) is 0. A power of 0 gives 1 for any base,
    /// and a negative one throws.
    /// </summary>
    public static int Pow(int baseNum, int power)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(power);
        var result = 1;
        for (var i = 0; i < power; i++)
            result = unchecked(result * baseNum);
        return result;
    }

    public static bool IsBetween(int value, int min, int max) => min <= value && value <= max;

    public static Vec2 To2D(Vector3 vector) => new(vector.X, vector.Y);

    public static Vector3 Multiplay(Vector3 a, Vector3 b) => a * b;

    /// <summary>
    /// The point at t on an arc from start to end that rises by height at its middle.
    /// </summary>
    public static Vector3 Parabola(Vector3 start, Vector3 end, float height, float t) =>
        Vector3.Lerp(start, end, Math.Clamp(t, 0, 1)) + Vector3.UnitY * Arc(height, t);

    public static Vec2 Parabola(Vec2 start, Vec2 end, float height, float t) =>
        Vec2.Lerp(start, end, Math.Clamp(t, 0, 1)) + (0, Arc(height, t));

    /// <summary>
    /// The factor 4 makes the peak equal to height: at t = 0.5, t * (1 - t) is 0.25. At 0 and 1 the
    /// result is 0.
    /// </summary>
    static float Arc(float height, float t) => 4 * height * t * (1 - t);

    public static SKColor LerpColor(SKColor a, SKColor b, float t) =>
        ColourMath.Mix(a, b, Math.Clamp(t, 0, 1));
}
