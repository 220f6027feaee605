namespace MorvellanLogic;

/// <summary>The saved event state of a run.</summary>
public sealed class SpecialEventDataRuntime
{
    /// <summary>One deck for each authored group, in the same order.</summary>
    public SpecialEventGroupRuntime[] Groups = [];
    public SpecialEventRuntime? Current;

    /// <summary>The finished events, oldest first.</summary>
    public List<SpecialEventRuntime> History = [];

    /// <summary>The events to play before any is drawn, last one first.</summary>
    public List<string> ReservedEvents = [];

    SpecialEventArray eventArray = new();

    /// <summary>Attaches the definitions to a new or a loaded state.</summary>
    public void Init(SpecialEventArray eventArray)
    {
        this.eventArray = eventArray;
        Array.Resize(ref Groups, eventArray.Groups.Length);
        for (int i = 0; i < Groups.Length; i++)
            (Groups[i] ??= new()).Init(eventArray.Groups[i]);
    }

    public SpecialEvent? GetEvent(string? eventName) => eventArray.GetEvent(eventName);

    public IEnumerable<SpecialEvent> GetAllEvents() => eventArray.AllEvents();

    /// <summary>
    /// Picks a deck by weight. If it has nothing to give, the following ones try.
    /// </summary>
    public SpecialEvent? GetNextEvent()
    {
        var decks = Array.FindAll(Groups, deck => deck.GetWeight() > 0);
        float drawn = decks.Sum(deck => deck.GetWeight()) * Player.Random("사건"),
            sum = 0;
        foreach (var deck in decks)
        {
            sum += deck.GetWeight();
            // A draw can round up to 1, which belongs to the last deck.
            if ((drawn < sum || deck == decks[^1]) && deck.GetEvent() is { } next)
                return next;
        }
        return null;
    }
}

/// <summary>The shuffled events of one group.</summary>
public sealed class SpecialEventGroupRuntime
{
    /// <summary>The next place to try. A new deck starts past its end, so it is shuffled.</summary>
    public int EventOffset = 9999;
    public List<int> EventIndices = [];

    SpecialEventGroup group = new();

    /// <summary>
    /// Keeps a loaded deck's order. Events that may no longer appear are removed, new ones
    /// appended.
    /// </summary>
    public void Init(SpecialEventGroup group)
    {
        this.group = group;
        int[] allowed =
        [
            .. Enumerable
                .Range(0, group.Events.Length)
                .Where(index => Player.IsAppearableEvent(group.Events[index].EventName)),
        ];
        foreach (int index in allowed)
            Log.Info($"Event Added : {group.Events[index].EventName}");
        EventOffset -= EventIndices.Take(EventOffset).Count(index => !allowed.Contains(index));
        EventIndices = [.. EventIndices.Intersect(allowed).Union(allowed)];
    }

    public float GetWeight() => group.Weight;

    public SpecialEvent? GetEvent()
    {
        if (Draw() is { } next)
            return next;
        Player.Shuffle(EventIndices, "셔플: 사건리스트");
        EventOffset = 0;
        return Draw();
    }

    /// <summary>An event whose conditions fail is passed over until the next shuffle.</summary>
    SpecialEvent? Draw()
    {
        while (EventOffset < EventIndices.Count)
        {
            var next = group.Events[EventIndices[EventOffset++]];
            if (SpecialEventCondition.AllHold(next.Conditions, SpecialEventRuntime.Init(next)))
                return next;
        }
        return null;
    }
}
