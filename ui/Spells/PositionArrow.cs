namespace MorvellanUI;

/// <summary>
/// An arc of moving darts from a card to its target. Both ends are given in screen coordinates.
/// </summary>
public sealed class PositionArrow : Node
{
    const float Step = 44,
        DartsPerSecond = 2.5f;

    static readonly SKPath dart = Poly((-15, -15), (15, 0), (-15, 15), (-6, 0)),
        head = Poly((-34, -34), (30, 0), (-34, 34), (-18, 0));
    static readonly SKPaint light = Paints.Fill(LampHigh),
        border = Paints.Line(Ink, 9);

    Vec2 from,
        to;

    public void Set(Vec2 from, Vec2 to) =>
        (this.from, this.to) = (FromScreen(from), FromScreen(to));

    protected override void Draw(Canvas canvas)
    {
        var delta = to - from;
        float length = delta.Length;
        if (length < Step)
            return;
        var target = canvas.Live;
        // The control point keeps flat arrows nearly straight and bends steep ones outwards.
        var bend = from + (delta.X * .15f, delta.Y * .7f);
        int darts = (int)(length / Step);
        float flight = (float)(Clock.RealNow * DartsPerSecond % 1);
        for (int i = 0; i < darts; i++)
        {
            float t = (i + flight) / darts;
            if (t < .93f)
                DrawOnArc(target, dart, t, bend, MathF.Min(1, .35f + 3 * t), canvas.Alpha);
        }
        DrawOnArc(target, head, 1, bend, 1, canvas.Alpha);
    }

    void DrawOnArc(SKCanvas canvas, SKPath shape, float t, Vec2 bend, float size, float alpha)
    {
        var (a, b) = (Vec2.Lerp(from, bend, t), Vec2.Lerp(bend, to, t));
        var (x, y) = Vec2.Lerp(a, b, t);
        var (dx, dy) = b - a;
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateRadians(MathF.Atan2(dy, dx));
        canvas.Scale(size);
        border.Color = Ink.Fade(.85f * alpha);
        light.Color = LampHigh.Fade(alpha);
        canvas.DrawPath(shape, border);
        canvas.DrawPath(shape, light);
        canvas.Restore();
    }
}
