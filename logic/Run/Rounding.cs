namespace MorvellanLogic;

/// <summary>
/// Rounds shares in the way that a player would. 8% more than 25 is 27, but single precision makes it
/// 27.000002, which must not round up to 28.
/// </summary>
public static class Rounding
{
    const float Noise = 1e-6f;

    public static int Up(float number) => (int)MathF.Ceiling(number - MathF.Abs(number) * Noise);

    public static int Down(float number) => (int)MathF.Floor(number + MathF.Abs(number) * Noise);
}
