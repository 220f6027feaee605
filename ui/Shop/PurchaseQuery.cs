namespace MorvellanUI;

/// <summary>Shows a product once more, with all that is known about it, and buys it.</summary>
[Popup("PurchaseQuery")]
public sealed partial class PurchaseQuery : PopupBase
{
    public event Action? OnPurchaseSucceeded;

    /// <summary>
    /// The copy of the clicked tile. Id, price and request all come from it, so they change
    /// together when a sale opens or ends.
    /// </summary>
    public CashshopProductButton? newProduct { get; private set; }

    /// <summary>Takes a tile of its own, which becomes inert.</summary>
    public void Init(CashshopProductButton product)
    {
        newProduct = product;
        product.LetsTouchesThrough = true;
        product.Reloaded += () => ShowPrice(product);
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnChangedGoods),
            (string _, long _, long _) => ShowPrice(product)
        );
        product.Reload();
        ShowProduct(product);
    }

    protected override void OnStart()
    {
        if (
            newProduct?.Product.Regular.Kind == ProductKind.PassTrack
            && SaleOffer.Of(newProduct.productId) is { CanOpen: true } sale
        )
            sale.OpenUnderBlocker(UntilHidden).Forget();
    }

    void ShowPrice(CashshopProductButton product)
    {
        purchaseButton.Active = !product.IsBought;
        purchaseButton.Title.Active = product.Product.Cost is not [];
        purchaseButton.SetAux(product.PriceText);
        purchaseButton.Paper = product.IsTooDear ? ButtonPaper.Page : ButtonPaper.Lamp;
        purchaseButton.MarkPrice(product.IsTooDear);
    }

    async Task PurchaseItem()
    {
        if (newProduct == null)
            return;
        purchaseButton.Interactable = false;
        if (
            await FirebaseFunc.RequestPurchaseItem(newProduct.productId, newProduct.PurchaseRequest)
        )
            OnPurchaseSucceeded?.Invoke();
        Hide();
    }
}
