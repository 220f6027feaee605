using static MorvellanUI.LayerMotion;

namespace MorvellanUI;

/// <summary>Shapes and objects that several sceneries share.</summary>
static class SceneryProps
{
    /// <summary>Rolling ground as wide as the screen.</summary>
    public static SKPath Ground(float y, float rough, float bottom, int seed, int humps = 4) =>
        Cut(ground =>
        {
            var random = new Random(seed);
            float x = -60,
                step = (Scenery.Width + 120) / humps;
            ground.MoveTo(x, bottom);
            ground.LineTo(x, y);
            for (int i = 0; i < humps; i++)
            {
                float swell = (i % 2 == 0 ? -rough : rough) * random.Between(.5f, 1);
                ground.QuadTo(
                    x + step / 2,
                    y + swell,
                    x + step,
                    y + rough * random.Between(-.2f, .2f)
                );
                x += step;
            }
            ground.LineTo(x, bottom);
            ground.Close();
        });

    public static SKPath Pine(float x, float y, float size) =>
        Icons.Icon("pine-tree").Placed(x, y, size);

    /// <summary>Thin highlights on water, scattered around the middle of the screen.</summary>
    public static SKPath Ripples(
        float y0,
        float y1,
        float step,
        float width,
        float spread,
        int seed
    ) =>
        Cut(ripples =>
        {
            var random = new Random(seed);
            for (float y = y0; y < y1; y += step)
            {
                float half = width * random.Between(.5f, 1.5f),
                    x = 540 + random.Between(-spread, spread);
                ripples.AddPath(Strip((x - half, y, 0), (x, y, 5), (x + half, y, 0)));
            }
        });

    /// <summary>Draws a paper lantern on a thread.</summary>
    public static void Lantern(
        SceneryPainter painter,
        float x,
        float y,
        float scale,
        float depth,
        float thread
    )
    {
        painter.Trace(Lines((x, y - thread), (x, y)), painter.Paper(depth), 3);
        painter.Glow(x, y + 26 * scale, 120 * scale, strength: .75f);
        painter.Lit(Poly("-13 8  13 8  17 46  -17 46").Moved(x, y, scale), 10);
        var frame = Poly("-6 0  6 0  20 11  -20 11")
            .Box(-20, 44, 20, 50, 2)
            .Box(-1.5f, 8, 1.5f, 46);
        painter.Tint(frame.Moved(x, y, scale), Mix(painter.Paper(depth), Ink, .3f));
    }

    public static void SwingingLantern(
        SceneryPainter painter,
        float x,
        float y,
        float scale,
        float depth,
        float thread
    ) =>
        painter.Moving(
            Sway(3, 2.6f + x % 7 * .2f, x, y - thread),
            painter => Lantern(painter, x, y, scale, depth, thread)
        );

    /// <summary>The shape of a candle's flame, 84 units high.</summary>
    public static SKPath Fire() =>
        Hand("M2 -74 C6 -48 26 -34 22 -10 C18 8 -18 8 -22 -10 C-26 -34 -2 -44 2 -74 Z");

    public static void Flame(SceneryPainter painter) =>
        painter.Moving(
            Flicker(.16f, .9f, 0, 6),
            painter =>
            {
                painter.Glow(0, -30, 110, strength: .9f);
                var fire = Fire();
                painter.Tint(fire.Grown(4), Rgb(0x4a0e14));
                painter.Piece(fire, 0xffc040, 0xff7a2a, 0);
                painter.Tint(
                    Hand("M1 -42 C4 -28 14 -20 12 -8 C9 3 -9 3 -12 -8 C-14 -20 -1 -26 1 -42 Z"),
                    Rgb(0xfffbe0)
                );
            }
        );

    /// <summary>Draws fireflies or sparks that drift within an area.</summary>
    public static void Fireflies(
        SceneryPainter painter,
        SKRect where,
        int count,
        int seed,
        uint colour
    )
    {
        var random = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            float x = random.Between(where.Left, where.Right),
                y = random.Between(where.Top, where.Bottom),
                size = random.Between(2.5f, 6);
            painter.Moving(
                Drift(10 + size * 4, 5 + i % 5),
                painter =>
                {
                    using (var glow = Radial(x, y, size * 5, Rgb(colour, .65f), Rgb(colour, 0)))
                        painter.Canvas.DrawCircle(x, y, size * 5, glow);
                    painter.Tint(Disc(x, y, size), SKColors.White);
                }
            );
        }
    }
}
