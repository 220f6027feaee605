namespace MorvellanUI;

/// <summary>A tile that opens the popup which its node names.</summary>
public sealed class CashshopPopupButton : ProductTile, IInitByJson
{
    string popupName = "";

    public CashshopPopupButton()
    {
        Clicked += OnClick;
        Price.Clicked += OnClick;
        Price.SetTerm("IAP/LearnMore");
    }

    public void Initialize(ShopNode node)
    {
        Title.Term = "IAP/" + node.Name;
        popupName = node["popupName"].Text ?? "";
        if (ShopWidgets.ColourOf(node) is { } colour)
            Wrapping = RewardWrapping.Of(colour);
        if (node["icon"].Text is { } icon && Textures.Find(icon) != null)
            Art.Add(new Picture(icon) { Size = (170, 170), Halo = .5f });
    }

    void OnClick()
    {
        if (popupName != "")
            ViewManager.Instance?.ShowPopup(popupName);
    }
}
