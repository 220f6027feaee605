using System.Runtime.InteropServices;

namespace MorvellanEngine;

/// <summary>The C library's allocator, which holds the pixels of all bitmaps.</summary>
static class NativeHeap
{
    /// <summary>
    /// A smaller process keeps its free memory, since touching fresh pages can take longer than
    /// painting them.
    /// </summary>
    const long Allowance = 250 << 20;

    const int TrimThreshold = -1,
        MapThreshold = -3,
        ArenaMax = -8;

    /// <summary>
    /// Left to itself, glibc gives each painting thread a heap of its own, and keeps ever more free
    /// memory in each once it has seen large bitmaps.
    /// </summary>
    public static void Configure() =>
        OnGlibc(static () =>
        {
            _ = mallopt(ArenaMax, 1);
            _ = mallopt(TrimThreshold, 4 << 20);
            _ = mallopt(MapThreshold, 4 << 20);
        });

    /// <summary>
    /// Returns the gaps between evicted bitmaps to the system; glibc would keep them resident.
    /// </summary>
    public static void Shrink()
    {
        if (Environment.WorkingSet > Allowance)
            OnGlibc(static () => _ = malloc_trim(0));
    }

    static void OnGlibc(Action call)
    {
        try
        {
            if (OperatingSystem.IsLinux())
                call();
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries return free memory by themselves.
        }
    }

    [DllImport("libc")]
    static extern int mallopt(int option, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint padding);
}
