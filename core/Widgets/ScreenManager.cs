using SkiaSharp;

namespace MorvellanCore;

/// <summary>
/// Turns pixels of the window into units of the reference screen, also after the window has changed
/// its size.
/// </summary>
public class ScreenManager : Component
{
    public const int refWidth = Screen.Width,
        refHeight = Screen.Height;
    public const float refRatio = 16 / 9f;

    public static ScreenManager? Instance => Only<ScreenManager>.Instance;

    /// <summary>pixels of a unit</summary>
    public float scaleRatio => Screen.PixelScale;

    /// <summary>height by width</summary>
    public float aspectRatio => Screen.PixelHeight / (float)Screen.PixelWidth;

    /// <summary>
    /// half the height of the visible world in units; its width is never less than that of the
    /// reference screen
    /// </summary>
    public float orthographicSize => MathF.Max(aspectRatio / refRatio, 1) * refHeight / 2;

    /// <summary>the whole window in units</summary>
    public Vec2 ReferenceSize => GetScreenToReference((Screen.PixelWidth, Screen.PixelHeight));

    public Vec2 GetScreenToReference(Vec2 screen) => screen / scaleRatio;

    /// <summary>makes these scenes as large as the screen</summary>
    public void SetCanvases(IEnumerable<Scene> canvases)
    {
        foreach (var canvas in canvases)
            canvas.Size = Screen.Size;
    }

    /// <summary>where a node lies in the window, in pixels from its upper left</summary>
    public static SKRect RectTransformToScreenSpace(Node transform) =>
        Screen.ToPixels.MapRect(transform.ToScreen.MapRect(transform.Bounds));

    /// <summary>
    /// Whether a pixel of the window lies on the node. Its left and lower edges belong to it.
    /// </summary>
    public bool IsScreenContainsPoint(Node rectTransform, Vec2 screen)
    {
        var (x, y) = rectTransform.FromScreen(Screen.FromPixels(screen));
        return x >= 0 && x < rectTransform.Width && y > 0 && y <= rectTransform.Height;
    }

    protected override void OnCreate() => Only<ScreenManager>.KeepFirst(this);
}
