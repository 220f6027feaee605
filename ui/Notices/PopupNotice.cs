namespace MorvellanUI;

/// <summary>A general notice with a title and a message.</summary>
[Popup("PopupNotice")]
[Popup("GMNotice")]
public sealed class PopupNotice : NoticeBase
{
    readonly NoticePage page = new();
    readonly Label message = NoticePage.Text();
    readonly Node goPanel = new() { Active = false };

    public PopupNotice()
    {
        page.Body.Add(goPanel);
        page.Body.Add(message);
        page.AddButton("Common/#Close", () => Hide());
    }

    /// <summary>Called when the notice is destroyed.</summary>
    public Action? OnHide { get; set; }

    protected override Node Page => page;

    /// <summary>
    /// Announces something that has opened, and says what it is for (the title's term with "_Use").
    /// Once the player has closed the notice, <paramref name="explain"/> opens a tooltip, and the task
    /// ends when that has closed too.
    /// </summary>
    public static async Task AnnounceUnlock(
        string titleTerm,
        Node picture,
        Action explain,
        CancellationToken stop
    )
    {
        var notice = ViewManager.Show<PopupNotice>();
        notice.SetTitleText(
            $"{Terms.Translate("Unlock/NewUnlock_Title")} - {Terms.Translate(titleTerm)}"
        );
        notice.SetMessage("Unlock/NewUnlock_Desc", ("Use", $"{{[{titleTerm}_Use]}}"));
        notice.SetGameObject(picture);
        await notice.Closed(stop);
        explain();
        await Frames.Until(static () => TooltipManager.Instance is not { IsOpen: true }, stop);
    }

    public void SetTitle(string titleTerm, params (string name, string value)[] parameters)
    {
        SetParameters(parameters);
        page.TitleTerm = titleTerm;
    }

    public void SetMessage(string messageTerm, params (string name, string value)[] parameters)
    {
        SetParameters(parameters);
        message.Term = messageTerm;
    }

    public void SetTitleAndMessage(string titleTerm, string msgTerm)
    {
        SetTitle(titleTerm);
        SetMessage(msgTerm);
    }

    /// <summary>Sets a literal title instead of a term.</summary>
    public void SetTitleText(string title) => page.Title = title;

    public void SetMessageText(string message) => this.message.Text = message;

    /// <summary>
    /// The alignment runs from (0, 0) at the top left to (1, 1) at the bottom right.
    /// </summary>
    public void SetMessageAlignment(Vec2 alignment) => message.Align = alignment;

    /// <summary>
    /// Shows a node above the message. The node takes no touches and is destroyed with the notice.
    /// </summary>
    public void SetGameObject(Node _go)
    {
        _go.Pivot = _go.Anchor = Vec2.Half;
        _go.At = Vec2.Zero;
        _go.LetsTouchesThrough = true;
        goPanel.Clear();
        goPanel.Add(_go);
        goPanel.Size = _go.Size;
        goPanel.Active = true;
    }

    protected override void OnDestroy() => OnHide?.Invoke();

    void SetParameters((string name, string value)[] parameters)
    {
        foreach (var (name, value) in parameters)
            TextParameters.On(page).Set(name, value);
    }
}
