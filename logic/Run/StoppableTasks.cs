namespace MorvellanLogic;

static class StoppableTasks
{
    /// <summary>
    /// Waits for the screen, and throws if the run is stopped. That also holds when the task has
    /// completed, because stopping a run closes its popups.
    /// </summary>
    public static async Task Unless(this Task shown, CancellationToken stopped)
    {
        await shown.WaitAsync(stopped);
        stopped.ThrowIfCancellationRequested();
    }

    public static async Task<T> Unless<T>(this Task<T> asked, CancellationToken stopped)
    {
        await ((Task)asked).Unless(stopped);
        return await asked;
    }
}
