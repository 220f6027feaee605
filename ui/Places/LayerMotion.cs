namespace MorvellanUI;

public enum MotionKind
{
    /// <summary>Rotates back and forth around a point; the amount is in degrees.</summary>
    Sway,

    /// <summary>Rotates around a point once per period.</summary>
    Turn,

    /// <summary>
    /// Stretches and shrinks from a point like a flame; the amount is a fraction of the height.
    /// </summary>
    Flicker,

    /// <summary>Fades out and in; the amount is the fraction of opacity lost.</summary>
    Breathe,

    /// <summary>Floats around the resting position; the amount is a distance.</summary>
    Drift,

    /// <summary>
    /// Falls repeatedly over a distance centred on the resting position. A negative amount rises.
    /// </summary>
    Fall,

    /// <summary>Disappears briefly once per period.</summary>
    Blink,
}

/// <summary>
/// The looping animation of a scenery layer: its kind, amount, period and pivot on the screen.
/// </summary>
public sealed record LayerMotion(
    MotionKind Kind,
    float Amount,
    float Seconds,
    SKPoint Pivot = default
)
{
    const float BlinkSeconds = .14f;

    /// <summary>
    /// Whether the layer moves in a few held poses, as characters do. Each pose is cached.
    /// </summary>
    public bool IsStopMotion { get; init; }

    public static LayerMotion Sway(float degrees, float seconds, float x, float y) =>
        new(MotionKind.Sway, degrees, seconds, new(x, y));

    public static LayerMotion Turn(float seconds, float x, float y) =>
        new(MotionKind.Turn, 360, seconds, new(x, y));

    public static LayerMotion Flicker(float share, float seconds, float x, float y) =>
        new(MotionKind.Flicker, share, seconds, new(x, y));

    public static LayerMotion Breathe(float share, float seconds) =>
        new(MotionKind.Breathe, share, seconds);

    public static LayerMotion Drift(float units, float seconds) =>
        new(MotionKind.Drift, units, seconds);

    public static LayerMotion Fall(float units, float seconds) =>
        new(MotionKind.Fall, units, seconds);

    public static LayerMotion Blink(float seconds) => new(MotionKind.Blink, 1, seconds);

    /// <summary>
    /// The layer's transform and opacity at a given time. Time 0 is the resting state.
    /// </summary>
    public (SKMatrix Transform, float Opacity) At(float time)
    {
        float turns = time / Seconds,
            wave = MathF.Sin(turns * MathF.Tau),
            ripple = MathF.Sin(turns * MathF.Tau * 2.6f);
        if (IsStopMotion)
            wave = MathF.Round(wave * 2) / 2;
        switch (Kind)
        {
            case MotionKind.Sway:
                return (SKMatrix.CreateRotationDegrees(Amount * wave, Pivot.X, Pivot.Y), 1);
            case MotionKind.Turn:
                return (SKMatrix.CreateRotationDegrees(Amount * turns, Pivot.X, Pivot.Y), 1);
            case MotionKind.Flicker:
                float leap = Amount * (wave + ripple) / 2;
                return (SKMatrix.CreateScale(1 - leap / 2, 1 + leap, Pivot.X, Pivot.Y), 1);
            case MotionKind.Breathe:
                return (SKMatrix.Identity, 1 - Amount * (1 - MathF.Cos(turns * MathF.Tau)) / 2);
            case MotionKind.Drift:
                return (SKMatrix.CreateTranslation(Amount * wave, Amount * ripple / 3), 1);
            case MotionKind.Fall:
                float progress = turns + .5f - MathF.Floor(turns + .5f);
                return (
                    SKMatrix.CreateTranslation(0, Amount * (progress - .5f)),
                    MathF.Min(1, 6 * MathF.Min(progress, 1 - progress))
                );
            default:
                return (SKMatrix.Identity, turns % 1 > 1 - BlinkSeconds / Seconds ? 0 : 1);
        }
    }

    /// <summary>
    /// This motion converted to screen coordinates, for a layer drawn under a transform.
    /// </summary>
    internal LayerMotion Transformed(SKMatrix from) =>
        this with
        {
            Pivot = from.MapPoint(Pivot),
            Amount = Kind is MotionKind.Drift or MotionKind.Fall
                ? Amount * from.MapRadius(1)
                : Amount,
        };
}
