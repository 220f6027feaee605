namespace MorvellanServer;

/// <summary>One of the things that a random box can hold.</summary>
/// <param name="type">Goods, another box, or a grade such as "runeT3" or "snackT1".</param>
/// <param name="amount">How many the box then holds.</param>
/// <param name="rate">The chance in percent.</param>
public readonly record struct RandomBoxReward(string type, int amount, float rate);

/// <summary>The contents and odds of the random boxes, by the boxes' goods ids.</summary>
public sealed class BoxTable : Dictionary<string, RandomBoxReward[]>
{
    public static readonly BoxTable Shipped = Tables.Load<BoxTable>("JsonUI/boxes_generated");

    /// <summary>One row of a box's table, with the chance that the row names.</summary>
    public RandomBoxReward Draw(string box, Random random)
    {
        var rewards = this[box];
        double roll = random.NextDouble() * rewards.Sum(reward => reward.rate);
        return rewards.FirstOrDefault(reward => (roll -= reward.rate) < 0, rewards[0]);
    }

    /// <summary>
    /// The types that a box can hold, with duplicates. Unpacking replaces each box among them by
    /// its own types; a box that holds itself is not entered again.
    /// </summary>
    public IEnumerable<string> TypesIn(string box, bool unpack) => TypesIn(box, unpack, []);

    IEnumerable<string> TypesIn(string box, bool unpack, string[] entered) =>
        !TryGetValue(box, out var rewards) || entered.Contains(box)
            ? []
            : rewards.SelectMany(reward =>
                unpack && reward.type.Contains("Box")
                    ? TypesIn(reward.type, unpack, [.. entered, box])
                    : [reward.type]
            );
}
