namespace MorvellanEngine;

/// <summary>Easing curves. In starts slowly and Out ends slowly.</summary>
public enum Ease
{
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    BackIn,
    BackOut,
    BackInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
    FlashIn,
    FlashOut,
    FlashInOut,
}

public static class Easing
{
    /// <summary>Returns the progress at this fraction of the time, both from 0 to 1.</summary>
    public static float At(this Ease ease, float t)
    {
        if (ease == Ease.Linear)
            return t;
        var (curve, side) = Math.DivRem((int)ease - 1, 3);
        return side switch
        {
            0 => In(curve, t),
            1 => 1 - In(curve, 1 - t),
            _ => t < .5f ? In(curve, 2 * t) / 2 : 1 - In(curve, 2 - 2 * t) / 2,
        };
    }

    static float In(int curve, float t) =>
        curve switch
        {
            0 => 1 - MathF.Cos(t * MathF.PI / 2),
            1 => t * t,
            2 => t * t * t,
            3 => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
            4 => t * t * (2.7f * t - 1.7f),
            5 => t is <= 0 or >= 1 ? t : Spring(t),
            6 => 1 - Bounce(1 - t),
            _ => t * Blink(t),
        };

    static float Spring(float t) =>
        -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / .3f);

    /// <summary>A fall followed by three bounces, each lower than the last.</summary>
    static float Bounce(float t)
    {
        const float speed = 7.5625f;
        var (middle, floor) = t switch
        {
            < 1 / 2.75f => (0, 0),
            < 2 / 2.75f => (1.5f / 2.75f, .75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, .9375f),
            _ => (2.625f / 2.75f, .984375f),
        };
        return speed * (t - middle) * (t - middle) + floor;
    }

    /// <summary>A triangle wave that rises, falls and rises again.</summary>
    static float Blink(float t) => 1 - MathF.Abs(1 - 3 * t % 2);
}
