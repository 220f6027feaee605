using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MorvellanEngine;

/// <summary>
/// The base of nodes and components. A behaviour is created and enabled when it first becomes
/// active, started before its first update, updated once per frame, disabled, and destroyed at the
/// end of a frame. The caller can still configure it between creation and start.
/// </summary>
public abstract class Behaviour
{
    readonly List<Routine> routines = [];
    readonly CancellationTokenSource destroyed = new();
    List<Subscription>? subscriptions;
    bool isCreated,
        isStarted;

    /// <summary>The node itself, or the node that a component is attached to.</summary>
    public abstract Node Owner { get; }

    /// <summary>Whether this is enabled and its node is active in an open scene.</summary>
    public abstract bool IsActive { get; }

    /// <summary>Becomes true after OnDestroy has run.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Cancelled when this behaviour is destroyed.</summary>
    public CancellationToken Gone => destroyed.Token;

    internal bool IsRunning { get; private set; }

    /// <summary>The <see cref="Clock.SeenNow"/> at which this last became active.</summary>
    public double ActiveSince { get; private set; }

    /// <summary>Counts this as new to the player, because it now offers something else.</summary>
    public void BecomeNew() => ActiveSince = Clock.SeenNow;

    /// <summary>Whether this behaviour is in the loop's update list.</summary>
    internal bool IsRegistered { get; set; }

    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>
    /// Runs a routine's first step now and the others once per frame. The routine stops when this
    /// behaviour is destroyed or its node is deactivated.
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

    /// <summary>Destroys this behaviour at the end of the current frame.</summary>
    public void Destroy() => Loop.ScheduleDestroy(this);

    /// <summary>
    /// Handles an event while this behaviour is enabled: <c>Watch(typeof(Player),
    /// nameof(Player.OnHealth), ShowHealth)</c> for a static event, <c>Watch(book,
    /// nameof(book.OnListUpdated), ShowCards)</c> for that of an object. A subscription made in the
    /// constructor or OnCreate resumes on every enable; one made while enabled ends with the next
    /// disable. A null source is ignored.
    /// </summary>
    protected void Watch(object? source, string eventName, Delegate handler)
    {
        if (source == null || IsDestroyed)
            return;
        var subscription = Subscription.To(source, eventName, handler, resumes: !IsRunning);
        (subscriptions ??= []).Add(subscription);
        if (IsRunning)
            subscription.Attach();
    }

    /// <summary>Ends all subscriptions to a source early.</summary>
    protected void Unwatch(object? source)
    {
        for (int i = (subscriptions?.Count ?? 0) - 1; i >= 0; i--)
            if (ReferenceEquals(subscriptions![i].Source, source))
            {
                subscriptions[i].Detach();
                subscriptions.RemoveAt(i);
            }
    }

    internal void Create()
    {
        if (isCreated || IsDestroyed)
            return;
        isCreated = true;
        Log.Guard(OnCreate);
    }

    internal void SetRunning(bool running)
    {
        if (running == IsRunning || IsDestroyed)
            return;
        IsRunning = running;
        if (running)
        {
            ActiveSince = Clock.SeenNow;
            Loop.Register(this, isStarted);
            subscriptions?.ForEach(static subscription => subscription.Attach());
            Log.Guard(OnEnable);
        }
        else
        {
            if (!Owner.IsActive)
                StopRoutines();
            subscriptions?.ForEach(static subscription => subscription.Detach());
            subscriptions?.RemoveAll(static subscription => !subscription.Resumes);
            Log.Guard(OnDisable);
        }
    }

    internal void Start()
    {
        if (isStarted || !IsRunning)
            return;
        isStarted = true;
        Log.Guard(OnStart);
    }

    internal void StepRoutines()
    {
        for (int i = 0, count = routines.Count; i < count && i < routines.Count; i++)
            if (routines[i].StartFrame < Clock.Frame)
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

    internal virtual void DestroyNow()
    {
        if (IsDestroyed)
            return;
        SetRunning(false);
        StopRoutines();
        if (isCreated)
            Log.Guard(OnDestroy);
        IsDestroyed = true;
        Log.Guard(destroyed.Cancel);
    }
}

public static class BehaviourExtensions
{
    /// <summary>Whether the behaviour is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Behaviour? behaviour) =>
        behaviour is { IsDestroyed: false };
}
