namespace MorvellanServer;

/// <summary>
/// The coupons of one season's climbing pass, by clear level: 1 while unused, then 0. Only an owner
/// of the pass gets any, so an unused coupon can always be spent.
/// </summary>
readonly struct ClimbingCoupons(Account account, int season)
{
    static IEnumerable<Product> Rewards =>
        Products.All.Values.Where(product => product.Kind == ProductKind.ClimbingReward);

    Document Counts => account.Document("Season", $"/{season}/ClimbingPassCoupon");

    /// <summary>Gives an owner the missing coupons of everything cleared in the season.</summary>
    public void HandOut()
    {
        if (account.Balance("climbingPass") != season)
            return;
        long cleared = new SeasonRecord(account, season).ClearLevel;
        foreach (var reward in Rewards)
            if (reward.Level <= cleared && Counts[$"{reward.Level}"] == null)
                Counts.Merge($"{reward.Level}", 1);
    }

    /// <summary>Returns false if the reward has no unused coupon.</summary>
    public bool Spend(Product reward)
    {
        bool isUnused = Counts[$"{reward.Level}"].Whole > 0;
        if (isUnused)
            Counts.Merge($"{reward.Level}", 0);
        return isUnused;
    }

    /// <summary>Spends every unused coupon and returns what they pay.</summary>
    public List<Goods> SpendAll() => [.. Rewards.Where(Spend).SelectMany(reward => reward.Content)];
}
