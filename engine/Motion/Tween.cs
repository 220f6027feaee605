using System.Runtime.CompilerServices;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// An animation that is advanced once per frame, after the updates. It starts automatically in the
/// frame in which it is created, and can be awaited or yielded from a routine.
/// </summary>
public class Tween : IWait
{
    public const int Endless = -1;

    static readonly List<Tween> running = [];

    readonly Action<float> apply;
    readonly Action? begin;
    readonly long startFrame = Clock.Frame;
    List<Action>? endActions;
    double time;
    bool hasBegun,
        hasEnded,
        isStopped;

    /// <summary>
    /// The apply action receives the eased progress from 0 to 1, which some easings overshoot. The
    /// begin action runs once, after the delay.
    /// </summary>
    public Tween(float seconds, Action<float> apply, Ease ease = Ease.QuadOut, Action? begin = null)
    {
        (Seconds, this.apply, Ease, this.begin) = (MathF.Max(0, seconds), apply, ease, begin);
        running.Add(this);
    }

    /// <summary>The duration of one pass.</summary>
    public float Seconds { get; protected set; }

    public Ease Ease { get; set; }

    /// <summary>The seconds before the tween starts.</summary>
    public float Delay { get; set; }

    /// <summary>The number of passes, or Endless.</summary>
    public int Loops { get; set; } = 1;

    /// <summary>Whether every second pass runs backwards.</summary>
    public bool Yoyo { get; set; }

    /// <summary>The playback speed. 0 pauses the tween.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the tween ignores Clock.Speed.</summary>
    public bool IsRealTime { get; set; }

    /// <summary>The tween stops when its owner is destroyed.</summary>
    public Behaviour? Owner { get; set; }

    /// <summary>The playback position in seconds, including the delay. Set it to seek.</summary>
    public float Time
    {
        get => (float)time;
        set
        {
            if (value < time)
                Rewind(value);
            else
                Play(value);
        }
    }

    public bool IsOver => hasEnded || isStopped || ParentSequence is { IsOver: true };

    public bool IsActive => !IsOver;

    /// <summary>The sequence that drives this tween, if any.</summary>
    internal Sequence? ParentSequence { get; set; }

    internal double Length =>
        Loops == Endless ? double.PositiveInfinity : Delay + (double)Seconds * Loops;

    public static Tween Run(float seconds, Action<float> apply, Ease ease = Ease.QuadOut) =>
        new(seconds, apply, ease);

    /// <summary>
    /// Animates from the value at the start to the target or, if relative, by that amount.
    /// </summary>
    public static Tween To(
        Func<float> get,
        Action<float> set,
        float to,
        float seconds,
        Ease ease = Ease.QuadOut,
        bool relative = false
    ) => Between(get, set, from => relative ? from + to : to, float.Lerp, seconds, ease);

    public static Tween To(
        Func<Vec2> get,
        Action<Vec2> set,
        Vec2 to,
        float seconds,
        Ease ease = Ease.QuadOut,
        bool relative = false
    ) => Between(get, set, from => relative ? from + to : to, Vec2.Lerp, seconds, ease);

    public static Tween To(
        Func<SKColor> get,
        Action<SKColor> set,
        SKColor to,
        float seconds,
        Ease ease = Ease.QuadOut
    ) => Between(get, set, _ => to, MixClamped, seconds, ease);

    /// <summary>
    /// Runs an action when the tween ends, or now if it has ended. The action does not run if the
    /// tween is stopped early.
    /// </summary>
    public Tween Then(Action action)
    {
        if (hasEnded)
            action();
        else
            (endActions ??= []).Add(action);
        return this;
    }

    public Tween After(float delay)
    {
        Delay = delay;
        return this;
    }

    public Tween Loop(int times = Endless, bool yoyo = false)
    {
        (Loops, Yoyo) = (times, yoyo);
        return this;
    }

    public Tween OwnedBy(Behaviour owner)
    {
        Owner = owner;
        return this;
    }

    public Tween InRealTime()
    {
        IsRealTime = true;
        return this;
    }

    /// <summary>
    /// Jumps to the end and runs the Then actions. Has no effect on an endless tween.
    /// </summary>
    public void Complete()
    {
        if (Loops != Endless)
            Play(Length);
    }

    /// <summary>Stops the tween, optionally after completing it.</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
            Complete();
        isStopped = true;
    }

    /// <summary>
    /// Completes when the tween has ended or was stopped. Cancelled when the owner is destroyed.
    /// </summary>
    public TaskAwaiter GetAwaiter() =>
        (
            IsOver ? Task.CompletedTask : Frames.Until(() => IsOver, Owner?.Gone ?? default)
        ).GetAwaiter();

    internal static void Step()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
            running[i].Advance();
        running.RemoveAll(static tween => tween.IsOver || tween.ParentSequence != null);
    }

    internal static void Reset() => running.Clear();

    /// <summary>
    /// Advances to this playback position and, at the end, runs the Then actions.
    /// </summary>
    internal void Play(double moment)
    {
        time = moment;
        isStopped |= Owner is { IsDestroyed: true };
        if (IsOver || moment < Delay)
            return;
        bool hasFailed = !TryApply();
        if (isStopped)
            return;
        hasEnded = hasFailed || moment >= Length;
        if (hasEnded)
            RunEndActions();
    }

    /// <summary>Seeks back to an earlier playback position.</summary>
    internal void Rewind(double moment)
    {
        time = moment;
        hasEnded = false;
        if (hasBegun && !isStopped)
            TryApply();
    }

    /// <summary>Applies the progress, from 0 to 1, within this pass.</summary>
    protected virtual void Apply(int pass, float progress) => apply(Ease.At(progress));

    static Tween Between<T>(
        Func<T> get,
        Action<T> set,
        Func<T, T> goal,
        Func<T, T, float, T> mix,
        float seconds,
        Ease ease
    )
        where T : struct
    {
        T from = default,
            to = default;
        return new(
            seconds,
            t => set(mix(from, to, t)),
            ease,
            () =>
            {
                from = get();
                to = goal(from);
            }
        );
    }

    static SKColor MixClamped(SKColor from, SKColor to, float t) =>
        ColourMath.Mix(from, to, Math.Clamp(t, 0, 1));

    void Advance()
    {
        if (IsOver || ParentSequence != null)
            return;
        float seconds = (IsRealTime ? Clock.RealDelta : Clock.Delta) * Speed;
        Play(startFrame == Clock.Frame ? time : time + seconds);
    }

    bool TryApply()
    {
        try
        {
            if (!hasBegun)
                begin?.Invoke();
            hasBegun = true;
            var (pass, progress) = CurrentPass();
            Apply(pass, Yoyo && pass % 2 == 1 ? 1 - progress : progress);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    (int Pass, float Progress) CurrentPass()
    {
        if (time >= Length)
            return (Loops - 1, 1);
        if (Seconds <= 0)
            return (0, 0);
        double passes = Math.Max(0, time - Delay) / Seconds;
        return ((int)passes, (float)(passes - (int)passes));
    }

    void RunEndActions()
    {
        foreach (var action in endActions ?? [])
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
    }
}
