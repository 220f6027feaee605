namespace MorvellanCore;

/// <summary>
/// A component with one motion, which ends with it. Beginning anew ends the motion before.
/// </summary>
public abstract class Moving : Component
{
    protected Tween? tween { get; private set; }

    protected void Begin(Tween next, bool swings = false)
    {
        tween?.Kill();
        tween = next.OwnedBy(this);
        if (swings)
            tween.Loop(yoyo: true);
    }

    protected override void OnDestroy() => tween?.Kill(complete: true);
}

/// <summary>swells and shrinks</summary>
public class LoopBigSmall : Moving
{
    public float duration;
    public Vec2 amount;
    public Ease ease;
    public bool playOnStart,
        loop = true;
    Vec2 originalScale = Vec2.One;

    protected override void OnStart()
    {
        originalScale = Owner.Scale;
        if (playOnStart)
            Play();
    }

    public void Play() => Begin(Owner.ScaleTo(amount, duration, ease), loop);

    public void Stop()
    {
        if (tween == null)
            return;
        tween.Kill();
        Owner.Scale = originalScale;
    }
}

/// <summary>swings away from its place and back</summary>
public abstract class LoopMove : Moving
{
    public float duration,
        amount;
    public Ease ease;
    public bool playOnStart;
    float? originalPos;

    /// <summary>where it is along its way</summary>
    protected abstract float Position { get; set; }

    protected override void OnStart()
    {
        originalPos ??= Position;
        if (playOnStart)
            Play();
    }

    public void Play()
    {
        if (tween is { IsActive: true })
            return;
        Position = originalPos ??= Position;
        Begin(
            Tween.To(() => Position, to => Position = to, amount, duration, ease, relative: true),
            swings: true
        );
    }

    public void Stop()
    {
        if (tween is not { IsActive: true })
            return;
        tween.Kill();
        Position = originalPos ?? Position;
    }
}

public class LoopUpDown : LoopMove
{
    protected override float Position
    {
        get => -Owner.At.Y;
        set => Owner.At = Owner.At with { Y = -value };
    }
}

public class LoopUpDownX : LoopMove
{
    protected override float Position
    {
        get => Owner.At.X;
        set => Owner.At = Owner.At with { X = value };
    }
}

/// <summary>turns without end</summary>
public class LoopRotate : Moving
{
    public float rotationDuration;
    public bool clockwise;

    /// <summary>degrees against the clock</summary>
    public float startAngle;

    protected override void OnStart()
    {
        Owner.Turn -= startAngle;
        Begin(Owner.TurnBy(clockwise ? 360 : -360, rotationDuration, Ease.Linear).Loop());
    }
}

/// <summary>fades its object</summary>
public class TweenAlpha : Moving
{
    public float duration,
        endValue,
        startAlpha = 1;
    public Ease ease;
    public bool playOnStart,
        loop = true;

    protected override void OnStart()
    {
        if (playOnStart)
            Play();
    }

    public void Reset() => Owner.Alpha = startAlpha;

    public void Play()
    {
        Reset();
        Begin(Owner.FadeTo(endValue, duration, ease), loop);
    }

    public void Stop() => tween?.Kill(complete: true);
}

/// <summary>unfolds and folds its object sideways</summary>
public class OnOffScaleX : Moving
{
    public float scaleOff,
        scaleOn = 1,
        duration = 1,
        delay;

    public void TurnOnOff(bool onoff) =>
        Begin(
            Tween
                .To(
                    () => Owner.Scale.X,
                    to => Owner.Scale = Owner.Scale with { X = to },
                    onoff ? scaleOn : scaleOff,
                    duration
                )
                .After(delay)
        );
}
