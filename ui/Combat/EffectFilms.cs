/*
 * Draws each combat animation for any moment t, which the drawing code treats as progress from 0
 * to 1. Each public method pairs a key, holding the parameters that change the picture, with a
 * callback that redraws the whole frame around the origin, y pointing down. The callbacks keep
 * nothing between frames, so random shapes come from a generator seeded anew on each call, and
 * changing the order of its draws changes the shape. Within a frame, outlines come before fills
 * and highlights last, because later paint covers earlier paint.
 */
namespace MorvellanUI;

/// <summary>The frame-by-frame animations of hits, shields and spells.</summary>
public static class EffectFilms
{
    /// <summary>A hit: a jagged star that bursts outwards from its centre.</summary>
    public static Film Blow(SKColor colour, float reach = 112) =>
        new(
            (nameof(Blow), colour, reach),
            .3f,
            (canvas, t) =>
            {
                // With the default reach of 112, outer grows from 56 to 112, quickly at first,
                // while inner grows with the square of t and overtakes it: about 93 and 11 at t =
                // .3, 112 and 118 at t = 1. The star thins into a ragged ring.
                float outer = reach * (.5f + .5f * CubicOut(t)),
                    inner = reach * 1.05f * t * t;
                var star = Jagged(outer, 11, 1);
                // The hole has its own seed, so its corners do not line up with the star's and the
                // ring breaks up unevenly.
                if (t > .3f)
                    star = star.Without(Jagged(inner, 11, 8));
                canvas.DrawOutline(star, 6, Mix(colour, Ink, .72f));
                using var paper = Radial(
                    0,
                    0,
                    outer,
                    SKColors.White,
                    Mix(colour, SKColors.White, .6f),
                    colour,
                    Mix(colour, Ink, .15f)
                );
                canvas.DrawPath(star, paper);
            }
        );

    /// <summary>Blade trails from upper right to lower left.</summary>
    public static Film Slash(SKColor colour, int blades = 1, bool isMirrored = false) =>
        new(
            (nameof(Slash), colour, blades, isMirrored),
            .25f,
            (canvas, t) =>
            {
                const float reach = 170;
                canvas.Scale(isMirrored ? -1 : 1, 1);
                for (int i = 0; i < blades; i++)
                {
                    // Each blade starts .1 after the one before. The factor 1.25 lets a third
                    // blade still finish, since 1.25 - .2 exceeds 1, but a fourth would stop at
                    // .95. Three blades stand at about -71, 0 and 71, a single one at 0.
                    float late = Math.Clamp(t * 1.25f - i * .1f, 0, 1),
                        aside = (i - (blades - 1) / 2f) * reach * .42f;
                    canvas.Save();
                    canvas.Translate(aside, aside * .35f);
                    Cut(late);
                    canvas.Restore();
                }

                void Cut(float t)
                {
                    // This t is the blade's own progress and hides the film's. The tail sets off
                    // only at .375 and catches the head at 1, so at t = .5 the blade covers .2 to
                    // .95 of its path.
                    float head = MathF.Min(1, t * 1.9f),
                        tail = MathF.Max(0, t * 1.6f - .6f);
                    if (head - tail < .02f)
                        return;
                    canvas.DrawOutline(
                        Crescent(reach, tail, head, reach * .2f),
                        5,
                        Mix(colour, Ink, .75f)
                    );
                    canvas.Tint(Crescent(reach, tail, head, reach * .2f), colour);
                    canvas.Tint(Crescent(reach, tail, head, reach * .1f), SKColors.White);
                }
            }
        );

    /// <summary>A long needle that passes through the target.</summary>
    public static Film Needle(bool isMirrored = false) =>
        new(
            (nameof(Needle), isMirrored),
            .25f,
            (canvas, t) =>
            {
                const float length = 260;
                float place = -330 + 660 * t;
                canvas.RotateDegrees(isMirrored ? 142 : 38);
                // The hole appears at size 31, peaks at 62 when t = .55 and is dropped at about
                // 19. It is drawn first so that the needle lies over it.
                if (t is > .3f and < .9f)
                {
                    var hole = Jagged(62 * (1 - MathF.Abs(t - .55f) * 2), 7, 3);
                    canvas.DrawOutline(hole, 5, Ink);
                    canvas.Tint(hole, LampHigh);
                }
                var needle = Poly(
                    (place, 0),
                    (place + length * .2f, -8),
                    (place + length, 0),
                    (place + length * .2f, 8)
                );
                canvas.DrawOutline(needle, 5, Rgb(0x14364a));
                using var steel = Vertical(-8, 8, SKColors.White, Rgb(0x8fb8cc));
                canvas.DrawPath(needle, steel);
                canvas.Tint(Oval(place + length * .16f, 0, 12, 3), Rgb(0x14364a));
            }
        );

