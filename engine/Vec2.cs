using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A position or size in screen units, x to the right and y downwards. Converts from (x, y).
/// </summary>
public readonly record struct Vec2(float X, float Y)
{
    public static readonly Vec2 Zero = new(0, 0),
        Half = new(.5f, .5f),
        One = new(1, 1);

    public float Length => MathF.Sqrt(X * X + Y * Y);

    public static Vec2 Lerp(Vec2 from, Vec2 to, float t) => from + (to - from) * t;

    public static implicit operator Vec2((float X, float Y) pair) => new(pair.X, pair.Y);

    public static implicit operator Vec2(SKPoint point) => new(point.X, point.Y);

    public static implicit operator SKPoint(Vec2 vec) => new(vec.X, vec.Y);

    public static Vec2 operator +(Vec2 a, Vec2 b) => new(a.X + b.X, a.Y + b.Y);

    public static Vec2 operator -(Vec2 a, Vec2 b) => new(a.X - b.X, a.Y - b.Y);

    public static Vec2 operator -(Vec2 a) => new(-a.X, -a.Y);

    public static Vec2 operator *(Vec2 a, Vec2 b) => new(a.X * b.X, a.Y * b.Y);

    public static Vec2 operator *(Vec2 a, float factor) => new(a.X * factor, a.Y * factor);

    public static Vec2 operator /(Vec2 a, float divisor) => new(a.X / divisor, a.Y / divisor);
}
