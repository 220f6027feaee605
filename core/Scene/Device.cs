namespace MorvellanCore;

public enum ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
}

public static partial class MorvellanCoreUtil
{
    /// <summary>what is to be seen, in units</summary>
    public static Vec2 WorldSize => (Screen.Window.Width, Screen.Window.Height);

    /// <summary>The page stands upright in a window of any shape.</summary>
    public static ScreenOrientation GetScreenOrientation() => ScreenOrientation.Portrait;

    public static void ApplicationQuit() => GameWindow.Quit();

    /// <summary>
    /// A computer sorts no notifications into channels, so there is nothing to create.
    /// </summary>
    public static void CreateAndroidPushChannel(
        string id,
        string name,
        string desc,
        int importance
    ) { }

    /// <summary>
    /// How far a character reaches above the middle of the screen, 0 when it ends below. What
    /// carries the tag "NoComputeBound" does not count.
    /// </summary>
    public static float CalculateTopYOfCharacter(Node enemy) =>
        enemy
            .All<Cutout>()
            .Where(part => part.Tag != "NoComputeBound")
            .Select(part => WorldSize.Y / 2 - part.ToScreen.MapRect(part.Bounds).Top)
            .Append(0)
            .Max();
}
