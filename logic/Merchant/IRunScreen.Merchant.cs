namespace MorvellanLogic;

partial interface IRunScreen
{
    /// <summary>
    /// Lets the player trade at a <see cref="Stall"/> of the merchant, and ends when the player
    /// leaves.
    /// </summary>
    Task VisitMerchant(Merchant merchant);
}

partial class NoRunScreen
{
    public async Task VisitMerchant(Merchant merchant)
    {
        await Trade(new(merchant));
        Stall.Close();
    }

    /// <summary>Buys the first relic that the gold allows.</summary>
    protected virtual Task Trade(Stall stall) =>
        stall.Goods.OfType<RelicGood>().FirstOrDefault(good => good.IsAffordable) is { } relic
            ? stall.Buy(relic)
            : Task.CompletedTask;
}
