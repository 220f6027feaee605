namespace MorvellanUI;

partial class RunScreen
{
    public Task OfferReward(Reward reward, bool isCombatReward) => Open("Reward");

    public Task VisitLake(Lake lake) => Open("Lake");

    public Task VisitMerchant(Merchant merchant) => Open("Merchant");

    static Task Open(string popup) =>
        ViewManager.Instance?.ShowPopup(popup)?.Closed(default) ?? Task.CompletedTask;
}
