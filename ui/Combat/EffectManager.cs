namespace MorvellanUI.Combat;

/// How fast the game is shown. Every duration is written for normal speed and read as it is at the speed
/// that the player has set.
public static class EffectManager
{
    public const int mapTransitionDelayMS_A = 500,
        mapTransitionDelayMS_B = 500;

    public static float gameSpeed
    {
        get;
        set => field = MathF.Max(value, 1);
    } = 1;

    static float Extra => gameSpeed - 1;

    public static float gameSpeedQuad => Extra * Extra + 1;
    public static float gameSpeedCubic => Extra * Extra * Extra + 1;
    public static float UIEffectSpeed => Extra / 2 + 1;
}
