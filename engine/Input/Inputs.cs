namespace MorvellanEngine;

/// <summary>Queues the window's input events until the start of the next frame.</summary>
static class Inputs
{
    static readonly Queue<Action> queue = [];

    public static void Add(Action input) => queue.Enqueue(input);

    public static void Dispatch()
    {
        Pointer.BeginFrame();
        Keys.BeginFrame();
        for (int count = queue.Count; count > 0; count--)
            Log.Guard(queue.Dequeue());
        Pointer.EndInputs();
    }

    public static void Reset()
    {
        queue.Clear();
        Pointer.Reset();
        Keys.Reset();
    }
}
