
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
    /// what is to be seen, in units
    public static Vec2 WorldSize => (Screen.Window.Width, Screen.Window.Height);

    /// The page stands upright in a window of any shape.
    public static ScreenOrientation GetScreenOrientation() => ScreenOrientation.Portrait;

    public static void ApplicationQuit() => GameWindow.Quit();

    /// A computer sorts no notifications into channels, so there is nothing to create.
    public static void CreateAndroidPushChannel(
        string id,
        string name,
        string desc,
        int importance
    ) { }

    /// How far a character reaches above the middle of the screen, 0 when it ends below. What carries the
    /// tag "NoComputeBound" does not count.
    public static float CalculateTopYOfCharacter(Node enemy) =>
        enemy
            .All<Cutout>()
            .Where(part => part.Tag != "NoComputeBound")
            .Select(part => WorldSize.Y / 2 - part.ToScreen.MapRect(part.Bounds).Top)
            .Append(0)
            .Max();
}
