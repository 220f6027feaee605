namespace MorvellanLogic;

/// <summary>The steps of playing an event, which the popup and the policies both call.</summary>
partial class SpecialEventManager
{
    const int MostRedraws = 20;

    /// <summary>Whether the event still waits for the player's choice.</summary>
    public static bool IsUndecided => Current is { } played && played.GetSelect() == null;

    public static bool CanRefresh => IsUndecided && Current!.RefreshCount > 0;

    /// <summary>
    /// Begins the named event. Without a name it resumes the event in progress, or begins the last
    /// reserved one. An unknown name draws an event. Returns null if there is nothing to play.
    /// </summary>
    public static SpecialEventRuntime? BeginEvent(string? eventName = null)
    {
        if (GetRuntime() is not { } data)
            return null;
        if (eventName == null && data.Current is { } resumed)
            return Prepare(resumed);
        if (eventName == null && data.ReservedEvents is [.., var reserved])
        {
            eventName = reserved;
            data.ReservedEvents.RemoveAt(data.ReservedEvents.Count - 1);
        }
        return (data.GetEvent(eventName) ?? data.GetNextEvent()) is { } definition
            ? Begin(SpecialEventRuntime.Init(definition))
            : null;
    }

    /// <summary>Plays the same event again, with its counters carried over.</summary>
    public static SpecialEventRuntime? BeginEvent(SpecialEventRuntime eventRuntime)
    {
        if (GetEvent(eventRuntime.EventName) is not { } definition)
            return null;
        var continued = SpecialEventRuntime.Init(definition);
        continued.EventCount = eventRuntime.EventCount + 1;
        continued.RefreshCount = eventRuntime.RefreshCount;
        foreach (var (name, value) in eventRuntime.TempValues)
            continued.TempValues[name] = value;
        return Begin(continued);
    }

    /// <summary>
    /// Takes a choice, or resumes the one already taken, and applies its outcome. Afterwards <see
    /// cref="Current"/> is the next event of the chain, or null, unless the player died. A choice
    /// that is not shown or cannot be paid does nothing.
    /// </summary>
    public static async Task Choose(int actionId)
    {
        if (
            Current is not { } played
            || (played.GetSelect() ?? Select(played, actionId)) is not { } choice
        )
            return;
        if (!await choice.Apply())
            return;
        choice.ApplyLastingEffects();
        // The end of a chain is saved by the caller, together with its own progress.
        EndEvent();
        if (choice.NextEvent == SpecialEvent.CurrentEvent)
            BeginEvent(played);
        else if (choice.LeadsOn)
            BeginEvent(choice.NextEvent);
    }

    /// <summary>Moves the event in progress to the history.</summary>
    public static void EndEvent()
    {
        if (GetRuntime() is not { Current: { } played } data)
            return;
        data.History.Add(played);
        data.Current = null;
    }

    /// <summary>
    /// Swaps an undecided event for a drawn one. Null if nothing changed. The caller saves,
    /// together with the price.
    /// </summary>
    public static SpecialEventRuntime? ChangeEvent()
    {
        // A deck that has just been shuffled can begin with the same event.
        for (int draws = 0; IsUndecided && draws < MostRedraws; draws++)
            if (GetRuntime()!.GetNextEvent() is { } next && next.EventName != Current!.EventName)
                return Begin(SpecialEventRuntime.Init(next), save: false);
        return null;
    }

    /// <summary>Picks the opening choices again, once the caller has taken the price.</summary>
    public static bool RerollStart()
    {
        if (!CanRefresh || GetEvent(SpecialEvent.Start) is not { } start)
            return false;
        var refreshed = SpecialEventRuntime.Init(start);
        refreshed.RefreshCount = Current!.RefreshCount - 1;
        Begin(refreshed);
        return true;
    }

    static SpecialEventActionRuntime? Select(SpecialEventRuntime played, int actionId)
    {
        if (!played.OpenChoices().Any(action => action.Id == actionId))
            return null;
        var choice = played.SetSelect(actionId);
        UnlockAction(actionId);
        SaveSlot.SaveCurrent();
        return choice;
    }

    static SpecialEventRuntime? Begin(SpecialEventRuntime played, bool save = true)
    {
        if (Prepare(played) == null)
            return null;
        UnlockManager.MeetEvent(played.EventName);
        if (save)
            SaveSlot.SaveCurrent();
        return played;
    }

    /// <summary>Makes the event the current one, or drops it if it would trap the player.</summary>
    static SpecialEventRuntime? Prepare(SpecialEventRuntime played)
    {
        if (GetRuntime() is not { } data)
            return null;
        if (data.GetEvent(played.EventName) is { } definition && played.Prepare(definition))
            return data.Current = played;
        MorvellanCoreUtil.LogError(
            $"The event {played.EventName} has no choice that can be taken."
        );
        return data.Current = null;
    }
}
