namespace MorvellanUI;

/// <summary>Paints the front of the black mist: three sheets of cloud with eyes.</summary>
static class MistArt
{
    /// <summary>
    /// How far the mist reaches beyond both sides of the screen, so that it can drift.
    /// </summary>
    public const float Beside = 20;

    const float Step = 84,
        Depth = 300;

    /// <summary>The colour below the front. Tiles remain faintly visible through it.</summary>
    public static readonly SKColor Deep = Rgb(0x1c1834, .84f);

    /// <summary>The crests of the first sheet lie near y = 0.</summary>
    public static MapStamp Front { get; } =
        new(nameof(MistArt), new(-Beside, -100, Screen.Width + Beside, Depth), Paint);

    static void Paint(SKCanvas canvas)
    {
        canvas.Translate(0, 44);
        PaintSheet(canvas, 40, Rgb(0x4a3f66, .8f), [(190, -2, 14), (930, -6, 12)]);
        canvas.Translate(0, Step);
        PaintSheet(canvas, 41, Rgb(0x322a4e, .82f), [(420, 6, 11), (770, 0, 15)]);
        canvas.Translate(0, Step);
        PaintSheet(canvas, 42, Deep, [(236, 34, 12), (600, 42, 16), (935, 30, 11)]);
    }

    static void PaintSheet(
        SKCanvas canvas,
        int seed,
        SKColor colour,
        (float X, float Y, float Size)[] eyes
    )
    {
        var random = new Random(seed);
        var clouds = Box(-100, 46, Screen.Width + 100, Depth + 100);
        for (float x = -60; x < Screen.Width + 100; )
        {
            float radius = random.Between(48, 84);
            clouds = clouds.Disc(x, 22 + random.Between(0, 20), radius);
            x += radius * 1.15f;
        }
        clouds = clouds.Filled();
        canvas.Shadow(clouds, -8, 12, .5f);
        var crest = Mix(colour, Rgb(0xb8a0e0), .22f).WithAlpha(colour.Alpha);
        using (var paper = Vertical(-60, 80, crest, colour))
        {
            // Each sheet replaces the one behind it, so that the mist stays translucent.
            paper.BlendMode = SKBlendMode.Src;
            canvas.DrawPath(clouds, paper);
        }
        canvas.LitEdge(clouds, Rgb(0xcbb6f2, .6f), 2.6f);
        foreach (var (x, y, size) in eyes)
        {
            MistSheet.PaintEye(canvas, x, y, size, -1);
            MistSheet.PaintEye(canvas, x, y, size, 1);
        }
    }
}
