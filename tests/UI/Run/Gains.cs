using System.Globalization;
using System.Text.RegularExpressions;

namespace Morvellan.Tests;

/// <summary>Follows what a run gains and loses, and what the screen says meanwhile.</summary>
sealed partial class Gains
{
    readonly HashSet<string> texts = [];
    readonly List<(string What, long Amount)> amounts = [];

    /// <summary>The names of new things, in the language of that moment.</summary>
    readonly HashSet<string> things = [];
    Dictionary<string, long> held = [];
    HashSet<string> owned = [];

    /// <summary>Starts anew from what the run holds now.</summary>
    public void Forget()
    {
        texts.Clear();
        amounts.Clear();
        things.Clear();
        (held, owned) = (Held(), Owned());
    }

    /// <summary>Call this between all clicks.</summary>
    public void Follow()
    {
        texts.UnionWith(Playing.OnScreen<Label>().Select(label => label.Text));
        var now = Held();
        // What a relic gives in the middle of a fight stands in its own text.
        bool isFighting = CombatData.HasCurrentCombat && PlayedRun.Popup == null;
        amounts.AddRange(
            from it in now
            let change = it.Value - held[it.Key]
            where change != 0 && !isFighting
            select (it.Key, change)
        );
        var ownedNow = Owned();
        things.UnionWith(ownedNow.Except(owned).Select(term => Terms.Translate(term)));
        (held, owned) = (now, ownedNow);
    }

    /// <summary>The changes whose amount, and the new things whose name, was never on screen.</summary>
    public IEnumerable<string> Unnamed()
    {
        var numbers = texts
            .SelectMany(text => Number.Matches(text))
            .Select(number => long.Parse(number.Value, NumberStyles.AllowThousands))
            .ToHashSet();
        return
        [
            .. from it in amounts
            where !numbers.Contains(Math.Abs(it.Amount))
            select $"{it.What} {it.Amount:+0;-0}",
            .. things.Where(thing => !texts.Any(text => text.Contains(thing))),
        ];
    }

    static Dictionary<string, long> Held() =>
        new() { ["gold"] = PlayerJourney.Gold, ["maximum health"] = Player.HealthMax };

    /// <summary>The terms of the names of all relics.</summary>
    static HashSet<string> Owned() =>
        [.. Relic.Held().Select(relic => relic.Info.GetLocalizedNameTerm())];

    [GeneratedRegex(@"\d[\d,]*")]
    private static partial Regex Number { get; }
}
