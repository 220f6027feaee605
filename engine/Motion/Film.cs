using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A short animation that is painted frame by frame around (0, 0); paint receives the progress from
/// 0 to 1. Frames are cached as bitmaps and shared between films with equal looks.
/// </summary>
public sealed class Film(object look, float seconds, Action<SKCanvas, float> paint)
{
    const int FramesPerSecond = 24;

    /// <summary>
    /// The largest area that a frame may cover. Each bitmap is cropped to what was painted.
    /// </summary>
    static readonly SKRect maxBounds = new(-600, -600, 600, 600);

    readonly Bitmap?[] frames = new Bitmap?[Math.Max(1, (int)(seconds * FramesPerSecond))];
    float scale;

    public int Length => frames.Length;

    public float Seconds => seconds;

    public Bitmap At(float t) => this[Math.Clamp((int)(t * Length), 0, Length - 1)];

    public Bitmap this[int i]
    {
        get
        {
            if (scale != Screen.PixelScale)
                Array.Clear(frames);
            scale = Screen.PixelScale;
            if (frames[i] is not { IsDropped: false })
                frames[i] = Draw(i);
            frames[i]!.LastUsed = Clock.Frame;
            return frames[i]!;
        }
    }

    Bitmap Draw(int i)
    {
        using var recorder = new SKPictureRecorder();
        // With an R-tree, the recorded picture reports its actual bounds.
        paint(recorder.BeginRecording(maxBounds, useRTree: true), (i + .5f) / Length);
        using var drawn = recorder.EndRecording();
        return Bitmaps.Get(
            (look, i),
            SKRectI.Ceiling(drawn.CullRect, true),
            canvas => canvas.DrawPicture(drawn)
        );
    }
}
