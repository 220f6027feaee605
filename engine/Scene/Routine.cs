using System.Collections;

namespace MorvellanEngine;

/// <summary>something that a routine can wait for by yielding it</summary>
public interface IWait
{
    bool IsOver { get; }
}

/// <summary>yielded by a routine: go on after these seconds of game time</summary>
public sealed class Seconds(float seconds) : IWait
{
    readonly double end = Clock.Now + seconds;

    public bool IsOver => Clock.Now >= end;
}

/// <summary>
/// A procedure that is stepped once per frame. A yield of nothing waits for the next frame, a yield
/// of a wait or a task until that is over; a yielded routine runs to its end first and, if it needs
/// no frame, costs none.
/// </summary>
public sealed class Routine(IEnumerator steps) : IWait
{
    readonly Stack<IEnumerator> running = new([steps]);
    internal readonly long Born = Clock.Frame;
    bool isStepping,
        isStopped;

    public bool IsOver => isStopped || running.Count == 0;

    /// <summary>false when the routine has ended</summary>
    public bool Step()
    {
        isStepping = true;
        try
        {
            while (!IsOver && IsReady(running.Peek().Current))
            {
                var top = running.Peek();
                if (!top.MoveNext())
                    Release();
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

    /// <summary>ends it early; its clean-up runs</summary>
    public void Stop()
    {
        isStopped = true;
        while (!isStepping && running.Count > 0)
            Release();
    }

    static bool IsReady(object? yielded) =>
        yielded switch
        {
            IWait wait => wait.IsOver,
            Task task => task.IsCompleted,
            _ => true,
        };

    void Release() => (running.Pop() as IDisposable)?.Dispose();
}
