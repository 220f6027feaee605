namespace MorvellanEngine;

/// <summary>Queues the window's input events until the start of the next frame.</summary>
static class Inputs
{
    static readonly Queue<(Action Handle, PointerButton? Released)> queue = [];

    public static void Add(Action input, PointerButton? released = null) =>
        queue.Enqueue((input, released));

    public static void Dispatch()
    {
        Pointer.BeginFrame();
        Keys.BeginFrame();
        for (int count = queue.Count; count > 0 && !MustWait(queue.Peek().Released); count--)
            Log.Guard(queue.Dequeue().Handle);
        Pointer.EndInputs();
    }

    /// <summary>
    /// A click can be shorter than a frame. Its release then waits for the next one, so that
    /// whoever polls the press can still cancel the click.
    /// </summary>
    static bool MustWait(PointerButton? released) =>
        released is { } button && Pointer.WentDown(button);

    public static void Reset()
    {
        queue.Clear();
        Pointer.Reset();
        Keys.Reset();
    }
}
