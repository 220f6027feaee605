using System.Globalization;
using System.Text.RegularExpressions;

namespace Morvellan.Tests;

/// <summary>
/// Follows what the player holds while buttons are pressed. A price must have stood on the screen
/// at some moment.
/// </summary>
sealed partial class Ledger
{
    readonly Dictionary<string, long> before = Held();
    readonly HashSet<long> named = [];
    readonly int requests = FaultyLink.RequestCount;

    public Ledger() => Read();

    /// <summary>Whether anything has been paid or gained, or the server asked for something.</summary>
    public bool HasMoved => FaultyLink.RequestCount > requests || Changes.Any();

    /// <summary>
    /// The changes whose amount no text has named. A gain in the account can be the sum of several.
    /// </summary>
    public IEnumerable<string> Unannounced =>
        from change in Changes
        where change.Amount < 0 || change.Goods is "gold" or "health"
        where !named.Contains(Math.Abs(change.Amount)) && !IsRestOfHealing(change)
        select $"{change.Goods} {change.Amount:+0;-0}";

    /// <summary>How much more the player holds of some goods.</summary>
    public long ChangeOf(string goods) =>
        Changes.FirstOrDefault(change => change.Goods == goods).Amount;

    IEnumerable<(string Goods, long Amount)> Changes =>
        from held in Held()
        let change = held.Value - before.GetValueOrDefault(held.Key, held.Value)
        where change != 0
        select (held.Key, change);

    /// <summary>Health takes no more of an announced healing than it has room for.</summary>
    bool IsRestOfHealing((string Goods, long Amount) change) =>
        change is { Goods: "health", Amount: > 0 }
        && Player.Health == Player.HealthMax
        && named.Any(number => number > change.Amount);

    /// <summary>Takes in the numbers on the screen.</summary>
    public void Read()
    {
        foreach (var label in Playing.OnScreen<Label>())
        foreach (Match number in Number.Matches(label.Text))
            if (long.TryParse(number.Value, NumberStyles.Number, null, out long value))
                named.Add(value);
    }

    static Dictionary<string, long> Held()
    {
        var held = ClientData.IsInitalized
            ? ClientData.resourceIds.ToDictionary(id => id, ClientData.GetLongResource)
            : [];
        if (PlayerJourney.JInstance != null)
            (held["gold"], held["health"]) = (PlayerJourney.Gold, Player.Health);
        return held;
    }

    [GeneratedRegex(@"\d[\d,]*")]
    private static partial Regex Number { get; }
}
