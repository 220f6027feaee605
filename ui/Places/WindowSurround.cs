namespace MorvellanUI;

/// <summary>
/// Draws the margins of a wide window: the scenery's sky behind dark curtains, which keep attention
/// on the screen.
/// </summary>
static class WindowSurround
{
    public static void Lay(SceneryPainter painter, SKRect window)
    {
        var sky = painter.Colours.Sky;
        using (
            var dusk = Radial(
                540,
                860,
                1300,
                Mix(sky[1], painter.Paper(2.4f), .65f),
                Mix(sky[2], painter.Paper(3), .6f),
                painter.Paper(4.5f)
            )
        )
            painter.Canvas.DrawRect(window, dusk);
        float edge = -150;
        for (int i = 0; edge > window.Left; i++)
        {
            painter.Lay(Curtain(window, edge, i).Twin(), 2.8f + i * .4f, 2);
            edge -= 210 + i * 50;
        }
        painter.Canvas.Shadow(Box(0, 0, Scenery.Width, Scenery.Height), 0, 40, .6f);
    }

    /// <summary>The area to the left of a wavy edge.</summary>
    static SKPath Curtain(SKRect window, float edge, int seed)
    {
        var random = new Random(seed);
        float beyond = window.Left - 900;
        var points = new List<(float, float)> { (beyond, window.Top - 900) };
        for (float y = window.Top - 600; y < window.Bottom + 600; y += 420)
            points.Add((edge + random.Between(-70, 70), y));
        return Blob([.. points, (beyond, window.Bottom + 900)]);
    }

    /// <summary>
    /// A surround that repeats the fight's overhead and foreground decoration, enlarged, in the
    /// window's corners.
    /// </summary>
    public static Action<SceneryPainter, SKRect> Framed(
        Action<SceneryPainter> above,
        Action<SceneryPainter> before
    ) =>
        (painter, window) =>
        {
            Lay(painter, window);
            Corners(painter, window, window.Top, ScenerySet.Top + 58, above);
            Corners(painter, window, window.Bottom, ScenerySet.Bottom, before);
        };

    /// <summary>
    /// Draws a decoration in two corners, so that the scenery's y <paramref name="line"/> lands on
    /// the window's <paramref name="y"/>.
    /// </summary>
    static void Corners(
        SceneryPainter painter,
        SKRect window,
        float y,
        float line,
        Action<SceneryPainter> lay
    )
    {
        const float scale = 1.6f,
            half = Scenery.Width / 2;
        foreach (var (x, side) in ((float, float)[])[(window.Left, 0), (window.Right, half * 2)])
        {
            painter.Canvas.Save();
            painter.Canvas.Translate(x, y);
            painter.Canvas.Scale(scale);
            painter.Canvas.Translate(-side, -line);
            painter.Canvas.ClipRect(new(side / 2, -5000, side / 2 + half, 5000));
            lay(new(painter.Canvas, painter.Colours.Shaded(), ScenerySet.Top, ScenerySet.Bottom));
            painter.Canvas.Restore();
        }
    }
}
