using System.Diagnostics.CodeAnalysis;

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
    /// <summary>The size of the visible area in units.</summary>
    public static Vec2 WorldSize => (Screen.Window.Width, Screen.Window.Height);

    /// <summary>
    /// Always returns Portrait: the game is laid out upright in a window of any shape.
    /// </summary>
    public static ScreenOrientation GetScreenOrientation() => ScreenOrientation.Portrait;

    public static void ApplicationQuit() => GameWindow.Quit();

    /// <summary>Does nothing: desktop systems have no notification channels.</summary>
    [SuppressMessage("Style", "IDE0060", Justification = "Only mobile systems need the values.")]
    public static void CreateAndroidPushChannel(
        string id,
        string name,
        string desc,
        int importance
    ) { }

    /// <summary>
    /// How far a character reaches above the middle of the screen, or 0 if it ends below. Parts
    /// tagged "NoComputeBound" are ignored.
    /// </summary>
    public static float CalculateTopYOfCharacter(Node enemy) =>
        enemy
            .All<Cutout>()
            .Where(part => part.Tag != "NoComputeBound")
            .Select(part => WorldSize.Y / 2 - part.ToScreen.MapRect(part.Bounds).Top)
            .Append(0)
            .Max();
}
