namespace MorvellanUI;

/// <summary>Asks before something is done that cannot be taken back.</summary>
public sealed class PopupYesNo : PopupBase
{
    readonly Label message = NoticePage.Text();
    readonly NoticePage page = new();

    public PopupYesNo()
    {
        HidesOnOverlay = true;
        page.Body.Add(message);
        page.AddButton("Common/#No", () => Hide(), isNext: false);
        page.AddButton("Common/#Yes", Confirm);
    }

    /// <summary>the player agrees</summary>
    public event Action? Confirmed;

    protected override Node Page => page;

    /// <summary>
    /// a question whose texts are called like this, with "_Title" and "_Message" behind it
    /// </summary>
    public static void Ask(string terms, Action confirmed)
    {
        if (ViewManager.Instance?.ShowPopup("YesNo", forceToMake: true) is not PopupYesNo popup)
            return;
        popup.page.TitleTerm = terms + "_Title";
        popup.message.Term = terms + "_Message";
        popup.Confirmed += confirmed;
    }

    void Confirm()
    {
        Confirmed?.Invoke();
        Hide();
    }
}
