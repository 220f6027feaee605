namespace MorvellanUI;

/// <summary>
/// The slow swelling of the light behind what is ready: opacity between 70 and 100 % over 1.8
/// seconds.
/// </summary>
public static class Breath
{
    const float Length = 1.8f;

    public static float Now =>
        .85f + .15f * MathF.Sin((float)(Clock.RealNow % Length / Length) * MathF.Tau);
}
