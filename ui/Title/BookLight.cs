/*
 * Stretches one small cached glow over a growing area. Rise moves progress from 0 to 1, and Draw
 * derives both the area and the opacity from it. Sink fades the node out and then resets it for
 * the next Rise.
 */
namespace MorvellanUI;

/// <summary>The glow that spreads from between the pages until it fills the window.</summary>
sealed class BookLight : Node
{
    static readonly SKRect sheet = new(0, 0, 128, 128),
        gap = new(880, -60, 1090, 1960);

    float progress;

    public BookLight() => Fill();

    public Tween Rise(float seconds)
    {
        IsTouchable = true;
        return Tween.Run(seconds, now => progress = now, Ease.CubicIn).OwnedBy(this);
    }

    /// <summary>
    /// Alpha returns to 1 only together with progress 0, at which Draw stops, so the light does not
    /// flash back.
    /// </summary>
    public Tween Sink(float seconds) =>
        this.FadeTo(0, seconds).Then(() => (progress, Alpha, IsTouchable) = (0, 1, false));

    protected override void Draw(Canvas canvas)
    {
        if (progress <= 0)
            return;
        var window = Screen.Window;
        // The glow fades out towards its rim, so it ends far larger than the window: a width of
        // 1000 becomes 4200.
        var whole = SKRect.Inflate(window, window.Width * 1.6f, window.Height * 1.6f);
        var area = new SKRect(
            gap.Left + (whole.Left - gap.Left) * progress,
            gap.Top + (whole.Top - gap.Top) * progress,
            gap.Right + (whole.Right - gap.Right) * progress,
            gap.Bottom + (whole.Bottom - gap.Bottom) * progress
        );
        // Full opacity comes early: progress .1 gives .5, and .2 gives 1.
        using var light = Paints.Fill(
            SKColors.White.Fade(canvas.Alpha * MathF.Min(1, progress * 5))
        );
        var glow = Bitmaps.Get(nameof(BookLight), sheet, Paint);
        canvas.Live.DrawImage(glow.Image, area, new SKSamplingOptions(SKFilterMode.Linear), light);
    }

    static void Paint(SKCanvas canvas)
    {
        var light = Rgb(0xfff0b8);
        using var glow = Paints.Radial(
            64,
            64,
            64,
            Rgb(0xfffbe8),
            light,
            light.Fade(.6f),
            Colours.Lamp.Fade(0)
        );
        canvas.DrawRect(sheet, glow);
    }
}
