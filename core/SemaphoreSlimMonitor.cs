/*
 * Wraps a SemaphoreSlim and counts the callers inside WaitAsync, using Interlocked because they
 * may be on different threads.
 */
namespace MorvellanCore;

/// <summary>A thread-safe semaphore that counts its waiters.</summary>
public sealed class SemaphoreSlimMonitor(int initialCount, int maxCount)
{
    readonly SemaphoreSlim semaphoreSlim = new(initialCount, maxCount);
    int waitingCount;

    public async Task WaitAsync()
    {
        // Counted before the wait, so a caller that enters at once also counts briefly.
        Interlocked.Increment(ref waitingCount);
        await semaphoreSlim.WaitAsync();
        Interlocked.Decrement(ref waitingCount);
    }

    public int GetWaitingCount() => Volatile.Read(ref waitingCount);

    public void Release() => semaphoreSlim.Release();
}
