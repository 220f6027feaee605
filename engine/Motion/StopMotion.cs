namespace MorvellanEngine;

/// <summary>Characters move like puppets that are photographed pose by pose.</summary>
public static class StopMotion
{
    public const int PosesPerSecond = 12;

    /// <summary>the moment of the pose that is held now</summary>
    public static double Hold(double seconds) =>
        Math.Floor(seconds * PosesPerSecond + .001) / PosesPerSecond;

    /// <summary>
    /// The degrees of a gentle sway. Give each character another offset, so that they sway out of
    /// step.
    /// </summary>
    public static float Sway(float offset, float degrees = 1.5f, float seconds = 2.4f) =>
        degrees * MathF.Sin((float)(Hold(Clock.Now + offset) / seconds % 1) * MathF.Tau);
}
