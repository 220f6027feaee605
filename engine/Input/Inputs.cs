namespace MorvellanEngine;

/// <summary>
/// What the window reports waits here, in order, for the beginning of the next frame.
/// </summary>
static class Inputs
{
    static readonly Queue<Action> waiting = [];

    public static void Add(Action input) => waiting.Enqueue(input);

    public static void Dispatch()
    {
        Pointer.BeginFrame();
        Keys.BeginFrame();
        for (int count = waiting.Count; count > 0; count--)
            Log.Guard(waiting.Dequeue());
        Pointer.EndInputs();
    }

    public static void Reset()
    {
        waiting.Clear();
        Pointer.Reset();
        Keys.Reset();
    }
}
