namespace MorvellanEngine;

/// <summary>The game's time, advanced by the loop once per frame.</summary>
public static class Clock
{
    /// <summary>The ratio of game time to real time.</summary>
    public static float Speed { get; set; } = 1;

    /// <summary>The duration of the last frame in seconds of game time.</summary>
    public static float Delta { get; private set; }

    /// <summary>The duration of the last frame in seconds of real time.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public static double RealNow { get; private set; }

    /// <summary>
    /// Seconds of real time in which the player could follow the screen. Of a frame that takes
    /// longer, only the first tenth of a second counts.
    /// </summary>
    public static double SeenNow { get; private set; }

    public static long Frame { get; private set; }

    internal static void Advance(float seconds)
    {
        RealDelta = seconds;
        Delta = seconds * Speed;
        Now += Delta;
        RealNow += RealDelta;
        SeenNow += MathF.Min(RealDelta, .1f);
        Frame++;
    }

    internal static void Reset()
    {
        Speed = 1;
        Delta = RealDelta = 0;
        Now = RealNow = SeenNow = Frame = 0;
    }
}
