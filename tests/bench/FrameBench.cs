/*
 * Times the first frame from the start of the process, then warms up and measures 600 frames of
 * the same scene. Frame advances the loop by a fixed step and draws it, so the scene's time does
 * not depend on the machine's speed. The limits cover elapsed time, processor time, allocation and
 * memory.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Morvellan.Bench;

/// <summary>Measures the cost of a frame of a busy scene, drawn in software on one core.</summary>
static class FrameBench
{
    const int Warmup = 300,
        Measured = 600;

    [Benchmark("frame")]
    public static void Run()
    {
        Loop.Begin();
        Loop.Open(new Scene("Fight") { Children = [new BusyFight()] });
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Frame(surface);
        var process = Process.GetCurrentProcess();
        // This counts from the start of the process, so work added before it, even the runtime's
        // own start, raises the figure.
        Aims.AtMost(
            "first frame after",
            (DateTime.Now - process.StartTime).TotalMilliseconds,
            "ms",
            1000
        );
        Aims.AtMost(
            "  of the processor",
            Environment.CpuUsage.TotalTime.TotalMilliseconds,
            "ms",
            1000
        );

        // Pins the process to its last processor: with 8 of them the mask is 1 << 7, or 128.
        if (OperatingSystem.IsLinux())
            process.ProcessorAffinity = 1 << (Environment.ProcessorCount - 1);
        for (int i = 0; i < Warmup; i++)
            Frame(surface);
        // Collecting now keeps the garbage of the warm-up out of the measured frames. The array
        // below is made before the allocation counter is read, so it is not counted.
        GC.Collect();
        var times = new double[Measured];
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        var spent = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < Measured; i++)
        {
            long begin = Stopwatch.GetTimestamp();
            Frame(surface);
            times[i] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        }
        // Processor time covers all threads of the process, while the allocation below is this
        // thread's alone.
        spent = Environment.CpuUsage.TotalTime - spent;
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        // Sorting makes an index a rank: times[300] is the median, and times[570] has 95 % of the
        // frames before it.
        Array.Sort(times);
        Aims.AtMost("a frame takes", times[Measured / 2], "ms", 8);
        Aims.AtMost("  of the processor", spent.TotalMilliseconds / Measured, "ms", 8);
        Aims.AtMost("  95 of 100 at most", times[Measured * 95 / 100], "ms", 16);
        Aims.AtMost("a frame allocates", allocated / (double)Measured, "bytes", 2048);
        Aims.AtMost("kept bitmaps", Bitmaps.Bytes / 1048576.0, "MB", Bitmaps.Limit >> 20);
        Aims.AtMost("resident memory", Environment.WorkingSet / 1048576.0, "MB", 250);

        // PICTURE names a file that receives the last frame as a PNG, after the measuring is over.
        if (Environment.GetEnvironmentVariable("PICTURE") is { } file)
        {
            using var png = surface.Snapshot().Encode();
            File.WriteAllBytes(file, png.ToArray());
        }
    }

    static void Frame(SKSurface surface)
    {
        Loop.Frame(1 / 60f);
        // The surface keeps its pixels between frames, so the previous picture must be cleared.
        surface.Canvas.Clear(SKColors.Black);
        Loop.Draw(surface.Canvas);
    }
}
