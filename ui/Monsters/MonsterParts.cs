using static MorvellanEngine.Icons;

namespace MorvellanUI;

/// <summary>
/// The parts from which monsters are drawn. Every part is positioned by its centre.
/// </summary>
static class MonsterParts
{
    /// <summary>
    /// An icon's shape, optionally reduced to the outlines whose bounds pass a filter.
    /// </summary>
    public static SKPath Shape(
        string icon,
        float x,
        float y,
        float size,
        float turn = 0,
        bool flipped = false,
        Func<SKRect, bool>? only = null
    )
    {
        var shape = Icon(icon);
        if (only != null)
            shape = Cut(path =>
            {
                foreach (var outline in Icon(icon).Outlines().Where(o => only(o.Bounds)))
                    path.AddPath(outline, SKPathAddMode.Append);
            });
        return shape.Placed(x - size / 2, y - size / 2, size, flipped).Turned(turn, x, y);
    }

    extension(SKCanvas canvas)
    {
        /// <summary>
        /// Draws an icon as backlit paper. For an upright icon the border is in icon units and
        /// scales with it; for a turned or flipped icon it is in monster units.
        /// </summary>
        public void Piece(
            string icon,
            float x,
            float y,
            float size,
            Tones tones,
            float turn = 0,
            bool flipped = false,
            float border = 15
        )
        {
            if (turn == 0 && !flipped)
                canvas.Lantern(icon, x - size / 2, y - size / 2, size, tones, border);
            else
                canvas.Lantern(Shape(icon, x, y, size, turn, flipped), tones, border);
        }

        /// <summary>Recolours a sheet between two y values.</summary>
        public void Band(SKPath sheet, float top, float bottom, Tones tones) =>
            canvas.Repaint(sheet, Box(sheet.Bounds.Left, top, sheet.Bounds.Right, bottom), tones);

        public void Limb(
            SKColor colour,
            (float X, float Y) from,
            (float X, float Y) bend,
            (float X, float Y) to
        )
        {
            using var limb = Cut(path =>
            {
                path.MoveTo(from.X, from.Y);
                path.QuadTo(bend.X, bend.Y, to.X, to.Y);
            });
            using var edge = Line(Ink, 52);
            using var skin = Line(colour, 26);
            canvas.DrawPath(limb, edge);
            canvas.DrawPath(limb, skin);
        }

        /// <summary>Draws a limb that ends in a mitten.</summary>
        public void Arm(
            SKColor colour,
            (float X, float Y) from,
            (float X, float Y) bend,
            (float X, float Y) to
        )
        {
            using var edge = Fill(Ink);
            using var skin = Fill(colour);
            canvas.DrawCircle(to.X, to.Y, 30, edge);
            canvas.Limb(colour, from, bend, to);
            canvas.DrawCircle(to.X, to.Y, 17, skin);
        }

        /// <summary>Draws two shoes with their toes pointing outwards.</summary>
        public void Shoes(Tones tones, float x, float gap, float length, float ground = 500)
        {
            float X(float share) => x + gap + length * share;
            var right = Cut(path =>
            {
                path.MoveTo(X(-.45f), ground);
                path.CubicTo(X(-.55f), ground - 38, X(.1f), ground - 40, X(.35f), ground - 20);
                path.QuadTo(X(.62f), ground - 10, X(.55f), ground);
                path.Close();
            });
            canvas.Lantern(right.Mirrored(x), tones, 13);
            canvas.Lantern(right, tones, 13);
        }

        public void Glow(float x, float y, float radius, SKColor colour, float strength = .8f)
        {
            using var glow = Radial(x, y, radius, colour.Fade(strength), colour.Fade(0));
            canvas.DrawCircle(x, y, radius, glow);
        }

        /// <summary>
        /// Draws a beam of light that widens to the right, or to the left if the length is
        /// negative.
        /// </summary>
        public void Beam(float x, float y, float length, SKColor colour)
        {
            float spread = MathF.Abs(length) * .28f,
                end = x + length;
            using var light = Fill(SKColors.White);
            light.BlendMode = SKBlendMode.Plus;
            light.Shader = SKShader.CreateLinearGradient(
                new(x, y),
                new(end, y),
                [colour.Fade(.8f), colour.Fade(0)],
                SKShaderTileMode.Clamp
            );
            canvas.DrawPath(
                Poly((x, y - 14), (end, y - spread), (end, y + spread), (x, y + 14)),
                light
            );
        }

        /// <summary>Draws small backlit holes, which break up a large flat area.</summary>
        public void Cuts(SKColor light, SKPath holes, float depth = 5)
        {
            using (var glow = Blur(light.Fade(.55f), 12))
                canvas.DrawPath(holes, glow);
            canvas.Tint(holes.Grown(3), Ink.Fade(.55f));
            canvas.Tint(holes, Mix(light, SKColors.White, .45f));
            canvas.Shade(holes, 0, depth, Mix(light, LampEdge, .75f));
        }

        /// <summary>Draws an element orb.</summary>
        public void Orb(float x, float y, float radius, int corners, string mark, Tones glass)
        {
            var (main, deep, light) = glass;
            canvas.Glow(x, y, radius * 1.75f, main, .55f);
            using var orb = Regular(x, y, radius, corners, .9f / corners);
            using var border = orb.Grown(radius * .14f);
            canvas.Shadow(border, radius * .1f, radius * .13f, .45f);
            canvas.Tint(border, Mix(deep, Ink, .45f));
            using (
                var shine = Radial(
                    x,
                    y - radius * .1f,
                    radius * 1.05f,
                    Mix(light, SKColors.White, .25f),
                    main,
                    Mix(main, deep, .6f)
                )
            )
                canvas.DrawPath(orb, shine);
            canvas.Sticker(
                mark,
                x - radius * .45f,
                y - radius * .45f,
                radius * .9f,
                Mix(deep, Ink, .12f).Fade(.92f)
            );
            canvas.LitEdge(orb, SKColors.White.Fade(.6f), radius * .07f);
        }
    }
}
