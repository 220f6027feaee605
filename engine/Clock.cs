namespace MorvellanEngine;

/// The time of the running game, moved on by the loop once per frame.
public static class Clock
{
    /// how fast game time runs against real time
    public static float Speed { get; set; } = 1;

    /// seconds of the last frame in game time
    public static float Delta { get; private set; }

    /// seconds of the last frame in real time
    public static float RealDelta { get; private set; }

    /// seconds since the start in game time
    public static double Now { get; private set; }

    /// seconds since the start in real time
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
