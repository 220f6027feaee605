/*
 * Provides components that animate a node's scale, position, turn, alpha or width. Each passes its
 * tween to Begin, which makes it the component's only one and optionally lets it swing back and
 * forth. Those with playOnStart begin by themselves if it is set; otherwise a caller uses Play.
 * The Stop methods differ in what they leave behind: the scale and movement loops restore the
 * value recorded earlier, while the fade completes its tween.
 */
namespace MorvellanCore;

/// <summary>A component that owns one tween. Starting a new tween kills the previous one.</summary>
public abstract class TweenComponent : Component
{
    protected Tween? tween { get; private set; }

    /// <summary>
    /// The previous tween is killed without completing it, so that two tweens never write the same
    /// property in turn. Pass yoyo as false for a tween that already has its own loop.
    /// </summary>
    protected void Begin(Tween next, bool yoyo = false)
    {
        tween?.Kill();
        tween = next.OwnedBy(this);
        if (yoyo)
            tween.Loop(yoyo: true);
    }

    protected override void OnDestroy() => tween?.Kill(complete: true);
}

/// <summary>Pulses its node's scale.</summary>
public class LoopBigSmall : TweenComponent
{
    public float duration;
    public Vec2 amount;
    public Ease ease;
    public bool playOnStart,
        loop = true;
    /// <summary>
    /// Recorded in OnStart, before any pulse that OnStart itself begins, so that Stop can restore
    /// it.
    /// </summary>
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
        // Without a tween nothing has been pulsed, so the node's scale is left alone.
        if (tween == null)
            return;
        tween.Kill();
        Owner.Scale = originalScale;
    }
}

/// <summary>Moves its node back and forth along one axis.</summary>
public abstract class LoopMove : TweenComponent
{
    public float duration,
        amount;
    public Ease ease;
    public bool playOnStart;
    /// <summary>
    /// Null until OnStart or Play, whichever comes first, records the position. It is never
    /// overwritten afterwards, so every later Play and Stop refers to the same place.
    /// </summary>
    float? originalPos;

    /// <summary>The node's coordinate on the axis of movement.</summary>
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
        // The movement is relative, so it must begin at the recorded position or the offsets would
        // add up. From 10 with an amount of 5, the node swings between 10 and 15 on every Play.
        Position = originalPos ??= Position;
        Begin(
            Tween.To(() => Position, to => Position = to, amount, duration, ease, relative: true),
            yoyo: true
        );
    }

    public void Stop()
    {
        // An inactive tween is ignored, so a node that was moved after stopping isn't pulled back.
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
        // The sign is flipped in both directions, so a positive amount lowers At.Y: a Position of
        // 30 is stored as -30.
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

/// <summary>Rotates its node endlessly.</summary>
public class LoopRotate : TweenComponent
{
    public float rotationDuration;
    public bool clockwise;

    /// <summary>The initial angle in degrees, anticlockwise.</summary>
    public float startAngle;

    protected override void OnStart()
    {
        Owner.Turn -= startAngle;
        // A full turn ends at the angle where it began, and linear easing keeps the speed even, so
        // the repeat shows no seam.
        Begin(Owner.TurnBy(clockwise ? 360 : -360, rotationDuration, Ease.Linear).Loop());
    }
}

/// <summary>Fades its node.</summary>
public class TweenAlpha : TweenComponent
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
        // Each fade starts from startAlpha, even if the last one was interrupted halfway.
        Reset();
        Begin(Owner.FadeTo(endValue, duration, ease), loop);
    }

    public void Stop() => tween?.Kill(complete: true);
}

/// <summary>Opens and closes its node by scaling its width.</summary>
public class OnOffScaleX : TweenComponent
{
    public float scaleOff,
        scaleOn = 1,
        duration = 1,
        delay;

    /// <summary>
    /// The tween reads the current width, so a change of direction midway continues from there:
    /// opening at 0.4 runs from 0.4 to scaleOn. The height is kept.
    /// </summary>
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
