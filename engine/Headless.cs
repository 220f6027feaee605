using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Runs scenes without a window or sound, on simulated time and as fast as possible. The same
/// steps always show the same.
/// </summary>
public sealed class Headless
{
    public Headless(int width = Screen.Width, int height = Screen.Height)
    {
        Loop.Begin();
        Loop.Random = new(1);
        Screen.Resize(width, height);
    }

    /// <summary>Raised before each frame.</summary>
    public event Action? Stepping;

    /// <summary>Raised after each frame.</summary>
    public event Action? Stepped;

    public Scene Open(params Node[] nodes)
    {
        var scene = new Scene("Test") { Children = nodes };
        Loop.Open(scene);
        return scene;
    }

    public void Run(float seconds, float frame = 1 / 60f)
    {
        for (double end = Clock.RealNow + seconds - .0001; Clock.RealNow < end; )
            Step(frame);
    }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            Step(1 / 60f);
    }

    void Step(float seconds)
    {
        Stepping?.Invoke();
        Loop.Frame(seconds);
        Stepped?.Invoke();
    }

    public void Press(Vec2 at) => Point(at, Pointer.Press);

    public void Move(Vec2 to) => Point(to, (x, y, _) => Pointer.Move(x, y));

    public void Release(Vec2 at) => Point(at, Pointer.Release);

    /// <summary>Presses, moves in even steps, and releases.</summary>
    public void Drag(Vec2 from, Vec2 to, int frames = 10)
    {
        Press(from);
        for (int i = 1; i <= frames; i++)
            Move(Vec2.Lerp(from, to, i / (float)frames));
        Release(to);
    }

    public void Wheel(Vec2 at, float up, float right = 0)
    {
        Move(at);
        Pointer.Wheel(right, up);
        Step();
    }

    public void Type(string text)
    {
        Keys.Type(text);
        Step();
    }

    public static Vec2 Middle(Node node) => node.ToScreen.MapPoint(node.Extent * .5f);

    void Point(Vec2 at, Action<float, float, PointerButton> act)
    {
        Vec2 pixels = Screen.ToPixels.MapPoint(at);
        act(pixels.X, pixels.Y, PointerButton.Primary);
        Step();
    }

    /// <summary>Renders the screen to an image.</summary>
    public SKImage Picture() => Loop.Screenshot();
}
