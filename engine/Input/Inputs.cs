namespace MorvellanEngine;

/// <summary>Queues the window's input events until the start of the next frame.</summary>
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
