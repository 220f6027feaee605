namespace MorvellanEngine;

/// <summary>The time of the running game, moved on by the loop once per frame.</summary>
public static class Clock
{
    /// <summary>how fast game time runs against real time</summary>
    public static float Speed { get; set; } = 1;

    /// <summary>seconds of the last frame in game time</summary>
    public static float Delta { get; private set; }

    /// <summary>seconds of the last frame in real time</summary>
    public static float RealDelta { get; private set; }

    /// <summary>seconds since the start in game time</summary>
    public static double Now { get; private set; }

    /// <summary>seconds since the start in real time</summary>
    public static double RealNow { get; private set; }

    public static long Frame { get; private set; }

    internal static void Advance(float seconds)
    {
        RealDelta = seconds;
        Delta = seconds * Speed;
        Now += Delta;
        RealNow += RealDelta;
        Frame++;
    }

    internal static void Reset()
    {
        Speed = 1;
        Delta = RealDelta = 0;
        Now = RealNow = Frame = 0;
    }
}
