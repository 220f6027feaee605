namespace MorvellanUI;

/// <summary>
/// Frames the board of a map: six terraces, the nearest the darkest, and the hills before them.
/// </summary>
static class BoardFrame
{
    /// <summary>
    /// `hollow` cuts the room for the board out of a terrace, `stand` puts things on it
    /// </summary>
    public static void Terraces(
        Pile pile,
        Func<int, SKPath> hollow,
        Action<int>? stand = null,
        float edge = 2
    )
    {
        var sky = pile.Colours.Sky;
        using (
            var light = Radial(
                540,
                760,
                980,
                Mix(sky[0], sky[1], .7f),
                Mix(sky[1], sky[2], .7f),
                pile.Paper(1.4f),
                pile.Paper(2.6f),
                pile.Paper(4)
            )
        )
            pile.Canvas.DrawPaint(light);
        for (int terrace = 0; terrace < 6; terrace++)
        {
            pile.Lay(Box(-200, -200, 1280, 2120).Without(hollow(terrace)), Depth(terrace), edge);
            stand?.Invoke(terrace);
        }
    }

    public static float Depth(int terrace) => .8f + terrace * .65f;

    /// <summary>the left edge of a terrace at some height; the right one is its mirror</summary>
    public static float Slope(int terrace, float y)
    {
        float wider = Wider(terrace);
        return -30
            - wider * .9f
            + (570 + wider * .9f) * (y - 560 + wider * .2f) / (1090 + wider * 1.2f);
    }

    /// <summary>
    /// points round the hollow in which the board lies, each moved in or out by up to `rough`
    /// </summary>
    public static (float, float)[] Hollow(int terrace, float rough, float step, int seed)
    {
        float wider = Wider(terrace);
        var random = new Random(seed + terrace);
        SKPoint[] corners =
        [
            new(540, 1650 + wider),
            new(-30 - wider * .9f, 560 - wider * .2f),
            new(180 - wider * .3f, 300 - wider * .7f),
            new(900 + wider * .3f, 300 - wider * .7f),
            new(1110 + wider * .9f, 560 - wider * .2f),
        ];
        var points = new List<(float, float)>();
        for (int i = 0; i < corners.Length; i++)
        {
            var from = corners[i];
            var way = corners[(i + 1) % corners.Length] - from;
            int count = Math.Max(1, (int)(way.Length / step));
            for (int k = 0; k < count; k++)
            {
                float along = k / (float)count,
                    aside = random.Between(-rough, rough) / way.Length;
                points.Add(
                    (from.X + way.X * along - way.Y * aside, from.Y + way.Y * along + way.X * aside)
                );
            }
        }
        return [.. points];
    }

    /// <summary>the nearest ground, before everything that stands on the terraces</summary>
    public static void Knolls(Pile pile, SKPath? plants = null)
    {
        var hill = Blob("-80 2000  -80 1400  20 1372  150 1392  290 1480  420 1660  520 2000");
        pile.Lay(hill.Twin().Add(plants ?? new()), 4.6f, 2.5f);
    }

    /// <summary>
    /// what hangs over a fight also hangs in the upper corners of the map, a little smaller
    /// </summary>
    public static void Corners(Pile pile, Action<Pile> above)
    {
        foreach (float x in (float[])[0, Scenery.Width])
        {
            pile.Canvas.Save();
            pile.Canvas.Scale(.78f, .78f, x, 200);
            pile.Canvas.ClipRect(SKRect.Create(x / 2, 0, Scenery.Width / 2, Scenery.Height));
            above(new(pile.Canvas, pile.Colours, Place.Top, Place.Bottom));
            pile.Canvas.Restore();
        }
    }

    static float Wider(int terrace) => terrace * 62 - 40;
}
