using System.Runtime.InteropServices;

namespace Morvellan.Bench;

static class ThreadClock
{
    /// <summary>
    /// The processor time of this thread, where the system tells it. The time of the whole process
    /// also counts the runtime's optimising compiler, which works on another core.
    /// </summary>
    public static TimeSpan Now
    {
        get
        {
            const int threadClock = 3;
            var time = new long[2];
            return OperatingSystem.IsLinux() && clock_gettime(threadClock, time) == 0
                ? TimeSpan.FromSeconds(time[0] + time[1] / 1e9)
                : Environment.CpuUsage.TotalTime;
        }
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] secondsAndNanoseconds);
}
