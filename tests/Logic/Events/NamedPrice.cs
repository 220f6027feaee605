using System.Text.RegularExpressions;

namespace Morvellan.Tests;

/// <summary>What the English text of a choice says that one of its outcomes takes.</summary>
sealed partial class NamedPrice
{
    readonly Dictionary<string, (int Least, int Most)> amounts = [];

    public NamedPrice(
        SpecialEvent definition,
        SpecialEventAction action,
        SpecialEventRuntime played,
        int outcome
    )
    {
        var names = new LocalizationGlobalParamsManager();
        Terms.Add(names);
        var button = new SpecialEventButton(definition, action, played);
        string choice = Terms.Translate(definition.GetChoiceTerm(action), button),
            outcomes = Terms.Translate(definition.GetOutcomeTerm(action), button);
        Terms.Remove(names);
        if (action.Results is [_, _, ..])
            outcomes = outcomes.Split('\n')[outcome];
        Text = Tag.Replace($"{choice} {outcomes}", "");

        foreach (Match loss in Loss.Matches(Text))
            Read(
                loss.Groups["count"].Value,
                loss.Groups["thing"].Value,
                hasDice: loss.Groups["dice"].Success
            );
        foreach (Match change in Conversion.Matches(Text))
            Add("spell", CountSpells(change.Groups["spell"].Value));
    }

    public string Text { get; }

    public (int Least, int Most) this[string thing] => amounts.GetValueOrDefault(thing);

    /// <summary>
    /// Ignores what is not a thing of the game, such as "her price". A number that the choice does
    /// not have counts as 1, so that it differs from what is taken.
    /// </summary>
    void Read(string count, string thing, bool hasDice)
    {
        int number =
            count == "all" ? Player.Spells.Length
            : int.TryParse(count, out int read) ? read
            : 1;
        if (thing is "gold" or "ether" or "health" or "maximum health")
            Add(thing, number, hasDice ? EventTag.HighestRoll : 0);
        else if (thing.Contains("spell") || CountSpells(thing) > 0)
            Add("spell", number);
        else if (
            Relic.infos.Exists(it => it.Title.Contains(thing, StringComparison.OrdinalIgnoreCase))
        )
            Add("relic", number);
    }

    void Add(string thing, int amount, int dice = 0)
    {
        var (least, most) = this[thing];
        amounts[thing] = (least + amount, most + amount + dice);
    }

    static int CountSpells(string title) =>
        Player.Spells.Count(key => SpellManager.GetInfo(key).Title == title);

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag { get; }

    [GeneratedRegex(
        @"\b(pay|lose|remove|dissolve) ((?<count>\d+|an?|all|{\[\w+\]}) )?(your )?"
            + @"(?<thing>[^.,]+?)( you choose)?((?<dice>, and 0 to 6 more)|[.,]|$)",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Loss { get; }

    [GeneratedRegex("Each (?<spell>.+?) becomes")]
    private static partial Regex Conversion { get; }
}
