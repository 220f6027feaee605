using System.Collections;

namespace MorvellanEngine;

/// <summary>A condition that a routine can wait for by yielding it.</summary>
public interface IWait
{
    bool IsOver { get; }
}

/// <summary>Yield this from a routine to wait for a number of seconds of game time.</summary>
public sealed class Seconds(float seconds) : IWait
{
    readonly double end = Clock.Now + seconds;

    public bool IsOver => Clock.Now >= end;
}

/// <summary>
/// A coroutine that is stepped once per frame. Yielding null waits for the next frame; yielding an
/// IWait or a task waits until that is over. A yielded enumerator runs to its end first, within the
/// same frame unless it waits itself.
/// </summary>
public sealed class Routine(IEnumerator steps) : IWait
{
    readonly Stack<IEnumerator> running = new([steps]);
    internal readonly long StartFrame = Clock.Frame;
    bool isStepping,
        isStopped;

    public bool IsOver => isStopped || running.Count == 0;

    /// <summary>Returns false once the routine has ended.</summary>
    public bool Step()
    {
        isStepping = true;
        try
        {
            while (!IsOver && IsReady(running.Peek().Current))
            {
                var top = running.Peek();
                if (!top.MoveNext())
                    PopAndDispose();
                else if (top.Current is IEnumerator inner)
                    running.Push(inner);
                else
                    break;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error);
            isStopped = true;
        }
        isStepping = false;
        if (isStopped)
            Stop();
        return !IsOver;
    }

    /// <summary>Ends the routine early and runs its finally blocks.</summary>
    public void Stop()
    {
        isStopped = true;
        while (!isStepping && running.Count > 0)
            PopAndDispose();
    }

    static bool IsReady(object? yielded) =>
        yielded switch
        {
            IWait wait => wait.IsOver,
            Task task => task.IsCompleted,
            _ => true,
        };

    void PopAndDispose() => (running.Pop() as IDisposable)?.Dispose();
}
