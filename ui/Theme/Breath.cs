namespace MorvellanUI;

/// <summary>The slowly pulsing opacity of the glow behind things that are ready.</summary>
public static class Breath
{
    const float PeriodSeconds = 1.8f;

    public static float Now =>
        .85f + .15f * MathF.Sin((float)(Clock.RealNow % PeriodSeconds / PeriodSeconds) * MathF.Tau);
}
