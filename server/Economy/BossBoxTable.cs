namespace MorvellanServer;

/// <summary>The prizes of a boss box, in the order of its strip.</summary>
/// <param name="Prizes">One for each slot.</param>
/// <param name="KeyBase">The grand prize of a run's first box, by difficulty.</param>
public sealed record BossBoxTable(BossBoxTable.Prize[] Prizes, int[] KeyBase)
{
    /// <param name="Goods">What is paid.</param>
    /// <param name="Odds">The chance in percent.</param>
    /// <param name="Fixed">Paid by every box.</param>
    /// <param name="PerBox">Paid times the box's number in the run.</param>
    /// <param name="IsGrand">Whether the key base takes the place of the amount per box.</param>
    public sealed record Prize(
        string Goods,
        int Odds,
        int Fixed = 0,
        int PerBox = 0,
        bool IsGrand = false
    );

    public static readonly BossBoxTable Shipped = Tables.Load<BossBoxTable>("economy/boss-box");

    /// <summary>The step is the number of boxes that the run has opened before.</summary>
    public int Amount(Prize prize, int step, int difficulty, int gatewayLevel) =>
        prize.Fixed
        + (step + 1)
            * (
                prize.IsGrand
                    ? KeyBase.ElementAtOrDefault(difficulty) + Math.Max(0, gatewayLevel)
                    : prize.PerBox
            );

    /// <summary>Returns the index of a prize.</summary>
    public int Draw(Random random)
    {
        int roll = random.Next(Prizes.Sum(prize => prize.Odds));
        return Array.FindIndex(Prizes, prize => (roll -= prize.Odds) < 0);
    }
}
