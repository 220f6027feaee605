namespace MorvellanUI;

/// <summary>
/// Draws the frame around a map's board: six terraces that darken towards the viewer, and hills in
/// front.
/// </summary>
static class BoardFrame
{
    /// <summary>
    /// Draws the terraces. <paramref name="hollow"/> returns the opening to cut out of a terrace,
    /// and <paramref name="decorate"/> draws what stands on it.
    /// </summary>
    public static void Terraces(
        SceneryPainter painter,
        Func<int, SKPath> hollow,
        Action<int>? decorate = null,
        float edge = 2
    )
    {
        var sky = painter.Colours.Sky;
        using (
            var light = Radial(
                540,
                760,
                980,
                Mix(sky[0], sky[1], .7f),
                Mix(sky[1], sky[2], .7f),
                painter.Paper(1.4f),
                painter.Paper(2.6f),
                painter.Paper(4)
            )
        )
            painter.Canvas.DrawPaint(light);
        for (int terrace = 0; terrace < 6; terrace++)
        {
            painter.Lay(Box(-200, -200, 1280, 2120).Without(hollow(terrace)), Depth(terrace), edge);
            decorate?.Invoke(terrace);
        }
    }

    public static float Depth(int terrace) => .8f + terrace * .65f;

    /// <summary>
    /// The x of a terrace's left edge at a given y. The right edge is its mirror image.
    /// </summary>
    public static float Slope(int terrace, float y)
    {
        float outset = Outset(terrace);
        return -30
            - outset * .9f
            + (570 + outset * .9f) * (y - 560 + outset * .2f) / (1090 + outset * 1.2f);
    }

    /// <summary>
    /// The outline of a terrace's opening, each point displaced by up to <paramref name="rough"/>.
    /// </summary>
    public static (float, float)[] Hollow(int terrace, float rough, float step, int seed)
    {
        float outset = Outset(terrace);
        var random = new Random(seed + terrace);
        SKPoint[] corners =
        [
            new(540, 1650 + outset),
            new(-30 - outset * .9f, 560 - outset * .2f),
            new(180 - outset * .3f, 300 - outset * .7f),
            new(900 + outset * .3f, 300 - outset * .7f),
            new(1110 + outset * .9f, 560 - outset * .2f),
        ];
        var points = new List<(float, float)>();
        for (int i = 0; i < corners.Length; i++)
        {
            var from = corners[i];
            var side = corners[(i + 1) % corners.Length] - from;
            int count = Math.Max(1, (int)(side.Length / step));
            for (int k = 0; k < count; k++)
            {
                float along = k / (float)count,
                    aside = random.Between(-rough, rough) / side.Length;
                points.Add(
                    (
                        from.X + side.X * along - side.Y * aside,
                        from.Y + side.Y * along + side.X * aside
                    )
                );
            }
        }
        return [.. points];
    }

    /// <summary>Draws the foreground hills, in front of everything on the terraces.</summary>
    public static void Knolls(SceneryPainter painter, SKPath? plants = null)
    {
        var hill = Blob("-80 2000  -80 1400  20 1372  150 1392  290 1480  420 1660  520 2000");
        painter.Lay(hill.Twin().Add(plants ?? new()), 4.6f, 2.5f);
    }

    /// <summary>
    /// Repeats the fight's overhead decoration, scaled down, in the map's upper corners.
    /// </summary>
    public static void Corners(SceneryPainter painter, Action<SceneryPainter> above)
    {
        foreach (float x in (float[])[0, Scenery.Width])
        {
            painter.Canvas.Save();
            painter.Canvas.Scale(.78f, .78f, x, 200);
            painter.Canvas.ClipRect(SKRect.Create(x / 2, 0, Scenery.Width / 2, Scenery.Height));
            above(new(painter.Canvas, painter.Colours, ScenerySet.Top, ScenerySet.Bottom));
            painter.Canvas.Restore();
        }
    }

    static float Outset(int terrace) => terrace * 62 - 40;
}
