using System.Diagnostics;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// The single-threaded game loop. A frame runs input, awaited continuations, starts, routines,
/// updates, tweens, pending destruction and layout, in that order. Drawing is a separate call, so
/// that scenes can also run without a window.
/// </summary>
public static class Loop
{
    static readonly List<Scene> scenes = [];
    static readonly List<Behaviour> registered = [],
        pendingStart = [],
        pendingDestroy = [];

    public static IReadOnlyList<Scene> Scenes => scenes;

    /// <summary>
    /// The source of all chance that is only seen or heard, such as the flight of particles.
    /// </summary>
    public static Random Random { get; set; } = Random.Shared;

    /// <summary>The stopwatch's timestamp at the beginning of the current frame.</summary>
    internal static long FrameStart { get; private set; }

    /// <summary>
    /// Resets all engine state. Call it first, on the thread that will run the frames.
    /// </summary>
    public static void Begin()
    {
        foreach (var scene in scenes.ToArray())
            scene.DestroyNow();
        scenes.Clear();
        registered.Clear();
        pendingStart.Clear();
        pendingDestroy.Clear();
        Clock.Reset();
        Bitmaps.Reset();
        Frames.Reset();
        Inputs.Reset();
        Tween.Reset();
        MainThread.Enter();
    }

    public static void Open(Scene scene)
    {
        scenes.Add(scene);
        scene.Open();
    }

    /// <summary>Destroys the scene at the end of the current frame.</summary>
    public static void Close(Scene scene) => scene.Destroy();

    /// <summary>
    /// Advances the game by these seconds, which are fewer than the frame has lasted after a stall.
    /// </summary>
    public static void Frame(float seconds, float? lasted = null)
    {
        FrameStart = Stopwatch.GetTimestamp();
        Clock.Advance(seconds, lasted ?? seconds);
        Speaker.Skip(seconds);
        Inputs.Dispatch();
        MainThread.Pump();
        Frames.PollWaits();
        for (int i = 0; i < pendingStart.Count; i++)
            pendingStart[i].Start();
        pendingStart.Clear();
        int count = registered.Count;
        for (int i = 0; i < count; i++)
            registered[i].StepRoutines();
        for (int i = 0; i < count; i++)
            if (registered[i].IsRunning)
                registered[i].Update();
        Tween.Step();
        Frames.PollEndOfFrameWaits();
        DestroyPending();
        foreach (var scene in scenes)
            scene.Settle();
    }

    public static void Draw(SKCanvas target)
    {
        var canvas = new Canvas(target);
        int saved = target.Save();
        foreach (var scene in scenes)
            scene.Render(canvas);
        target.RestoreToCount(saved);
        Bitmaps.Trim();
    }

    /// <summary>Draws all scenes into a new image of the window's size.</summary>
    public static SKImage Screenshot()
    {
        using var surface = SKSurface.Create(
            new SKImageInfo(Screen.PixelWidth, Screen.PixelHeight)
        );
        Draw(surface.Canvas);
        return surface.Snapshot();
    }

    internal static void Register(Behaviour behaviour, bool isStarted)
    {
        if (!behaviour.IsRegistered)
            registered.Add(behaviour);
        behaviour.IsRegistered = true;
        if (!isStarted)
            pendingStart.Add(behaviour);
    }

    internal static void ScheduleDestroy(Behaviour behaviour) => pendingDestroy.Add(behaviour);

    static void DestroyPending()
    {
        for (int i = 0; i < pendingDestroy.Count; i++)
            pendingDestroy[i].DestroyNow();
        pendingDestroy.Clear();
        scenes.RemoveAll(static scene => scene.IsDestroyed);
        registered.RemoveAll(UnregisterIfStopped);
    }

    static bool UnregisterIfStopped(Behaviour behaviour)
    {
        behaviour.IsRegistered = behaviour.IsRunning;
        return !behaviour.IsRunning;
    }
}
