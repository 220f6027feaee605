using System.Collections.Concurrent;
using System.Diagnostics;

namespace MorvellanEngine;

/// <summary>
/// Awaitable waits that are driven by the loop. Each is checked once per frame, starting with the
/// next frame, and is cancelled when its token is.
/// </summary>
public static class Frames
{
    sealed record Wait(Func<bool> IsOver, CancellationToken Stop)
    {
        public readonly TaskCompletionSource Source = new();
    }

    static readonly TimeSpan shortStep = TimeSpan.FromMilliseconds(4);

    static readonly List<Wait> waits = [],
        endOfFrameWaits = [];

    /// <summary>Runs what is posted to it on the loop's thread, early in the next frame.</summary>
    public static SynchronizationContext Context => MainThread.Context;

    public static Task Next(CancellationToken stop = default) => Until(static () => true, stop);

    public static Task Until(Func<bool> condition, CancellationToken stop = default) =>
        Begin(waits, new(condition, stop));

    /// <summary>Completes after all updates of the current frame.</summary>
    public static Task End(CancellationToken stop = default) =>
        Begin(endOfFrameWaits, new(static () => true, stop));

    /// <summary>Completes after this many seconds of game time.</summary>
    public static Task Seconds(float seconds, CancellationToken stop = default)
    {
        double end = Clock.Now + seconds;
        return Until(() => Clock.Now >= end, stop);
    }

    /// <summary>
    /// Spreads work over several frames, one step in each. At 30 frames a second, which last as long as
    /// two at 60, a short step is followed by another one.
    /// </summary>
    public static async Task Spread<T>(this IEnumerable<T> steps, CancellationToken stop)
    {
        bool hasRoom = false;
        foreach (var _ in steps)
        {
            hasRoom =
                !hasRoom
                && GameWindow.FrameRate is > 0 and <= 30
                && Stopwatch.GetElapsedTime(Loop.FrameStart) < shortStep;
            if (!hasRoom)
                await Next(stop);
        }
    }

    /// <summary>
    /// Lets a task run without awaiting it. Exceptions other than cancellation are logged.
    /// </summary>
    public static void Forget(this Task flow) => _ = LogFailure(flow);

    static async Task LogFailure(Task flow)
    {
        try
        {
            await flow;
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    internal static void PollWaits() => Poll(waits);

    internal static void PollEndOfFrameWaits() => Poll(endOfFrameWaits);

    internal static void Reset()
    {
        waits.Clear();
        endOfFrameWaits.Clear();
    }

    static Task Begin(List<Wait> list, Wait wait)
    {
        list.Add(wait);
        return wait.Source.Task;
    }

    static void Poll(List<Wait> list)
    {
        int count = list.Count;
        for (int i = 0; i < count; i++)
        {
            var wait = list[i];
            try
            {
                if (wait.Stop.IsCancellationRequested)
                    wait.Source.TrySetCanceled(wait.Stop);
                else if (wait.IsOver())
                    wait.Source.TrySetResult();
            }
            catch (Exception error)
            {
                wait.Source.TrySetException(error);
            }
        }
        list.RemoveAll(static wait => wait.Source.Task.IsCompleted);
    }
}

/// <summary>
/// Runs continuations posted by other threads on the loop's thread, once per frame.
/// </summary>
sealed class MainThread : SynchronizationContext
{
    static MainThread current = new();
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> calls = [];

    public static SynchronizationContext Context => current;

    public static void Enter() => SetSynchronizationContext(current = new());

    public static void Pump()
    {
        SetSynchronizationContext(current);
        for (int count = current.calls.Count; count > 0; count--)
            if (current.calls.TryDequeue(out var next))
                Run(next.Call, next.State);
    }

    public override void Post(SendOrPostCallback call, object? state) =>
        calls.Enqueue((call, state));

    static void Run(SendOrPostCallback call, object? state)
    {
        try
        {
            call(state);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
