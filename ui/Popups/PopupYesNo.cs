namespace MorvellanUI;

/// <summary>Asks the player to confirm an action.</summary>
[Popup("YesNo")]
public sealed class PopupYesNo : PopupBase<bool>
{
    readonly Label message = NoticePage.Text();
    readonly NoticePage page = new();

    public PopupYesNo()
        : base(whenDismissed: false)
    {
        HidesOnOverlay = true;
        page.Body.Add(message);
        page.AddButton("Common/#No", () => Reply(false), isNext: false);
        page.AddButton("Common/#Yes", () => Reply(true));
    }

    protected override Node Page => page;

    /// <summary>
    /// Returns whether the player agrees. The terms of the texts are the prefix followed by
    /// "_Title" and "_Message".
    /// </summary>
    public static Task<bool> Ask(string termPrefix, CancellationToken owner)
    {
        var popup = ViewManager.Show<PopupYesNo>();
        popup.page.TitleTerm = termPrefix + "_Title";
        popup.message.Term = termPrefix + "_Message";
        return popup.Answer(owner);
    }
}
