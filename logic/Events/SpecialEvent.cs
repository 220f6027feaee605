namespace MorvellanLogic;

/// <summary>An authored scene with choices. Definitions never change in play.</summary>
public sealed class SpecialEvent
{
    public const string Start = "Start",
        StartAct1 = "StartAct1",
        TollFee = "TollFee";

    /// <summary>As a next event: the same event again, with its counters carried over.</summary>
    public const string CurrentEvent = "CurrentEvent";

    public string EventName = "";

    /// <summary>The picture's name, if it differs from the event's.</summary>
    public string? SpriteName;
    public bool HideInLibrary;

    /// <summary>All must hold for the event to be drawn.</summary>
    public SpecialEventCondition[]? Conditions;
    public SpecialEventAction[] Actions = [];

    /// <summary>The initial values of the event's counters.</summary>
    public Dictionary<string, int>? TempValues;

    public string PictureName => string.IsNullOrEmpty(SpriteName) ? EventName : SpriteName;

    /// <summary>Whether this is one of the events that open a run.</summary>
    public bool IsOpening => EventName is Start or StartAct1;

    public SpecialEventAction? GetAction(int id) => Array.Find(Actions, action => action.Id == id);

    public string GetTitleTerm() => $"SpecialEvent/#SE_{EventName}_Name";

    public string GetDescTerm() => $"SpecialEvent/#SE_{EventName}_Desc";

    public string GetTitleLoc() => Translate(GetTitleTerm());

    public string GetDescLoc() => Translate(GetDescTerm());

    public string GetChoiceTerm(SpecialEventAction action) =>
        $"SpecialEvent/#SE_{EventName}_Op{Array.IndexOf(Actions, action)}";

    public string GetOutcomeTerm(SpecialEventAction action) => $"{GetChoiceTerm(action)}_Unlocked";

    static string Translate(string term) => MorvellanCoreUtil.loc(term) ?? "";
}

public sealed class SpecialEventGroup
{
    public int Id;

    /// <summary>A group without a positive weight is never drawn.</summary>
    public float Weight;
    public SpecialEvent[] Events = [];
}
