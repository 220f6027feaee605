using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MorvellanEngine;

/// <summary>
/// Whatever lives in a scene. It is created and enabled when it first becomes active, started
/// before its first update, updated once per frame, disabled, and destroyed at the end of a frame.
/// Between creation and start its opener may still set it up.
/// </summary>
public abstract class Behaviour
{
    readonly List<Routine> routines = [];
    readonly CancellationTokenSource gone = new();
    bool isCreated,
        isStarted;

    /// <summary>the scene object that this is or sits on</summary>
    public abstract Node Owner { get; }

    /// <summary>enabled, on an object that is active in a running scene</summary>
    public abstract bool IsActive { get; }

    /// <summary>Gone for good. Its destroy handlers have run by then.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>ends the waits that were started with it when this is destroyed</summary>
    public CancellationToken Gone => gone.Token;

    internal bool IsLive { get; private set; }

    /// <summary>whether the loop has it on its list</summary>
    internal bool IsListed { get; set; }

    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>
    /// Runs a routine: its first step now, the others once per frame. It ends with this behaviour
    /// and when the object is deactivated.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        var routine = new Routine(steps);
        if (!Owner.IsActive)
            routine.Stop();
        else if (routine.Step())
            routines.Add(routine);
        return routine;
    }

    public void StopRoutines()
    {
        foreach (var routine in routines.ToArray())
            routine.Stop();
        routines.Clear();
    }

    /// <summary>destroyed at the end of this frame</summary>
    public void Destroy() => Loop.Doom(this);

    internal void Create()
    {
        if (isCreated || IsDestroyed)
            return;
        isCreated = true;
        Log.Guard(OnCreate);
    }

    internal void SetLive(bool live)
    {
        if (live == IsLive || IsDestroyed)
            return;
        IsLive = live;
        if (live)
        {
            Loop.Join(this, isStarted);
            Log.Guard(OnEnable);
        }
        else
        {
            if (!Owner.IsActive)
                StopRoutines();
            Log.Guard(OnDisable);
        }
    }

    internal void Start()
    {
        if (isStarted || !IsLive)
            return;
        isStarted = true;
        Log.Guard(OnStart);
    }

    internal void StepRoutines()
    {
        for (int i = 0, count = routines.Count; i < count && i < routines.Count; i++)
            if (routines[i].Born < Clock.Frame)
                routines[i].Step();
        routines.RemoveAll(static routine => routine.IsOver);
    }

    internal void Update()
    {
        try
        {
            OnUpdate();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    internal virtual void Perish()
    {
        if (IsDestroyed)
            return;
        SetLive(false);
        StopRoutines();
        if (isCreated)
            Log.Guard(OnDestroy);
        IsDestroyed = true;
        Log.Guard(gone.Cancel);
    }
}

public static class Existence
{
    /// <summary>neither null nor destroyed</summary>
    public static bool Exists([NotNullWhen(true)] this Behaviour? behaviour) =>
        behaviour is { IsDestroyed: false };
}
