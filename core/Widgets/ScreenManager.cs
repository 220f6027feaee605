using SkiaSharp;

namespace MorvellanCore;

/// <summary>
/// Converts window pixels to units of the reference screen at the current window size.
/// </summary>
public class ScreenManager : Component
{
    public const int refWidth = Screen.Width,
        refHeight = Screen.Height;
    public const float refRatio = 16 / 9f;

    public static ScreenManager? Instance => Only<ScreenManager>.Instance;

    /// <summary>The pixels per unit.</summary>
    public float scaleRatio => Screen.PixelScale;

    /// <summary>The window's height divided by its width.</summary>
    public float aspectRatio => Screen.PixelHeight / (float)Screen.PixelWidth;

    /// <summary>
    /// Half the visible height in units. The visible width is never less than that of the reference
    /// screen.
    /// </summary>
    public float orthographicSize => MathF.Max(aspectRatio / refRatio, 1) * refHeight / 2;

    /// <summary>The size of the window in units.</summary>
    public Vec2 ReferenceSize => GetScreenToReference((Screen.PixelWidth, Screen.PixelHeight));

    public Vec2 GetScreenToReference(Vec2 screen) => screen / scaleRatio;

    /// <summary>Resizes the scenes to the screen.</summary>
    public void SetCanvases(IEnumerable<Scene> canvases)
    {
        foreach (var canvas in canvases)
            canvas.Size = Screen.Size;
    }

    /// <summary>The node's bounds in window pixels, measured from the top left.</summary>
    public static SKRect RectTransformToScreenSpace(Node transform) =>
        Screen.ToPixels.MapRect(transform.ToScreen.MapRect(transform.Bounds));

    /// <summary>
    /// Whether a window pixel lies on the node. The left and bottom edges count as inside.
    /// </summary>
    public bool IsScreenContainsPoint(Node rectTransform, Vec2 screen)
    {
        var (x, y) = rectTransform.FromScreen(Screen.FromPixels(screen));
        return x >= 0 && x < rectTransform.Width && y > 0 && y <= rectTransform.Height;
    }

    protected override void OnCreate() => Only<ScreenManager>.KeepFirst(this);
}
