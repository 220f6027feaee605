namespace MorvellanUI;

/// <summary>A gloved hand that shows a click or a drag. Its fingertip is at its position.</summary>
public sealed class GuideHand : Node
{
    const float TIME_MOVE = 1,
        TIME_FADEIN = .5f,
        TIME_TOUCH = .2f,
        TIME_EFFECT = 1;

    /// <summary>The distance between two diamonds of a drag's trail.</summary>
    const float TrailStep = 52;

    /// <summary>How far the glove extends from its fingertip.</summary>
    const float Length = 240;

    readonly Glove glove = new() { Pivot = Vec2.Zero };
    readonly SKPaint paint = new() { IsAntialias = true };

    Tween? sequence;
    double pressedAt = double.MinValue;
    bool isDragging;

    /// <summary>The area that the resting glove covers, in the parent's coordinates.</summary>
    public SKRect Reach =>
        SKRect.Create(At.X - Length, At.Y - (IsLow ? Length : 0), 2 * Length, Length);

    /// <summary>Near the bottom of the screen the glove points downwards.</summary>
    bool IsLow => this.Place.Y > Screen.Height - Length;

    protected override Node[] Nodes => [glove];

    public void Blink()
    {
        Stop();
        Repeat(new Sequence().Append(Tween.Run(TIME_FADEIN, t => glove.Alpha = t)).Wait(.9f));
    }

    public void Touch()
    {
        Stop();
        Repeat(
            new Sequence()
                .Call(Press)
                .Append(ScaleGlove(1, .9f))
                .Append(ScaleGlove(.9f, 1))
                .Wait(.5f)
        );
    }

    /// <summary>
    /// Comes from one offset to the hand's position, presses, and drags to another.
    /// </summary>
    public void Drag(Vec2 startOffset, Vec2 toOffset)
    {
        Stop();
        Repeat(
            new Sequence()
                .Append(MoveGlove(startOffset, Vec2.Zero))
                .Call(Press)
                .Append(ScaleGlove(1, .9f))
                .Wait(.2f)
                .Call(() => isDragging = true)
                .Append(MoveGlove(Vec2.Zero, toOffset))
                .Wait(.2f)
                .Append(ScaleGlove(.9f, 1))
                .Wait(.5f)
                .Call(() => isDragging = false)
        );
    }

    public void Stop()
    {
        sequence?.Kill();
        (glove.At, glove.Scale, glove.Alpha, isDragging) = (Vec2.Zero, Vec2.One, 1, false);
    }

    void Repeat(Sequence steps) => sequence = steps.Loop().InRealTime().OwnedBy(this);

    void Press() => pressedAt = Clock.RealNow;

    Tween ScaleGlove(float from, float to) =>
        Tween.Run(TIME_TOUCH, t => glove.Scale = Vec2.One * float.Lerp(from, to, t), Ease.ExpoOut);

    Tween MoveGlove(Vec2 from, Vec2 to) =>
        Tween.Run(TIME_MOVE, t => glove.At = from + (to - from) * t);

    protected override void OnUpdate() =>
        glove.Turn = (IsLow, this.Place.X > Screen.Width - Length) switch
        {
            (false, false) => -40,
            (false, true) => 30,
            (true, false) => -150,
            (true, true) => 150,
        };

    protected override void Draw(Canvas canvas)
    {
        float age = (float)(Clock.RealNow - pressedAt) / TIME_EFFECT;
        if (age < 1)
            DrawRings(canvas.Live, Ease.ExpoOut.At(age), (1 - age) * canvas.Alpha);
        if (isDragging)
            DrawTrail(canvas.Live, canvas.Alpha);
    }

    void DrawRings(SKCanvas canvas, float spread, float alpha)
    {
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 6, LampHigh.Fade(alpha));
        canvas.DrawCircle(0, 0, 44 * spread, paint);
        (paint.StrokeWidth, paint.Color) = (4, LampHigh.Fade(alpha / 2));
        canvas.DrawCircle(0, 0, 70 * spread, paint);
    }

    /// <summary>Draws diamonds along the way of the glove, fainter the further behind it.</summary>
    void DrawTrail(SKCanvas canvas, float alpha)
    {
        paint.IsStroke = false;
        float length = glove.At.Length;
        for (float along = TrailStep; along < length; along += TrailStep)
        {
            var (x, y) = glove.At * (along / length);
            float strength = MathF.Max(.35f, 1 - (length - along) / 700);
            paint.Color = Lamp.Fade(.25f * strength * alpha);
            canvas.DrawCircle(x, y, 22, paint);
            paint.Color = LampHigh.Fade(strength * alpha);
            using var diamond = Regular(x, y, 8 + 7 * strength, 4, 0);
            canvas.DrawPath(diamond, paint);
        }
    }

    sealed class Glove : Cutout
    {
        protected override SKRect Area => new(-100, -50, 140, 280);

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            var hand = Box(-17, -8, 17, 130, 17)
                .Join(Box(15, 54, 47, 130, 16))
                .Join(Box(44, 62, 74, 136, 15))
                .Join(Box(71, 74, 97, 142, 13))
                .Join(
                    Hand(
                        "M-17 100 L97 110 C99 150 90 170 78 190 L6 190 C-10 170 -36 140 -54 108 "
                            + "C-62 90 -40 78 -28 94 Z"
                    )
                );
            var cuff = Box(-6, 182, 90, 222, 10);
            canvas.Shadow(hand.Join(cuff), 14, 12, .6f);
            canvas.Tint(hand.Join(cuff).Grown(7), Ink);
            using var cloth = Vertical(0, 190, SKColors.White, Rgb(0xe8d0ac));
            canvas.DrawPath(hand, cloth);
            using var seam = Line(Rgb(0xa07a4c), 4);
            canvas.DrawPath(
                Lines("16 66  16 104").Lines("45 72  45 108").Lines("72 84  72 114"),
                seam
            );
            using var sleeve = Vertical(182, 222, Rgb(0x5ab4cc), Rgb(0x1c5a78));
            canvas.DrawPath(cuff, sleeve);
        }
    }
}
