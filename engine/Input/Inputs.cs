namespace MorvellanEngine;

/// <summary>Queues the window's input events until the start of the next frame.</summary>
static class Inputs
{
    static readonly Queue<(Action Handle, PointerButton? Button)> queue = [];

    /// <summary>Adds an input, which can press or release a button.</summary>
    public static void Add(Action input, PointerButton? button = null) =>
        queue.Enqueue((input, button));

    public static void Dispatch()
    {
        Pointer.BeginFrame();
        Keys.BeginFrame();
        for (int count = queue.Count; count > 0 && !MustWait(queue.Peek().Button); count--)
            Log.Guard(queue.Dequeue().Handle);
        Pointer.EndInputs();
    }

    /// <summary>
    /// Clicks can be shorter than a frame. Each press and each release then waits for a frame of its
    /// own, so that whoever polls them misses none, and can still cancel a click after its press.
    /// </summary>
    static bool MustWait(PointerButton? button) =>
        button is { } changed && (Pointer.WentDown(changed) || Pointer.WentUp(changed));

    public static void Reset()
    {
        queue.Clear();
        Pointer.Reset();
        Keys.Reset();
    }
}
