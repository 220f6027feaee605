namespace MorvellanUI;

public enum Move
{
    /// <summary>swings by degrees to both sides of a point</summary>
    Sway,

    /// <summary>turns round a point, once in a period</summary>
    Turn,

    /// <summary>
    /// leaps up by a share of its height and sinks again, as a flame that stands on a point
    /// </summary>
    Flicker,

    /// <summary>loses a share of its light and wins it back</summary>
    Breathe,

    /// <summary>floats about by units</summary>
    Drift,

    /// <summary>
    /// falls by units (rises, below 0), half of them before its place and half behind, then begins
    /// again
    /// </summary>
    Fall,

    /// <summary>is gone for a moment, once in a period</summary>
    Blink,
}

/// <summary>
/// What a layer does over and over again: by how much, how fast, and round which point of the
/// screen.
/// </summary>
public sealed record Motion(Move Move, float Amount, float Seconds, SKPoint About = default)
{
    const float Moment = .14f;

    public static Motion Sway(float degrees, float seconds, float x, float y) =>
        new(Move.Sway, degrees, seconds, new(x, y));

    public static Motion Turn(float seconds, float x, float y) =>
        new(Move.Turn, 360, seconds, new(x, y));

    public static Motion Flicker(float share, float seconds, float x, float y) =>
        new(Move.Flicker, share, seconds, new(x, y));

    public static Motion Breathe(float share, float seconds) => new(Move.Breathe, share, seconds);

    public static Motion Drift(float units, float seconds) => new(Move.Drift, units, seconds);

    public static Motion Fall(float units, float seconds) => new(Move.Fall, units, seconds);

    public static Motion Blink(float seconds) => new(Move.Blink, 1, seconds);

    /// <summary>
    /// where the layer is after some time, and how much of it is seen; at 0 it rests
    /// </summary>
    public (SKMatrix Place, float Opacity) At(float time)
    {
        float turns = time / Seconds,
            wave = MathF.Sin(turns * MathF.Tau),
            ripple = MathF.Sin(turns * MathF.Tau * 2.6f);
        switch (Move)
        {
            case Move.Sway:
                return (SKMatrix.CreateRotationDegrees(Amount * wave, About.X, About.Y), 1);
            case Move.Turn:
                return (SKMatrix.CreateRotationDegrees(Amount * turns, About.X, About.Y), 1);
            case Move.Flicker:
                float leap = Amount * (wave + ripple) / 2;
                return (SKMatrix.CreateScale(1 - leap / 2, 1 + leap, About.X, About.Y), 1);
            case Move.Breathe:
                return (SKMatrix.Identity, 1 - Amount * (1 - MathF.Cos(turns * MathF.Tau)) / 2);
            case Move.Drift:
                return (SKMatrix.CreateTranslation(Amount * wave, Amount * ripple / 3), 1);
            case Move.Fall:
                float way = turns + .5f - MathF.Floor(turns + .5f);
                return (
                    SKMatrix.CreateTranslation(0, Amount * (way - .5f)),
                    MathF.Min(1, 6 * MathF.Min(way, 1 - way))
                );
            default:
                return (SKMatrix.Identity, turns % 1 > 1 - Moment / Seconds ? 0 : 1);
        }
    }

    /// <summary>the same motion of something that is drawn elsewhere or at another size</summary>
    internal Motion Seen(SKMatrix from) =>
        this with
        {
            About = from.MapPoint(About),
            Amount = Move is Move.Drift or Move.Fall ? Amount * from.MapRadius(1) : Amount,
        };
}
