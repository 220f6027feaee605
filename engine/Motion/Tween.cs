using System.Runtime.CompilerServices;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A change over time, moved on once per frame after the updates. It begins by itself in the frame
/// in which it is made. Flows may await it, routines yield it.
/// </summary>
public class Tween : IWait
{
    public const int Endless = -1;

    static readonly List<Tween> running = [];

    readonly Action<float> apply;
    readonly Action? begin;
    readonly long born = Clock.Frame;
    List<Action>? endings;
    double time;
    bool hasBegun,
        hasEnded,
        isStopped;

    /// <summary>
    /// Apply is given the way done, from 0 to 1; some easings swing further. Begin runs once, after
    /// the delay.
    /// </summary>
    public Tween(float seconds, Action<float> apply, Ease ease = Ease.QuadOut, Action? begin = null)
    {
        (Seconds, this.apply, Ease, this.begin) = (MathF.Max(0, seconds), apply, ease, begin);
        running.Add(this);
    }

    /// <summary>how long one pass takes</summary>
    public float Seconds { get; protected set; }

    public Ease Ease { get; set; }

    /// <summary>seconds before it begins</summary>
    public float Delay { get; set; }

    /// <summary>how often it is played, or Endless</summary>
    public int Loops { get; set; } = 1;

    /// <summary>whether every second pass runs backwards</summary>
    public bool Yoyo { get; set; }

    /// <summary>0 holds it still</summary>
    public float Speed { get; set; } = 1;

    /// <summary>unmoved by the speed of the game</summary>
    public bool IsRealTime { get; set; }

    /// <summary>it stops when its owner is gone</summary>
    public Behaviour? Owner { get; set; }

    /// <summary>
    /// Seconds since it was made, as it counts them. Set it to show any other moment.
    /// </summary>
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

    public bool IsOver => hasEnded || isStopped || Whole is { IsOver: true };

    public bool IsActive => !IsOver;

    /// <summary>the sequence that plays it</summary>
    internal Sequence? Whole { get; set; }

    internal double Length =>
        Loops == Endless ? double.PositiveInfinity : Delay + (double)Seconds * Loops;

    public static Tween Run(float seconds, Action<float> apply, Ease ease = Ease.QuadOut) =>
        new(seconds, apply, ease);

    /// <summary>
    /// from the value that it finds to another or, when relative, further by that much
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
    ) => Between(get, set, _ => to, MixWithin, seconds, ease);

    /// <summary>
    /// What happens at its end, or now when it has ended. A tween that is stopped before has none.
    /// </summary>
    public Tween Then(Action action)
    {
        if (hasEnded)
            action();
        else
            (endings ??= []).Add(action);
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
    /// Jumps to the end and runs what follows it. An endless one has no end and goes on.
    /// </summary>
    public void Complete()
    {
        if (Loops != Endless)
            Play(Length);
    }

    /// <summary>stops it where it is or, when it has an end, there</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
            Complete();
        isStopped = true;
    }

    /// <summary>
    /// goes on once it is over, however it ended; cancelled when its owner is gone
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
        running.RemoveAll(static tween => tween.IsOver || tween.Whole != null);
    }

    internal static void Reset() => running.Clear();

    /// <summary>
    /// brings it on to this moment after its making and, at the end, runs what follows it
    /// </summary>
    internal void Play(double moment)
    {
        time = moment;
        isStopped |= Owner is { IsDestroyed: true };
        if (IsOver || moment < Delay)
            return;
        bool isBroken = !Show();
        if (isStopped)
            return;
        hasEnded = isBroken || moment >= Length;
        if (hasEnded)
            End();
    }

    /// <summary>takes it back to an earlier moment</summary>
    internal void Rewind(double moment)
    {
        time = moment;
        hasEnded = false;
        if (hasBegun && !isStopped)
            Show();
    }

    /// <summary>shows this place, from 0 to 1, of this pass</summary>
    protected virtual void Apply(int pass, float place) => apply(Ease.At(place));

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

    static SKColor MixWithin(SKColor from, SKColor to, float t) =>
        ColourMath.Mix(from, to, Math.Clamp(t, 0, 1));

    void Advance()
    {
        if (IsOver || Whole != null)
            return;
        float seconds = (IsRealTime ? Clock.RealDelta : Clock.Delta) * Speed;
        Play(born == Clock.Frame ? time : time + seconds);
    }

    bool Show()
    {
        try
        {
            if (!hasBegun)
                begin?.Invoke();
            hasBegun = true;
            var (pass, place) = Place();
            Apply(pass, Yoyo && pass % 2 == 1 ? 1 - place : place);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    (int Pass, float Place) Place()
    {
        if (time >= Length)
            return (Loops - 1, 1);
        if (Seconds <= 0)
            return (0, 0);
        double passes = Math.Max(0, time - Delay) / Seconds;
        return ((int)passes, (float)(passes - (int)passes));
    }

    void End()
    {
        foreach (var ending in endings ?? [])
            try
            {
                ending();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
    }
}
