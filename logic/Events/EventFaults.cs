/*
 * Walks authored events from the groups down through actions and results to payments, rewards and
 * penalties, and yields a line of text for each mistake. Each level yields its own faults and
 * passes on those from the level below, and Summed adds a closing line that says where they were
 * found. The methods are lazy iterators that change nothing, so checks run only as the caller
 * enumerates.
 */
using static MorvellanLogic.SpecialEventAction;
using static MorvellanLogic.SpecialEventCondition;

namespace MorvellanLogic;

/// <summary>Finds the mistakes in authored events. Each fault is one line for the log.</summary>
public static class EventFaults
{
    public static IEnumerable<string> Of(SpecialEventArray array)
    {
        foreach (var group in array.Groups)
        foreach (var (place, definition) in group.Events.Index())
        {
            // An empty name is reported by position, as there is nothing else to identify the
            // event by. Otherwise, a lookup that gives a different object means that the name does
            // not lead to this event. Its contents are checked in either case.
            if (definition.EventName.Length == 0)
                yield return $"Invalid Event Name for {Ordinal(place)} Event in Group {group.Id}";
            else if (array.GetEvent(definition.EventName) != definition)
                yield return $"Duplicate Event Name : {definition.EventName}";
            foreach (string fault in Of(definition, array))
                yield return fault;
        }
    }

    static string Ordinal(int place) =>
        place switch
        {
            0 => "1st",
            1 => "2nd",
            2 => "3rd",
            _ => $"{place + 1}th",
        };

    static IEnumerable<string> Of(SpecialEvent definition, SpecialEventArray array)
    {
        string name = definition.EventName;
        // The condition itself is not named, so two invalid ones give the same line twice.
        foreach (var _ in Invalid(definition.Conditions))
            yield return $"Invalid Event Condition in {name}";
        // An empty condition list counts as none, but a Pay object counts as a payment even if
        // nothing is set in it. An event without actions is reported here too.
        if (!definition.Actions.Any(action => action is { Pay: null, Conditions: null or [] }))
            yield return $"No Free Action in {name}";
        foreach (var action in definition.Actions)
        {
            string summary = $"Invalid Action {action.Id}. (EventName : {name})";
            // Faults come innermost first. An unknown relic in the reward of result 0 of action 3
            // gives the relic line, then "Invalid Result Info in 3 (index:0).", then "Invalid
            // Action 3.", with the event's name.
            foreach (string fault in Summed(Of(action, array), summary))
                yield return fault;
            // GetAction returns the first action with the id, so the later one of a pair is
            // reported.
            if (definition.GetAction(action.Id) != action)
                yield return $"Duplicate Action Id : {action.Id} in {name}";
        }
    }

    /// <summary>Says after the faults of a part where that part stands.</summary>
    static string[] Summed(IEnumerable<string> faults, string summary) =>
        faults.ToArray() is { Length: > 0 } found ? [.. found, summary] : [];

    static IEnumerable<string> Of(SpecialEventAction action, SpecialEventArray array)
    {
        foreach (var _ in Invalid(action.Conditions))
            yield return $"Invalid Action Condition in {action.Id}.";
        var pay = Of(action.Pay, isReward: false);
        foreach (string fault in Summed(pay, $"Invalid Pay Info in {action.Id}."))
            yield return fault;
        foreach (var (place, result) in (action.Results ?? []).Index())
        {
            string summary = $"Invalid Result Info in {action.Id} (index:{place}).";
            foreach (string fault in Summed(Of(result, array), summary))
                yield return fault;
        }
        // Chances are checked only from two results up. For example, 60 and 30 add up to 90 and
        // are reported.
        if (action.Results is [_, _, ..] results && results.Sum(r => r.Possibility) != 100)
            yield return "Invalid Possibility : the chances do not add up to 100";
    }

    static IEnumerable<string> Of(Result result, SpecialEventArray array)
    {
        foreach (string fault in Of(result.Reward, true).Concat(Of(result.Penalty, false)))
            yield return fault;
        // CurrentEvent is a keyword for repeating the event, not a name to look up. A null or
        // empty value passes as well.
        if (
            result.NextEvent is { Length: > 0 } next and not SpecialEvent.CurrentEvent
            && array.GetEvent(next) == null
        )
            yield return $"Invalid Next Event Name : ({next}) is not a valid event name";
    }

    /// <summary>
    /// Payments and penalties pass false for isReward, which affects only the keys accepted in
    /// Counts.
    /// </summary>
    static IEnumerable<string> Of(Item? item, bool isReward)
    {
        if (item == null)
            yield break;
        var converted = (item.ConvertSpellsAll ?? []).SelectMany(p => new[] { p.From, p.To });
        foreach (string spell in converted.Concat(item.Spells ?? []))
            if (!SpellDef.Contains(spell))
                yield return $"Invalid Spell Name : ({spell}) is not a valid spell name";
        // The last element is null when no relic stack is set, and the loop below skips it.
        string?[] relics =
        [
            .. item.Relics ?? [],
            .. item.RelicsOR ?? [],
            item.SetRelicStack?.RelicName,
        ];
        foreach (string? relic in relics)
            if (relic != null && !RelicDef.Contains(relic))
                yield return $"Invalid Relic Name : ({relic}) is not a valid relic name";
        foreach (var (key, _) in item.Counts ?? [])
            if (!Item.IsKey(key, isReward))
                yield return $"Invalid Event Parameter : {key}";
        // Except works on sets, so an unknown tag listed twice is reported once.
        foreach (string tag in (item.Events ?? []).Except(EventTag.All))
            yield return $"Invalid Event Tag : {tag}";
    }

    static IEnumerable<SpecialEventCondition> Invalid(SpecialEventCondition[]? conditions) =>
        (conditions ?? []).Where(condition => !IsValid(condition));

    /// <summary>
    /// The range relies on the declared order of EType: a type placed between Act and HistoryNow
    /// must have an equation, unless an earlier arm takes it. Types that no arm names pass.
    /// </summary>
    static bool IsValid(SpecialEventCondition condition) =>
        condition.Type switch
        {
            EType.TempValue => condition.Name is { Length: > 0 },
            >= EType.Act and <= EType.HistoryNow => condition.Equation != EEquation.None,
            EType.HaveSpell or EType.DontHaveSpell => SpellDef.Contains(condition.Name ?? ""),
            EType.HaveRelic or EType.DontHaveRelic => RelicDef.Contains(condition.Name ?? ""),
            EType.ChildrensOR or EType.ChildrensAND => condition.SubConditions is { Length: > 0 },
            _ => true,
        };
}
