using System.Diagnostics;
using MorvellanEngine;
using SkiaSharp;

namespace Morvellan.Gallery;

/// What a scene costs at full size, drawn in software on one thread, as the window does it.
static class Timing
{
    const int WarmUp = 240,
        Measured = 600;

    public static void Measure(Func<Node> scene)
    {
        var game = new Headless();
        var info = new SKImageInfo(Screen.PixelWidth, Screen.PixelHeight, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var window = SKSurface.Create(info);
        game.Open(scene());
        Step();
        using var me = Process.GetCurrentProcess();
        double first = (DateTime.Now - me.StartTime).TotalSeconds;
        for (int i = 0; i < WarmUp; i++)
            Step();
        var frames = new double[Measured];
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Measured; i++)
        {
            long begin = Stopwatch.GetTimestamp();
            Step();
            frames[i] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        }
        allocated = (GC.GetAllocatedBytesForCurrentThread() - allocated) / Measured;
        Array.Sort(frames);
        me.Refresh();
        Console.WriteLine($"first frame   {first:0.00} s after the start of the program");
        Console.WriteLine($"a frame       {frames[Measured / 10]:0.0} ms (best tenth), {frames[Measured / 2]:0.0} ms (half of them)");
        Console.WriteLine($"allocated     {allocated} bytes a frame");
        Console.WriteLine($"memory        {me.WorkingSet64 >> 20} MB, {Bitmaps.Bytes >> 20} MB of them kept pictures");

        void Step()
        {
            Loop.Frame(1 / 60f);
            Loop.Draw(window.Canvas);
        }
    }
}
