namespace MorvellanUI;

/// <summary>The shop outside the lobby. <see cref="TopView.OpenShop"/> opens it.</summary>
[Popup("CashShop")]
[Popup("StoneShop", CashshopV2.Stones)]
public sealed class PopupCashShop : PopupBase
{
    readonly string category;

    public PopupCashShop(string category = "")
    {
        this.category = category;
        ShowsBars = true;
        var close = new PaperButton
        {
            Anchor = Vec2.Half,
            Size = (360, 96),
            Term = "Common/#Close",
        };
        close.Clicked += () => Hide();
        var foot = new Node
        {
            At = (540, 1852),
            Size = (Screen.Width, 136),
            IsTouchable = true,
            Children = [new Valance { StandsUp = true }.Filling(), close],
        };
        Page = new Node { Alpha = 0, Children = [Shop.Filling(), foot] }.Filling();
    }

    public CashshopV2 Shop { get; } = new() { Active = true };

    protected override Node Page { get; }

    protected override void OnStart()
    {
        if (category != "")
            Shop.ScrollWhenShown(category);
    }
}
