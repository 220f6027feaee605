using SkiaSharp;

namespace MorvellanEngine;

/// Runs scenes without window and sound, on a clock of its own, as fast as the machine can.
public sealed class Headless
{
    public Headless(int width = Screen.Width, int height = Screen.Height)
    {
        Loop.Begin();
        Screen.Resize(width, height);
    }

    public Scene Open(params Node[] nodes)
    {
        var scene = new Scene("Test") { Children = nodes };
        Loop.Open(scene);
        return scene;
    }

    public void Run(float seconds, float frame = 1 / 60f)
    {
        for (double end = Clock.RealNow + seconds - .0001; Clock.RealNow < end; )
            Loop.Frame(frame);
    }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            Loop.Frame(1 / 60f);
    }

    /// the screen as it is now
    public SKImage Picture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.PixelWidth, Screen.PixelHeight));
        Loop.Draw(surface.Canvas);
        return surface.Snapshot();
    }
}
