namespace MorvellanUI;

/// <summary>
/// Sells a restart of the current fight, with the same or with new random numbers.
/// </summary>
[Popup("RestartCombat")]
public sealed partial class PopupRestartCombat : PopupBase
{
    string ProductId =>
        $"morvellan_restart_combat_{(Player.IsGatewayRun ? "gateway" : "challenge")}"
        + (randomSeedResetToggle.IsOn ? "_seedReset" : "");

    long Price => Products.Get(ProductId).PriceIn(Goods.Stone);

    protected override void OnCreate()
    {
        int remain = ClientData.GetSeedResetRemain(Player.IsGatewayRun);
        seedResetText.Set("REMAIN", $"{remain}");
        seedResetText.Set("COUNT", $"{ClientData.SeedResets}");
        randomSeedResetToggle.Interactable = remain > 0;
        confirm.Clicked += () => OnClickConfirm().Forget();
        confirm.SetAux("<sprite name=stone>5");
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnChangedStone),
            (long _, long _) => MarkPrice()
        );
        MarkPrice();
    }

    void MarkPrice()
    {
        bool isTooDear = ClientData.Stones < Price;
        confirm.Paper = isTooDear ? ButtonPaper.Page : ButtonPaper.Lamp;
        confirm.MarkPrice(isTooDear);
    }

    async Task OnClickConfirm()
    {
        if (
            !await RunPurchase.Pay(Price, key => FirebaseFunc.RequestPurchaseItem(ProductId, key))
            || !IsShown
        )
            return;
        Hide();
        RunPurchase.Complete();
        CombatView.Instance?.RestartCombat(loadRnds: !randomSeedResetToggle.IsOn);
    }
}
