namespace MorvellanEngine;

/// <summary>The game's time, advanced by the loop once per frame.</summary>
public static class Clock
{
    static float lastFrame;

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
    /// Seconds of real time in which the player could follow the screen. A stall counts for a tenth
    /// of a second, but where all frames take long, the player sees each of them.
    /// </summary>
    public static double SeenNow { get; private set; }

    public static long Frame { get; private set; }

    /// <summary>
    /// Advances the game by these seconds. The frame has lasted longer if that was a stall.
    /// </summary>
    internal static void Advance(float seconds, float lasted)
    {
        RealDelta = seconds;
        Delta = seconds * Speed;
        Now += Delta;
        RealNow += RealDelta;
        SeenNow += MathF.Min(lasted, MathF.Max(lastFrame, .1f));
        lastFrame = lasted;
        Frame++;
    }

    internal static void Reset()
    {
        Speed = 1;
        Delta = RealDelta = lastFrame = 0;
        Now = RealNow = SeenNow = Frame = 0;
    }
}
