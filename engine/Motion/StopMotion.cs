namespace MorvellanEngine;

/// <summary>Quantises time, so that characters move in discrete poses.</summary>
public static class StopMotion
{
    public const int PosesPerSecond = 12;

    /// <summary>Rounds a time down to the start of its pose.</summary>
    public static double Hold(double seconds) =>
        Math.Floor(seconds * PosesPerSecond + .001) / PosesPerSecond;

    /// <summary>
    /// Returns the current angle of a gentle sway, in degrees. Give each character a different
    /// offset so that they sway out of step.
    /// </summary>
    public static float Sway(float offset, float degrees = 1.5f, float seconds = 2.4f) =>
        degrees * MathF.Sin((float)(Hold(Clock.Now + offset) / seconds % 1) * MathF.Tau);
}
