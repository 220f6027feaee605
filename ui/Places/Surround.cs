namespace MorvellanUI;

/// <summary>Draws the margins of a wide window: the scenery's sky behind dark curtains, which keep attention on the screen.</summary>
static class Surround
{
    public static void Lay(Pile pile, SKRect window)
    {
        var sky = pile.Colours.Sky;
        using (
            var dusk = Radial(
                540,
                860,
                1300,
                Mix(sky[1], pile.Paper(2.4f), .65f),
                Mix(sky[2], pile.Paper(3), .6f),
                pile.Paper(4.5f)
            )
        )
            pile.Canvas.DrawRect(window, dusk);
        float edge = -150;
        for (int i = 0; edge > window.Left; i++)
        {
            pile.Lay(Curtain(window, edge, i).Twin(), 2.8f + i * .4f, 2);
            edge -= 210 + i * 50;
        }
        pile.Canvas.Shadow(Box(0, 0, Scenery.Width, Scenery.Height), 0, 40, .6f);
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

    /// <summary>A surround that repeats the fight's overhead and foreground decoration, enlarged, in the window's corners.</summary>
    public static Action<Pile, SKRect> Framed(Action<Pile> above, Action<Pile> before) =>
        (pile, window) =>
        {
            Lay(pile, window);
            Corners(pile, window, window.Top, Place.Top + 58, above);
            Corners(pile, window, window.Bottom, Place.Bottom, before);
        };

    /// <summary>Draws a decoration in two corners, so that the scenery's y <paramref name="line"/> lands on the window's <paramref name="y"/>.</summary>
    static void Corners(Pile pile, SKRect window, float y, float line, Action<Pile> lay)
    {
        const float scale = 1.6f,
            half = Scenery.Width / 2;
        foreach (var (x, side) in ((float, float)[])[(window.Left, 0), (window.Right, half * 2)])
        {
            pile.Canvas.Save();
            pile.Canvas.Translate(x, y);
            pile.Canvas.Scale(scale);
            pile.Canvas.Translate(-side, -line);
            pile.Canvas.ClipRect(new(side / 2, -5000, side / 2 + half, 5000));
            lay(new(pile.Canvas, pile.Colours.Shaded(), Place.Top, Place.Bottom));
            pile.Canvas.Restore();
        }
    }
}
