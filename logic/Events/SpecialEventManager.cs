namespace MorvellanLogic;

/// <summary>
/// The authored events and the event state of the current run. Without a run, queries return their
/// defaults and commands do nothing.
/// </summary>
public static partial class SpecialEventManager
{
    static readonly SpecialEventArray authored = SpecialEventArray.Load(
        Assets.Path("events/events.json")
    );

    public static IEnumerable<SpecialEvent> AllEvents => authored.AllEvents();

    public static bool HasCurrentEvent => Current != null;

    /// <summary>The event in progress.</summary>
    public static SpecialEventRuntime? Current => GetRuntime()?.Current;

    static List<SpecialEventRuntime> History => GetRuntime()?.History ?? [];

    /// <summary>Starts the state of a new run. The run's player must exist.</summary>
    public static void Init() => Init(new());

    /// <summary>Installs a loaded state. The run's player must exist.</summary>
    public static void Init(SpecialEventDataRuntime? dataRuntime, SpecialEventArray? events = null)
    {
        if (dataRuntime == null)
            return;
        RunState.Current.Events = dataRuntime;
        dataRuntime.Init(events ?? authored);
    }

    public static SpecialEventDataRuntime? GetRuntime() => RunState.Current.Events;

    public static SpecialEvent? GetEvent(string? eventName) =>
        GetRuntime() is { } data ? data.GetEvent(eventName) : authored.GetEvent(eventName);

    /// <summary>Logs every fault of the events, and returns whether there is none.</summary>
    public static bool CheckValidation(SpecialEventArray array)
    {
        var faults = EventFaults.Of(array).ToList();
        faults.ForEach(MorvellanCoreUtil.LogError);
        return faults.Count == 0;
    }

    /// <summary>Makes the event the next one to be played. "None" drops all reservations.</summary>
    public static void ReserveEvent(string eventName)
    {
        if (eventName == "None")
            CancelReservedEvent();
        else
            GetRuntime()?.ReservedEvents.Add(eventName);
    }

    public static void ReserveEventLocalized(string title)
    {
        if (AllEvents.FirstOrDefault(found => found.GetTitleLoc() == title) is { } named)
            ReserveEvent(named.EventName);
    }

    public static void CancelReservedEvent() => GetRuntime()?.ReservedEvents.Clear();

    public static int GetEventCount(string eventName) =>
        History.Count(played => played.EventName == eventName);

    /// <summary>How often the event has led on since a chain of it last ended.</summary>
    public static int GetEventCountNow(string eventName) =>
        ChoicesIn(eventName).Reverse().TakeWhile(choice => choice.LeadsOn).Count();

    /// <summary>The id of the choice taken at the event's earliest play, or 0.</summary>
    public static int GetEventLastSelection(string eventName) =>
        ChoicesIn(eventName).FirstOrDefault()?.ActionId ?? 0;

    static IEnumerable<SpecialEventActionRuntime> ChoicesIn(string eventName) =>
        History
            .Where(played => played.EventName == eventName)
            .Select(played => played.GetSelect())
            .OfType<SpecialEventActionRuntime>();

    /// <summary>Whether the account has never taken the choice.</summary>
    public static bool IsActionLocked(int actionId) =>
        UnlockManager.IsUnlockedEventSelection(actionId) == EUnlockState.Lock;

    public static void UnlockAction(int actionId) => UnlockManager.UnlockEventSelection(actionId);

    /// <summary>A price raised by the difficulty; at least 1.</summary>
    public static int GetPenaltyCost(int cost) =>
        Math.Max(1, cost + (int)MathF.Ceiling(DifficultyRate * cost * .5f));

    /// <summary>A gain lowered by the difficulty; at least 1.</summary>
    public static int GetRewardCost(int cost)
    {
        float half = DifficultyRate * .5f;
        return Math.Max(1, cost - (int)MathF.Ceiling(cost / ((half + 1) / half)));
    }

    static float DifficultyRate =>
        DifficultyManager.GetDifficultyRate(Player.GetBaseOption(), false);
}
