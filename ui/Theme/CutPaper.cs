using static MorvellanEngine.Icons;

namespace MorvellanUI;

/// <summary>
/// The colours of a picture: the top and bottom of its paper, and the light behind its holes.
/// </summary>
public readonly record struct Tones(SKColor Top, SKColor Bottom, SKColor Light)
{
    public Tones(uint top, uint bottom, uint light)
        : this(Rgb(top), Rgb(bottom), Rgb(light)) { }

    internal SKColor Border => Mix(Bottom, Ink, .62f);

    internal SKPaint LightBehind(float x, float y, float size) =>
        Radial(x, y, size * .62f, Mix(Light, SKColors.White, .6f), Light, Mix(Light, Bottom, .3f));
}

/// <summary>
/// Paints paths as cut paper. These methods are slow: use them for cached bitmaps, not in every
/// frame.
/// </summary>
public static class CutPaper
{
    static readonly SKColor shadowColour = Rgb(0x04101a);

    public static void Shadow(
        this SKCanvas canvas,
        SKPath sheet,
        float down,
        float blur,
        float strength
    )
    {
        using var paint = Blur(shadowColour.Fade(strength), blur);
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(sheet, paint);
        canvas.Restore();
    }

    /// <summary>
    /// Paints the highlight along the upper edge that makes a flat shape look like paper.
    /// </summary>
    public static void LitEdge(this SKCanvas canvas, SKPath sheet, SKColor light, float width)
    {
        canvas.Shade(sheet, 0, width, light);
    }

    /// <summary>Fills a path with a flat colour, without shadow or edge.</summary>
    public static void Tint(this SKCanvas canvas, SKPath sheet, SKColor colour)
    {
        using var paint = Fill(colour);
        canvas.DrawPath(sheet, paint);
    }

    /// <summary>Paints a path with a gradient, a shadow and a lit edge.</summary>
    public static void Lay(
        this SKCanvas canvas,
        SKPath sheet,
        SKColor top,
        SKColor bottom,
        SKColor edge,
        float edgeWidth = 2.5f,
        float down = 8,
        float blur = 10,
        float strength = .45f
    )
    {
        if (strength > 0)
            canvas.Shadow(sheet, down, blur, strength);
        var bounds = sheet.Bounds;
        using (var paint = Vertical(bounds.Top, bounds.Bottom, top, bottom))
            canvas.DrawPath(sheet, paint);
        canvas.LitEdge(sheet, edge, edgeWidth);
    }

    /// <summary>Paints a rounded recess with a faint highlight on its lower edge.</summary>
    public static void Hollow(this SKCanvas canvas, SKRect box, float round, float depth)
    {
        var hollow = Box(box, round);
        canvas.Tint(hollow, Ink.Fade(depth));
        canvas.Shade(hollow, 0, -2, Haze.Fade(.28f));
    }

    /// <summary>Paints a blurred glow, to be covered by the sheet itself.</summary>
    public static void Glow(this SKCanvas canvas, SKPath sheet, SKColor colour, float blur)
    {
        using var light = Blur(colour, blur);
        canvas.DrawPath(sheet, light);
    }

    /// <summary>
    /// Paints an icon as cut paper with light behind its holes, the style of most pictures in the
    /// game.
    /// </summary>
    public static void Lantern(
        this SKCanvas canvas,
        string icon,
        float x,
        float y,
        float size,
        Tones tones,
        float border = 16,
        bool lit = true,
        SKColor? borderColour = null
    )
    {
        var (top, bottom, _) = tones;
        float drop = MathF.Max(2, size * .03f);
        var back = GrownSolid(icon, border).Placed(x, y, size);
        var front = Icon(icon).Placed(x, y, size);
        canvas.Shadow(back, drop, drop * 1.2f, .5f);
        canvas.Tint(back, borderColour ?? tones.Border);
        using (
            var behind = lit
                ? tones.LightBehind(x + size / 2, y + size * .46f, size)
                : Fill(Mix(bottom, Ink, .5f))
        )
            canvas.DrawPath(Solid(icon).Placed(x, y, size), behind);
        if (size > 90)
            canvas.Shadow(front, size * .01f, size * .01f, .45f);
        using (var paper = Vertical(y + size * .06f, y + size * .94f, top, bottom))
            canvas.DrawPath(front, paper);
        if (size > 60)
            canvas.PaintRelief(front, bottom, size);
    }

