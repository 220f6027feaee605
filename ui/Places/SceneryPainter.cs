namespace MorvellanUI;

/// <summary>
/// Draws a scenery as paper sheets, from back to front, in one palette. Coordinates are those of
/// the 1080 x 1920 screen; the sheets' light gradient runs from <c>top</c> to <c>bottom</c>.
/// </summary>
public sealed class SceneryPainter(
    SKCanvas canvas,
    SceneryPalette colours,
    float top = 0,
    float bottom = Scenery.Height,
    LayerCutter? layers = null
)
{
    const uint LampLight = 0xffc65c;

    public SKCanvas Canvas => layers?.Still ?? canvas;

    public SceneryPalette Colours => colours;

    public float Top => top;

    public float Bottom => bottom;

    public SKColor Paper(float depth) => colours.Paper(depth);

    /// <summary>Draws an animated layer above the current still layer.</summary>
    public void Moving(
        LayerMotion motion,
        Action<SceneryPainter> lay,
        SKBlendMode blend = SKBlendMode.SrcOver
    )
    {
        if (layers != null)
        {
            layers.Move(motion, blend, moving => lay(new(moving, colours, top, bottom)));
            return;
        }
        canvas.Save();
        lay(this);
        canvas.Restore();
    }

    /// <summary>
    /// Makes later drawing cover the moving layers so far. Do not call it inside <see cref="Put"/>.
    /// </summary>
    public void Cover() => layers?.Cover();

    public void Sky(float x, float y, float reach)
    {
        using var sky = Radial(x, y, reach, colours.Sky);
        Canvas.DrawRect(0, top, Scenery.Width, bottom - top, sky);
    }

    public void Sun(float x, float y, float radius)
    {
        var disc = Shapes.Disc(x, y, radius);
        Canvas.Shadow(disc, 4, 26, .10f);
        var core = colours.Sky[0];
        using var sun = Vertical(y - radius, y + radius, Mix(core, SKColors.White, .6f), core);
        Canvas.DrawPath(disc, sun);
    }

    /// <summary>Draws a sheet in the palette's colour for a depth.</summary>
    public void Lay(SKPath sheet, float depth, float edge = 1.6f)
    {
        var paper = Paper(depth);
        Canvas.Shadow(sheet, 6, 8 + depth * 3, .18f + depth * .07f);
        using (
            var body = Vertical(
                top,
                bottom,
                Mix(paper, colours.Light, .10f),
                paper,
                Mix(paper, Rgb(0x08202e), .18f)
            )
        )
            Canvas.DrawPath(sheet, body);
        Canvas.LitEdge(sheet, Mix(paper, colours.Light, .45f), edge);
    }

    /// <summary>Draws a sheet in the given colours instead of the palette's.</summary>
    public void Piece(SKPath sheet, uint high, uint low, float shadow = .35f, float edge = 2) =>
        Piece(sheet, Rgb(high), Rgb(low), shadow, edge);

    public void Piece(
        SKPath sheet,
        SKColor high,
        SKColor low,
        float shadow = .35f,
        float edge = 2
    ) => Canvas.Lay(sheet, high, low, Mix(high, SKColors.White, .5f), edge, 5, 8, shadow);

    /// <summary>
    /// Fills a sheet with a radial gradient, whose colours run from the centre outwards.
    /// </summary>
    public void Shine(SKPath sheet, float x, float y, float reach, params uint[] colours)
    {
        using var light = Radial(x, y, reach, [.. colours.Select(colour => Rgb(colour))]);
        Canvas.DrawPath(sheet, light);
    }

    /// <summary>
    /// Draws an object whose origin is at its base, at the given position and scale.
    /// </summary>
    public void Put(
        Action<SceneryPainter> thing,
        float x,
        float y,
        float scale = 1,
        SceneryPalette? palette = null
    )
    {
        const float above = -640,
            below = 220;
        Canvas.Save();
        Canvas.Translate(x, y);
        Canvas.Scale(scale);
        thing(new(Canvas, palette ?? colours, above, below, layers));
        Canvas.Restore();
    }

    /// <summary>
    /// Scatters stars above <paramref name="lowest"/>, wherever <paramref name="room"/> allows.
    /// Only large stars twinkle.
    /// </summary>
    public void Stars(
        int count,
        int seed,
        float lowest,
        Func<float, float, bool>? room = null,
        bool twinkling = false
    )
    {
        var colour = Rgb(0xfffbe8, .9f);
        var random = new Random(seed);
        var stars = Shapes.Cut(sky =>
        {
            for (int i = 0; i < count; i++)
            {
                float x = random.Between(0, Scenery.Width),
                    y = random.Between(0, lowest),
                    size = random.Between(3, 12);
                if (room != null && !room(x, y))
                    continue;
                var star = Shapes.Star(x, y, size, 4, .3f);
                if (twinkling && size > 9)
                    Moving(
                        LayerMotion.Breathe(.8f, 3 + i % 5 * .7f),
                        painter => painter.Tint(star, colour)
                    );
                else
                    sky.AddPath(star);
            }
        });
        Tint(stars, colour);
    }

    /// <summary>Fills a sheet with a flat colour, without shadow or edge.</summary>
    public void Tint(SKPath sheet, SKColor colour) => Canvas.Tint(sheet, colour);

    /// <summary>Strokes lines, clipped to a sheet if one is given.</summary>
    public void Trace(SKPath lines, SKColor colour, float width, SKPath? within = null)
    {
        Canvas.Save();
        if (within != null)
            Canvas.ClipPath(within, antialias: true);
        using (var pen = Line(colour, width))
            Canvas.DrawPath(lines, pen);
        Canvas.Restore();
    }

    public void Glow(float x, float y, float radius, uint colour = LampLight, float strength = .6f)
    {
        using var glow = Radial(
            x,
            y,
            radius,
            Rgb(colour, strength),
            Rgb(colour, strength * .35f),
            Rgb(colour, 0)
        );
        Canvas.DrawCircle(x, y, radius, glow);
    }

    /// <summary>Draws a backlit hole.</summary>
    public void Lit(SKPath hole, float spread = 26, uint colour = 0xffd070)
    {
        var light = Rgb(colour);
        using (var glow = Blur(light.Fade(.75f), spread / 2))
            Canvas.DrawPath(hole, glow);
        Tint(hole.Grown(2.2f), Mix(Paper(4), Rgb(0x2a0e08), .4f).Fade(.7f));
        var bounds = hole.TightBounds;
        using var lamp = Vertical(
            bounds.Top,
            bounds.Bottom,
            Mix(light, SKColors.White, .8f),
            light
        );
        Canvas.DrawPath(hole, lamp);
    }

    /// <summary>Draws a horizontal band of haze.</summary>
    public void Haze(float y0, float y1, float strength, SKColor? colour = null)
    {
        var light = colour ?? colours.Light;
        using var haze = Vertical(y0, y1, light.Fade(0), light.Fade(strength), light.Fade(0));
        Canvas.DrawRect(0, y0, Scenery.Width, y1 - y0, haze);
    }
}
