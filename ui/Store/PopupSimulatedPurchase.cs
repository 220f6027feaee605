/*
 * Asks the player to confirm or decline one product and hands the answer back as a bool. Ask shows
 * the sheet, fills it through SetProduct and returns the task that the reply completes. Both
 * buttons answer through Reply, and a dismissal counts as false.
 */
namespace MorvellanUI;

/// <summary>
/// Stands in for the sheet of a purchase service. It asks for no payment data and shows no price.
/// </summary>
[Popup("SimulatedPurchase")]
public sealed class PopupSimulatedPurchase : PopupBase<bool>
{
    readonly NoticePage page = new() { TitleTerm = "IAP/#Sheet_Title" };
    readonly Picture picture = new() { At = (372, 205), Size = (190, 190) };
    readonly Label name = NoticePage.Text(46),
        description = NoticePage.Text();

    public PopupSimulatedPurchase()
        : base(whenDismissed: false)
    {
        var label = NoticePage.Text(30, "IAP/#Sheet_Message");
        (name.Face, label.Face, label.Colour) = (Fonts.Title, Fonts.Label, Rgb(0x9a4b00));
        var window = StoreScenes.Window(StoreScenes.Counter);
        page.Body.Add(new Node { Size = window.Size, Children = [window, picture] });
        window.At = window.Extent / 2;
        foreach (var text in (Label[])[name, description, label])
            page.Body.Add(text);
        page.AddButton("IAP/#Sheet_Decline", () => Reply(false), isNext: false);
        page.AddButton("IAP/#Sheet_Confirm", () => Reply(true));
    }

    protected override Node Page => page;

    public static Task<bool> Ask(string productId)
    {
        var sheet = ViewManager.Show<PopupSimulatedPurchase>();
        sheet.SetProduct(productId);
        return sheet.Answer(ViewManager.Instance!.Gone);
    }

    public void SetProduct(string productId)
    {
        // Picture, name and description all hang on this one id, taken from the product's Regular
        // entry rather than from the product itself. For an id X they use IAP/X, IAP/X and
        // IAP/X_sub. The product must be in Products.All.
        string shown = PurchasedItem.ProcessId(Products.All[productId].Regular.Id);
        picture.Texture = Textures.Get($"IAP/{shown}");
        (name.Term, description.Term) = ($"IAP/{shown}", $"IAP/{shown}_sub");
    }
}
