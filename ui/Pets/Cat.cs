/*
 * Poses a single cat drawing by bending its points instead of keeping several pictures. OnUpdate
 * turns the clock into a small pose, which is also the bitmap's key, and Paint draws the icon with
 * its points passed through Pose. The points are in a grid of 512 units, which Paint scales to the
 * cat's width.
 */
namespace MorvellanUI;

/// <summary>
/// The player's first pet, which waves its tail and blinks. The pivot is at its feet.
/// </summary>
[Allows(LayoutFault.Hanging, "It sits at the foot of its place")]
public sealed class Cat : Cutout
{
    const float Grid = 512,
        Ground = .92f;
    const int TailPoses = 3;

    static readonly Tones purple = new(0x5a4a86, 0x2a2350, 0xfff08a);

    (int Tail, bool IsBlinking) pose;

    public Cat()
    {
        Size = (190, 190);
        Pivot = (.5f, Ground);
    }

    /// <summary>
    /// The shadow already spans the full grid, so its blur needs room beyond the edge.
    /// </summary>
    protected override float Margin => Width * .12f;

    protected override object BitmapKey => pose;

    /// <summary>Draws the cat with its eyes shut and its feet at the origin.</summary>
    public static void DrawAsleep(SKCanvas canvas, float size) =>
        canvas.Lantern(
            Icons.Icon("cat").Bent(ShutEyes).Placed(-size / 2, -size * Ground, size),
            purple,
            18 * size / Grid
        );

    /// <summary>
    /// Squeezes the eye area to 14% of its height around y 166: a point at 182 moves to about 168.
    /// </summary>
    static SKPoint ShutEyes(SKPoint point) =>
        point is { X: > 294 and < 463, Y: > 137 and < 183 }
            ? new(point.X, 166 + (point.Y - 166) * .14f)
            : point;

    protected override void OnUpdate()
    {
        double now = StopMotion.Hold(Clock.Now);
        // Rounding gives seven tail poses, -3 to 3, over 3.4 seconds. The eyes are shut for the
        // last .18 of every 4.3 seconds.
        int tail = (int)MathF.Round(TailPoses * MathF.Sin((float)(now / 3.4 % 1) * MathF.Tau));
        Change(ref pose, (tail, now % 4.3 > 4.12));
    }

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override bool KeepsLastLook => true;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Scale(Width / Grid);
        using (var shadow = Blur(Colours.Ink.Fade(.6f), 19))
            canvas.DrawOval(Grid / 2, Grid * Ground, Grid / 2, Grid * .08f, shadow);
        canvas.Lantern(Icons.Icon("cat").Bent(Pose), purple, 18);
    }

    SKPoint Pose(SKPoint point)
    {
        if (point.Y > 390 && point.X > 250)
            return Curl(point);
        return pose.IsBlinking ? ShutEyes(point) : point;
    }

    /// <summary>Rotates a point of the tail, more strongly towards the tip.</summary>
    SKPoint Curl(SKPoint point)
    {
        const float x = 250,
            y = 420;
        // The turn grows from nothing at x 250, which keeps the tail joined to the body, to its
        // full angle at x 410. With Tail at 3, a point at x 330 turns by -7.5 degrees.
        float degrees = -pose.Tail * 5 * Math.Clamp((point.X - x) / 160, 0, 1);
        return SKMatrix.CreateRotationDegrees(degrees, x, y).MapPoint(point);
    }
}
