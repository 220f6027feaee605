using SkiaSharp;

namespace Morvellan.Bench;

/// <summary>
/// Draws every frame of a game at full size in software, and tells how long the loop's thread
/// worked on each.
/// </summary>
sealed class FrameTimes
{
    static readonly SKSurface surface = SKSurface.Create(
        new SKImageInfo(
            Screen.Width,
            Screen.Height,
            SKImageInfo.PlatformColorType,
            SKAlphaType.Opaque
        )
    );

    readonly List<double> frames = [];
    TimeSpan before;

    public FrameTimes(Headless game) => game.Stepped += Draw;

    /// <summary>Returns the milliseconds of each frame that is played.</summary>
    public double[] Of(Action play)
    {
        frames.Clear();
        before = ThreadClock.Now;
        play();
        return [.. frames];
    }

    void Draw()
    {
        Loop.Draw(surface.Canvas);
        var now = ThreadClock.Now;
        frames.Add((now - before).TotalMilliseconds);
        before = now;
    }
}