    /// <summary>A red tear that opens and closes.</summary>
    public static Film Tear() =>
        new(
            nameof(Tear),
            .33f,
            (canvas, t) =>
            {
                // Width peaks near t = .45 and is 0 from about .91, where Min holds the sine at
                // pi. Height is full from about .77, because CubicOut clamps its input.
                float width = 62 * MathF.Sin(MathF.PI * MathF.Min(1, t * 1.1f)),
                    height = 150 * CubicOut(t * 1.3f);
                var random = new Random(5);
                var points = new List<(float, float)>();
                // Runs down one side from tip to tip; the next loop returns up the other without
                // repeating the tips, so the points form one ring. Each call of Side takes one
                // random number, which keeps the ragged edge alike in every frame.
                for (int i = 0; i <= 8; i++)
                    points.Add((Side(i, 1), -height + i * height / 4));
                for (int i = 7; i > 0; i--)
                    points.Add((Side(i, -1), -height + i * height / 4));
                canvas.RotateDegrees(24);
                var tear = Poly([.. points]);
                canvas.DrawOutline(tear, 10, Rgb(0xfff0e0));
                // Covers the inner part of the pale outline, leaving 3 units of dark at the edge
                // and 7 of pale beyond.
                canvas.DrawOutline(tear, 3, Rgb(0x4a0c14));
                using var inside = Radial(
                    0,
                    0,
                    height,
                    Rgb(0xffc0a0),
                    Rgb(0xff5a4a),
                    Rgb(0x9a1424)
                );
                canvas.DrawPath(tear, inside);

                float Side(int i, float side) =>
                    side * width * MathF.Sin(MathF.PI * i / 8) * random.Between(.55f, 1.1f);
            }
        );

    /// <summary>Flames that rise and go out.</summary>
    public static Film Flames() =>
        new(
            nameof(Flames),
            .45f,
            (canvas, t) =>
            {
                const float reach = 130;
                var random = new Random(11);
                foreach (
                    var (size, high, low) in ((float, uint, uint)[])
                        [
                            (1, 0xff7a3a, 0xb3261a),
                            (.68f, 0xffb84a, 0xf2702b),
                            (.38f, 0xfff6c8, 0xffd060),
                        ]
                )
                {
                    var fire = new SKPath();
                    for (int i = -2; i <= 2; i++)
                    {
                        // The delay is drawn before the height test, so skipped flames still use
                        // up their number and the others keep their timing. Even the longest delay
                        // lets a flame finish, as 1.25 - .25 is 1. The clamp keeps negative values
                        // from RiseAndFall, where Pow would give NaN.
                        float progress = Math.Clamp(t * 1.25f - random.Between(0, .25f), 0, 1),
                            height =
                                reach
                                * 2
                                * size
                                * RiseAndFall(progress)
                                * (1.15f - MathF.Abs(i) * .2f),
                            foot = reach * .8f - reach * 1.1f * progress * progress,
                            lean = reach * .16f * MathF.Sin(progress * 9 + i);
                        if (height > 4)
                            fire = fire.Add(
                                Flame(i * reach * .36f, foot, reach * .34f * size, height, lean)
                            );
                    }
                    if (fire.IsEmpty)
                        return;
                    // Around the inner layers, the dark edge would draw lines inside the fire.
                    if (size == 1)
                        canvas.DrawOutline(fire, 7, Rgb(0x3a0f12));
                    using var paper = Vertical(-reach, reach, Rgb(high), Rgb(low));
                    canvas.DrawPath(fire, paper);
                }
            }
        );

    /// <summary>Flickering lightning bolts.</summary>
    public static Film Bolt() =>
        new(
            nameof(Bolt),
            .33f,
            (canvas, t) =>
            {
                // The seed changes with each eighth of the film, so the bolts hold a shape, only
                // thinning, and then jump to a new one. At t = .3 it is 42.
                var random = new Random((int)(t * 8) + 40);
                for (int bolt = 0; bolt < 3; bolt++)
                {
                    float x = random.Between(-60, 60);
                    var spine = new List<(float, float, float)>();
                    for (int i = 0; i <= 6; i++)
                    {
                        spine.Add((x, -190 + i * 52, 20 * (1 - i / 7f) * (1 - t * .6f)));
                        x += (i % 2 == bolt % 2 ? 1 : -1) * random.Between(22, 58);
                    }
                    var flash = Zigzag(spine);
                    canvas.DrawOutline(flash, 5, Rgb(0x4a3208));
                    canvas.Tint(flash, bolt == 0 ? SKColors.White : Rgb(0xffe24a));
                }
            }
        );

