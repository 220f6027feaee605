namespace MorvellanUI;

/// <summary>
/// The background of a bar at the screen's edge. Its inner edge has scallops that either hang down,
/// each with a lit diamond, or stand up. Blurs are slow, so they are clipped to that edge.
/// </summary>
[Paper]
public class Valance : Cutout
{
    /// <summary>How far the scallops hang below the paper's height.</summary>
    public const float Drop = 36;

    const float Scallop = 60;

    /// <summary>
    /// How far the paper reaches over both sides. A bitmap lies on whole pixels, so without this
    /// it could leave a gap of one.
    /// </summary>
    const float Bleed = 1;

    public bool StandsUp
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => 80;

    protected override object BitmapKey => StandsUp;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.ClipRect(new(-Bleed, -Margin, Width + Bleed, Height + Margin));
        if (StandsUp)
            PaintStanding(canvas);
        else
            PaintHanging(canvas);
    }

    void PaintHanging(SKCanvas canvas)
    {
        var front = Scalloped(Height, -100, .86f);
        var back = front.Moved(0, 9);
        canvas.Save();
        canvas.ClipRect(new(-Bleed, Height - Scallop, Width + Bleed, Height + Margin));
        canvas.Shadow(back, 8, 16, .6f);
        canvas.Tint(back, Mix(Dusk, Colours.Mist, .75f));
        canvas.Shadow(front, 3, 5, .5f);
        canvas.Restore();
        using (var paper = Vertical(0, Height + Scallop / 2, Ink, Night, Rgb(0x123246)))
            canvas.DrawPath(front, paper);
        for (float x = Scallop / 2; x < Width; x += Scallop)
        {
            using (var glow = Radial(x, Height + 4, 13, Lamp.Fade(.5f), Lamp.Fade(0)))
                canvas.DrawCircle(x, Height + 4, 13, glow);
            canvas.Tint(Regular(x, Height + 4, 6.5f, 4, .08f), LampHigh);
        }
    }

    void PaintStanding(SKCanvas canvas)
    {
        var front = Scalloped(0, Height + 100, -.8f);
        var back = front.Moved(0, -10);
        canvas.Save();
        canvas.ClipRect(new(-Bleed, -Margin, Width + Bleed, Scallop));
        canvas.Shadow(back, -8, 18, .55f);
        canvas.Tint(back, Mix(Dusk, Colours.Mist, .35f));
        canvas.Shadow(front, -3, 6, .5f);
        canvas.Restore();
        using (var paper = Vertical(-16, Height, Rgb(0x153a4c), Night, Ink))
            canvas.DrawPath(front, paper);
        canvas.LitEdge(front, Haze.Fade(.4f), 2);
    }

    /// <summary>
    /// Returns a sheet from y to far with scallops along y. Depth is a fraction of their radius.
    /// </summary>
    SKPath Scalloped(float y, float far, float depth) =>
        Cut(path =>
        {
            float reach = Scallop / 2 * MathF.Abs(depth);
            path.MoveTo(-Scallop, far);
            path.LineTo(-Scallop, y);
            for (float x = -Scallop; x < Width + Scallop; x += Scallop)
                path.ArcTo(
                    new SKRect(x, y - reach, x + Scallop, y + reach),
                    180,
                    depth > 0 ? -180 : 180,
                    false
                );
            path.LineTo(Width + Scallop, far);
            path.Close();
        });
}
