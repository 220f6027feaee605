/*
 * Describes monster eyes and draws eyes, mouths and cheeks on a Skia canvas. EyePair builds the
 * values for two matching eyes, and OpenEye paints one such value as glow, rim, ball, pupil, spark
 * and lids. ClosedEye is only a thicker, narrower use of Lips. Measures are mostly shares of the
 * given radius, width or height, so a face part scales as a whole. Methods that move or clip the
 * canvas restore it before they return.
 */
namespace MorvellanUI;

/// <summary>
/// A monster's eye. Lid is how far it is closed; a positive Tilt looks angry and a negative one
/// worried; LookX and LookY offset the pupil, in radii.
/// </summary>
public readonly record struct MonsterEye(
    float X,
    float Y,
    float Radius,
    float Lid = 0,
    float Tilt = 0,
    float LookX = 0,
    float LookY = 0,
    bool Slit = false
);

static class MonsterFaces
{
    /// <summary>
    /// Gap is the distance from the middle to each eye, so x 256 and gap 60 give eyes at 196 and
    /// 316. The tilt is negated for the right eye so that the lids mirror each other, while both
    /// pupils look the same way.
    /// </summary>
    public static MonsterEye[] EyePair(
        float x,
        float gap,
        float y,
        float radius,
        float lid = 0,
        float tilt = 0,
        float lookX = 0,
        float lookY = 0
    ) =>
        [
            new(x - gap, y, radius, lid, tilt, lookX, lookY),
            new(x + gap, y, radius, lid, -tilt, lookX, lookY),
        ];

    extension(SKCanvas canvas)
    {
        public void OpenEye(MonsterEye eye, SKColor light, SKColor? lids = null)
        {
            // The tilt is skipped here because Lid reads it from the eye itself.
            var (x, y, radius, lid, _, lookX, lookY, slit) = eye;
            using var ink = Fill(Ink);
            canvas.Glow(x, y, radius * 2.4f, light, .75f);
            canvas.DrawCircle(x, y, radius * 1.22f, ink);
            using (
                var ball = Radial(
                    x,
                    y,
                    radius,
                    SKColors.White,
                    Mix(light, SKColors.White, .35f),
                    light
                )
            )
                canvas.DrawCircle(x, y, radius, ball);
            // Moved only after the ball is drawn, so the pupil and spark shift while the ball
            // stays put.
            x += lookX * radius;
            y += lookY * radius;
            var (width, height) = slit ? (.2f, .74f) : (.36f, .52f);
            canvas.DrawOval(x, y + radius * .12f, radius * width, radius * height, ink);
            using (var spark = Fill(SKColors.White))
                canvas.DrawCircle(x - radius * .22f, y - radius * .2f, radius * .2f, spark);
            if (lid == 0)
                return;
            // The ink lid reaches past the rim of 1.22 radii. The coloured one stops .2 radii
            // higher and leaves a strip of ink as the lash line; at a lid of .18 or less it does
            // not show at all.
            canvas.Lid(eye, 1.24f, lid, Ink);
            if (lids is { } paper)
                canvas.Lid(eye, 1.02f, lid - .2f, paper);
        }

        // Takes its depth from low instead of eye.Lid, so OpenEye can lay two lids of different
        // depth over one eye.
        void Lid(MonsterEye eye, float edge, float low, SKColor colour)
        {
            float radius = eye.Radius;
            canvas.Save();
            // The clip is a circle round the eye, so turning the canvas afterwards tilts only the
            // lid's edge.
            canvas.ClipPath(Disc(eye.X, eye.Y, radius * edge), antialias: true);
            canvas.Translate(eye.X, eye.Y);
            canvas.RotateDegrees(eye.Tilt);
            using var lid = Fill(colour);
            // The lower edge lies at radius * (low - 1) from the centre: 0 just touches the top of
            // the ball, .5 covers a quarter of its height, 1 reaches the middle and 2 shuts it.
            canvas.DrawRect(-radius * 2, -radius * 2, radius * 4, radius * (1 + low), lid);
            canvas.Restore();
        }

