namespace MorvellanEngine;

/// What the window reports waits here, in order, for the beginning of the next frame.
static class Inputs
{
    static readonly Queue<Action> waiting = [];

    public static void Add(Action input) => waiting.Enqueue(input);

    public static void Dispatch()
    {
        Pointer.BeginFrame();
        Keys.BeginFrame();
        for (int count = waiting.Count; count > 0; count--)
            Guard(waiting.Dequeue());
        Pointer.EndInputs();
    }

    public static void Reset()
    {
        waiting.Clear();
        Pointer.Reset();
        Keys.Reset();
    }

    public static void Guard(Action handler)
    {
        try
        {
            handler();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