    /// <summary>Paints any path in the same style as an icon lantern.</summary>
    public static void Lantern(this SKCanvas canvas, SKPath sheet, Tones tones, float border = 15)
    {
        using var solid = sheet.Filled();
        using var back = solid.Grown(border);
        var box = solid.Bounds;
        float size = MathF.Max(box.Width, box.Height);
        canvas.Shadow(back, 8, 9, .5f);
        canvas.Tint(back, tones.Border);
        using (var behind = tones.LightBehind(box.MidX, box.MidY, size))
            canvas.DrawPath(solid, behind);
        if (size > 90)
            canvas.Shadow(sheet, size * .01f, size * .01f, .45f);
        canvas.PaintFront(sheet, box, tones);
    }

    /// <summary>
    /// Repaints a part of a lantern's front in other colours, such as the stem of a mushroom.
    /// </summary>
    public static void Repaint(this SKCanvas canvas, SKPath sheet, SKPath part, Tones tones)
    {
        canvas.Save();
        canvas.ClipPath(part, antialias: true);
        canvas.PaintFront(sheet, part.Bounds, tones);
        canvas.Restore();
    }

    static void PaintFront(this SKCanvas canvas, SKPath sheet, SKRect gradient, Tones tones)
    {
        using (var paper = Vertical(gradient.Top, gradient.Bottom, tones.Top, tones.Bottom))
            canvas.DrawPath(sheet, paper);
        var box = sheet.Bounds;
        canvas.PaintRelief(sheet, tones.Bottom, MathF.Max(box.Width, box.Height));
    }

    /// <summary>Paints the shaded side and the lit edge of a lantern's front.</summary>
    static void PaintRelief(this SKCanvas canvas, SKPath front, SKColor paper, float size)
    {
        canvas.Shade(front, -size * .022f, -size * .026f, Mix(paper, Ink, .5f).Fade(.38f));
        canvas.LitEdge(front, SKColors.White.Fade(.5f), MathF.Max(1.2f, size * .0085f));
    }

    /// <summary>Fills the part of a path that a copy shifted by (x, y) does not cover.</summary>
    public static void Shade(this SKCanvas canvas, SKPath sheet, float x, float y, SKColor colour)
    {
        canvas.Save();
        canvas.ClipPath(sheet.Moved(x, y), SKClipOperation.Difference, antialias: true);
        canvas.Tint(sheet, colour);
        canvas.Restore();
    }

    /// <summary>
    /// Paints a flat icon. With an edge colour it gets a border, measured in units of the icon
    /// grid.
    /// </summary>
    public static void Sticker(
        this SKCanvas canvas,
        string icon,
        float x,
        float y,
        float size,
        SKColor colour,
        SKColor? edge = null,
        float border = 26
    )
    {
        if (edge is { } dark)
            canvas.Tint(GrownSolid(icon, border).Placed(x, y, size), dark);
        canvas.Tint(Icon(icon).Placed(x, y, size), colour);
    }

    /// <summary>The filter for unlit paper: less saturated, darker and slightly bluer.</summary>
    public static SKColorFilter Unlit() => SKColorFilter.CreateColorMatrix(UnlitColours());

    /// <summary>The Unlit filter as a colour matrix.</summary>
    public static float[] UnlitColours(float brightness = .72f)
    {
        const float saturation = .45f,
            grey = 1 - saturation,
            red = .2126f * grey,
            green = .7152f * grey,
            blue = .0722f * grey;
        float warm = brightness * .92f,
            cold = brightness * 1.06f;
        return
        [
            (red + saturation) * warm,
            green * warm,
            blue * warm,
            0,
            0,
            red * brightness,
            (green + saturation) * brightness,
            blue * brightness,
            0,
            0,
            red * cold,
            green * cold,
            (blue + saturation) * cold,
            0,
            .02f,
            0,
            0,
            0,
            1,
            0,
        ];
    }

    /// <summary>The sepia filter for spent or locked things on a light page.</summary>
    public static SKColorFilter Faded() =>
        SKColorFilter.CreateColorMatrix([
            .1f,
            .34f,
            .03f,
            0,
            .325f,
            .095f,
            .325f,
            .03f,
            0,
            .29f,
            .09f,
            .295f,
            .025f,
            0,
            .22f,
            0,
            0,
            0,
            1,
            0,
        ]);
}