    /// <summary>A shield that pops up while a glint crosses it.</summary>
    public static Film ShieldUp() =>
        new(
            nameof(ShieldUp),
            .45f,
            (canvas, t) =>
            {
                // Grows from 126.5 to 253 at t = .3, then settles to 230 at t = .5. Both branches
                // give 1.1 at .3, so the size does not jump.
                float size =
                        230
                        * (
                            t < .3f
                                ? .55f + .55f * CubicOut(t / .3f)
                                : 1.1f - .1f * MathF.Min(1, (t - .3f) * 5)
                        ),
                    fade = Math.Clamp((1 - t) * 3.4f, 0, 1);
                // The layer fades outline, fill and glint as one picture; fading each paint by
                // itself would let the outline show through the fill. It stays opaque until about
                // t = .7.
                using var layer = new SKPaint { Color = SKColors.White.Fade(fade) };
                canvas.SaveLayer(layer);
                var shield = Icons.Icon("shield").Placed(-size / 2, -size / 2, size);
                canvas.DrawOutline(shield, 8, Rgb(0x0c3350));
                using var paper = Vertical(
                    -size / 2,
                    size / 2,
                    Rgb(0xe4f7ff),
                    Colours.Shield,
                    Rgb(0x3f8fd0)
                );
                canvas.DrawPath(shield, paper);
                // Keeps the glint inside the shield. It must follow the outline, which it would
                // cut off, and it ends with the Restore that also closes the layer.
                canvas.ClipPath(shield, antialias: true);
                float glint = -size + 2.4f * size * t;
                canvas.Tint(
                    Poly(
                        (glint, -size),
                        (glint + 46, -size),
                        (glint - 60, size),
                        (glint - 106, size)
                    ),
                    SKColors.White.Fade(.85f)
                );
                canvas.Restore();
            }
        );

    /// <summary>Draws the outline for a shape. Call it before filling the shape.</summary>
    static void DrawOutline(this SKCanvas canvas, SKPath sheet, float width, SKColor colour)
    {
        // Half of a stroke lies inside the edge, so doubling it leaves the requested width visible
        // once the fill covers the rest.
        using var pen = Line(colour, width * 2);
        pen.Style = SKPaintStyle.StrokeAndFill;
        canvas.DrawPath(sheet, pen);
    }

    static float CubicOut(float t) => 1 - MathF.Pow(1 - Math.Clamp(t, 0, 1), 3);

    /// <summary>Rises quickly from 0 to 1 and falls back to 0.</summary>
    static float RiseAndFall(float t) => MathF.Sin(MathF.PI * MathF.Pow(t, .6f));

    static SKPath Jagged(float reach, int points, int seed)
    {
        var random = new Random(seed);
        var corners = new (float, float)[points * 2];
        for (int i = 0; i < corners.Length; i++)
        {
            float far = reach * (i % 2 == 0 ? random.Between(.72f, 1) : random.Between(.42f, .54f));
            // Even corners are tips and odd ones notches. The jitter is at most a fifth of a step,
            // so corners stay in order around the centre. The reach only multiplies the random
            // values, so a seed keeps its shape at any size.
            var (sin, cos) = MathF.SinCos((i + random.Between(-.2f, .2f)) * MathF.PI / points);
            corners[i] = (cos * far, sin * far);
        }
        return Poly(corners);
    }

    /// <summary>The part of a curved blade between two fractions of its length.</summary>
    static SKPath Crescent(float reach, float from, float to, float width)
    {
        const int steps = 12;
        var line = new (float, float, float)[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            float part = i / (float)steps,
                t = from + (to - from) * part,
                x = reach * (.75f - 1.5f * t),
                y = reach * (-.85f + 1.7f * t);
            float bow = reach * .34f * MathF.Sin(MathF.PI * t);
            // The taper follows part, not t, so whatever section is shown has narrow ends, about
            // .19 of the width in its middle.
            line[i] = (x - bow, y - bow, width * 2 * MathF.Sin(MathF.PI * (.06f + .88f * part)));
        }
        return Strip(line);
    }

    /// <summary>
    /// The lean moves only the tip and the control point beside it, so a flame sways over a base
    /// that stays put.
    /// </summary>
    static SKPath Flame(float x, float foot, float half, float height, float lean) =>
        Cut(path =>
        {
            float top = foot - height;
            path.MoveTo(x + lean, top);
            path.CubicTo(
                x + half * .4f + lean,
                top + height * .35f,
                x + half * 1.3f,
                foot - height * .3f,
                x + half * .7f,
                foot - half * .2f
            );
            path.QuadTo(x, foot + half * .5f, x - half * .7f, foot - half * .2f);
            path.CubicTo(
                x - half * 1.3f,
                foot - height * .3f,
                x - half * .1f,
                top + height * .5f,
                x + lean,
                top
            );
            path.Close();
        });

    /// <summary>
    /// Goes down one side of the spine and back up the other; without Reverse the polygon would
    /// cross itself.
    /// </summary>
    static SKPath Zigzag(List<(float X, float Y, float Width)> spine)
    {
        var right = spine.Select(p => (p.X + p.Width / 2, p.Y - p.Width / 4));
        var left = spine.Select(p => (p.X - p.Width / 2, p.Y + p.Width / 4)).Reverse();
        return Poly([.. right, .. left]);
    }
}
