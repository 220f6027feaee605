
namespace MorvellanUI;

/// Tells that something has happened.
public sealed class PopupNotice : NoticeBase
{
    readonly NoticePage page = new();
    readonly Label message = NoticePage.Text();
    readonly Node goPanel = new() { Active = false };

    public PopupNotice()
    {
        HidesOnOverlay = true;
        page.Body.Add(goPanel);
        page.Body.Add(message);
        page.AddButton("Common/#Close", () => Hide());
    }

    /// called when it has gone
    public Action? OnHide { get; set; }

    protected override Node Page => page;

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

    /// as it stands, without a term
    public void SetTitleText(string title) => page.Title = title;

    public void SetMessageText(string message) => this.message.Text = message;

    /// from (0, 0) at the upper left to (1, 1)
    public void SetMessageAlignment(Vec2 alignment) => message.Align = alignment;

    /// Shows a thing above the message, only to look at. The notice keeps it.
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