        /// <summary>
        /// Draws a closed eye: asleep with a positive bend, laughing with a negative one.
        /// </summary>
        public void ClosedEye(float x, float y, float width, float bend) =>
            canvas.Lips(x, y, width, width * bend / 2, width * .36f);

        /// <summary>
        /// Draws a closed mouth: a smile with a positive bend, a frown with a negative one.
        /// </summary>
        public void Lips(float x, float y, float width, float bend, float thick = 9)
        {
            using var lips = Cut(path =>
            {
                path.MoveTo(x - width, y);
                // A quadratic curve passes halfway to its control point, so doubling the bend puts
                // the middle of the mouth exactly bend away from y.
                path.QuadTo(x, y + bend * 2, x + width, y);
            });
            using var pen = Line(Ink, thick);
            canvas.DrawPath(lips, pen);
        }

        /// <summary>Draws a grin with two fangs.</summary>
        public void Grin(float x, float y, float width, float height)
        {
            using var mouth = Cut(path =>
            {
                path.MoveTo(x - width, y);
                path.QuadTo(x, y + height * .5f, x + width, y);
                // The lower lip sags by the full height in the middle and the upper one by a
                // quarter of it.
                path.QuadTo(x, y + height * 2, x - width, y);
                path.Close();
            });
            canvas.Tint(mouth, Ink);
            // At half the width the lips lie at about .19 and .75 of the height, so a fang starts
            // at the upper lip and its tip, at .85, pokes out below the lower one.
            float half = width * .16f,
                top = y + height * .18f,
                fang = x + width * .5f;
            canvas.Tint(
                Poly((fang - half, top), (fang + half, top), (fang, y + height * .85f)).Twin(x),
                Cream
            );
        }

        /// <summary>Draws a wide-open mouth with a tongue and the given number of teeth.</summary>
        public void OpenMouth(float x, float y, float width, float height, int teeth = 0)
        {
            canvas.Save();
            canvas.Translate(x, y);
            using var maw = Cut(path =>
            {
                path.MoveTo(-width, -height * .3f);
                path.QuadTo(0, -height * .1f, width, -height * .3f);
                path.CubicTo(
                    width * 1.02f,
                    height * .9f,
                    -width * 1.02f,
                    height * .9f,
                    -width,
                    -height * .3f
                );
                path.Close();
            });
            // Stroked before the fill, which covers the inner half of the line and leaves about 6
            // showing outside.
            using (var edge = Line(Ink, 12))
                canvas.DrawPath(maw, edge);
            using (var throat = Vertical(-height * .3f, height * .7f, Rgb(0x4a0f1c), Rgb(0x8c1f26)))
                canvas.DrawPath(maw, throat);
            // Keeps the tongue and teeth inside the mouth; both are drawn larger than the opening.
            canvas.ClipPath(maw, antialias: true);
            using (var tongue = Fill(Rgb(0xff7a6a)))
                canvas.DrawOval(0, height * .72f, width * .62f, height * .42f, tongue);
            // With no teeth this float division gives infinity instead of throwing, and the loop
            // below never uses it.
            float tooth = 2 * width / teeth;
            for (int i = 0; i < teeth; i++)
            {
                float left = -width + i * tooth,
                    tip = height * (.18f + .08f * MathF.Sin(i * 2.4f));
                // The teeth start above the upper lip and the clip trims them to its curve. The
                // .06 margins leave a gap between neighbours.
                canvas.Tint(
                    Poly(
                        (left + tooth * .06f, -height / 2),
                        (left + tooth * .94f, -height / 2),
                        (left + tooth / 2, tip)
                    ),
                    Cream
                );
            }
            // Undoes both the clip and the move to the mouth's centre.
            canvas.Restore();
        }

        public void Blush(float x, float gap, float y, float radius)
        {
            using var blush = Blur(Rgb(0xff6a5a, .55f), radius * .35f);
            canvas.DrawOval(x - gap, y, radius, radius * .62f, blush);
            canvas.DrawOval(x + gap, y, radius, radius * .62f, blush);
        }
    }
}
