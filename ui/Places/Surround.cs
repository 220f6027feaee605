namespace MorvellanUI;

/// <summary>
/// What a window shows beside the screen: the sky of the place, and dark curtains of paper that
/// leave the eye to the screen.
/// </summary>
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

    /// <summary>everything to the left of a wavy edge</summary>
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
    /// What hangs over a fight and what stands before it also frames the window, larger.
    /// </summary>
    public static Action<Pile, SKRect> Framed(Action<Pile> above, Action<Pile> before) =>
        (pile, window) =>
        {
            Lay(pile, window);
            Corners(pile, window, window.Top, Place.Top + 58, above);
            Corners(pile, window, window.Bottom, Place.Bottom, before);
        };

    /// <summary>
    /// `line` is the height of the fight that comes to lie on the height `y` of the window
    /// </summary>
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
