namespace MorvellanUI;

/// <summary>
/// The tiers of advert removal that fit the account. The first look opens a sale.
/// </summary>
[Popup("ShopAdsRemoval")]
public sealed class PopupAdsRemoval : PopupBase
{
    const string Prefix = "morvellan_noads_";

    readonly NoticePage page = new() { Size = (1008, 480), TitleTerm = "IAP/#AdsRemoval_Title" };

    public PopupAdsRemoval() => page.AddButton("Common/#Close", () => Hide(), isNext: false);

    protected override Node Page => page;

    /// <summary>The first tier's tile changes to the sale variant by itself.</summary>
    static string[] Offers =>
        (
            Reward: ClientData.NoRewardAds,
            Daily: ClientData.IsAlreadyPurchased(Prefix + "daily"),
            Level: ClientData.NoAdsLevel
        ) switch
        {
            (false, false, _) => ["1x", "1x3x", "3x5x"],
            (true, true, 1) => ["dr5x"],
            (true, true, _) => [],
            (_, _, 3) => ["3x5x"],
            (true, _, 1) => ["r3x", "r5x"],
            (_, true, 1) => ["d3x", "d5x"],
            _ => [],
        };

    public void Reload()
    {
        Log.Info($"Is the NoAds Product On Sale? : {ClientData.IsNoAdsOnSale}");
        page.Body.Clear();
        foreach (string offer in Offers)
        {
            var product = Products.All[Prefix + offer];
            page.Body.Add(
                new CashshopProductButton(product.Id, isWide: true)
                {
                    Size = (920, 332),
                    DefaultWrapping = offer switch
                    {
                        [.., '5', 'x'] => RewardWrapping.Relic,
                        [.., '3', 'x'] => RewardWrapping.Sapphire,
                        _ => RewardWrapping.Boss,
                    },
                    Locked = ClientData.NoAdsLevel < product.FromLevel,
                }
            );
        }
        if (page.Body.Children.Count == 0)
            page.Body.Add(NoticePage.Text(term: "IAP/morvellan_noads_sub"));
    }

    protected override void OnCreate()
    {
        Reload();
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateFixedTermProducts), Reload);
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), Reload);
    }

    protected override void OnStart()
    {
        if (ClientData.IsInitalized && ClientData.NoAdsLevel == 0 && SaleOffer.NoAds.CanOpen)
            SaleOffer.NoAds.OpenUnderBlocker(UntilHidden).Forget();
    }
}

/// <summary>
/// The shop's tile for advert removal, marked with the tier that the account owns.
/// </summary>
public sealed class ProductButtonAdsRemoval() : CashshopProductButton(isWide: true)
{
    protected override bool IsApplied => ClientData.NoAdsLevel > 0;

    protected override string AppliedText => $"{ClientData.NoAdsLevel}x {base.AppliedText}";
}

/// <summary>Opens the advert removal from wherever an advert is offered.</summary>
public sealed class NoAdsPopupButton : PaperButton
{
    public NoAdsPopupButton()
    {
        (Size, Paper, TextSize) = ((320, 88), ButtonPaper.Night, 32);
        Term = "IAP/#RemoveAds";
        Clicked += OpenPopupAdsRemoval;
    }

    /// <summary>Raised when the popup starts to close.</summary>
    public event Action? OnHidePopup;

    public void OpenPopupAdsRemoval() =>
        ViewManager.Show<PopupAdsRemoval>().HideStarted += () => OnHidePopup?.Invoke();
}

static class SaleOpening
{
    public static async Task OpenUnderBlocker(this SaleOffer sale, CancellationToken owner)
    {
        using var _ = TopView.Block();
        await sale.Open(owner);
    }
}
