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

    /// <summary>
    /// Returns the gaps between evicted bitmaps to the system; glibc would keep them resident.
    /// </summary>
    public static void Shrink()
    {
        try
        {
            if (OperatingSystem.IsLinux() && Environment.WorkingSet > Allowance)
                _ = malloc_trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries return free memory by themselves.
        }
    }

    [DllImport("libc")]
    static extern int malloc_trim(nuint padding);
}
