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
    static readonly List<Behaviour> living = [],
        newcomers = [],
        doomed = [];

    public static IReadOnlyList<Scene> Scenes => scenes;

    /// <summary>
    /// Resets all engine state. Call it first, on the thread that will run the frames.
    /// </summary>
    public static void Begin()
    {
        foreach (var scene in scenes.ToArray())
            scene.Perish();
        scenes.Clear();
        living.Clear();
        newcomers.Clear();
        doomed.Clear();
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

    public static void Frame(float seconds)
    {
        Clock.Advance(seconds);
        Speaker.Skip(seconds);
        Inputs.Dispatch();
        MainThread.Pump();
        Frames.PollWaits();
        for (int i = 0; i < newcomers.Count; i++)
            newcomers[i].Start();
        newcomers.Clear();
        int count = living.Count;
        for (int i = 0; i < count; i++)
            living[i].StepRoutines();
        for (int i = 0; i < count; i++)
            if (living[i].IsLive)
                living[i].Update();
        Tween.Step();
        Frames.PollEnds();
        Bury();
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

    internal static void Join(Behaviour behaviour, bool isStarted)
    {
        if (!behaviour.IsListed)
            living.Add(behaviour);
        behaviour.IsListed = true;
        if (!isStarted)
            newcomers.Add(behaviour);
    }

    internal static void Doom(Behaviour behaviour) => doomed.Add(behaviour);

    static void Bury()
    {
        for (int i = 0; i < doomed.Count; i++)
            doomed[i].Perish();
        doomed.Clear();
        scenes.RemoveAll(static scene => scene.IsDestroyed);
        living.RemoveAll(HasLeft);
    }

    static bool HasLeft(Behaviour behaviour)
    {
        behaviour.IsListed = behaviour.IsLive;
        return !behaviour.IsLive;
    }
}
