using System.Text.RegularExpressions;

namespace MorvellanUI;

/// <summary>Asks for one line of text. The answer is that text, or null if there is none.</summary>
[Popup("InputField")]
public sealed class PopupInputField : PopupBase<string?>
{
    const string NotKorean =
            @"[^0-9a-zA-Zㄱ-ㅎㅏ-ㅣ가-힣\u318D\u119E\u11A2\u2022\u2025\u00B7\uFE55]",
        NotThai = @"[^0-9a-zA-Z\u0E00-\u0E7F]";

    readonly NoticePage page = new();
    readonly Label message = NoticePage.Text(),
        tooLong = NoticePage.Text(28, "PopupMenu/#InputField_TooLong");
    bool isSubmitting;

    public PopupInputField()
        : base(whenDismissed: null)
    {
        page.Body.Add(message);
        page.Body.Add(inputField);
        page.Body.Add(tooLong);
        (tooLong.Colour, tooLong.Active) = (RedInk, false);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
        okButton = page.AddButton("Common/#Confirm", Confirm);
        okButton.Interactable = false;
        inputField.Clean = OnTextChanged;
        inputField.Submitted += Confirm;
    }

    public event Action<string>? OnConfirm;

    [Allows(LayoutFault.Twin, "The hint of a coupon repeats the message")]
    public PaperField inputField { get; } = new() { Size = (680, 88), LetsBackKeyThrough = true };
    public PaperButton okButton { get; }

    /// <summary>A regular expression. Whatever matches it is removed from the entry.</summary>
    public string? FilterPattern { get; set; }

    /// <summary>Acts on a confirmed text. If it returns false, the popup stays open.</summary>
    public Func<string, Task<bool>>? Accepts { get; set; }

    public string PlaceHolderMsg
    {
        set => inputField.Hint.Term = value;
    }

    public int CharacterLimit
    {
        set => inputField.Limit = value;
    }

    protected override Node Page => page;

    /// <summary>
    /// The terms of the texts are the prefix followed by "_Title" and "_Message".
    /// </summary>
    public static PopupInputField Open(string termPrefix) =>
        Open(termPrefix + "_Title", termPrefix + "_Message");

    public static PopupInputField Open(string titleTerm, string messageTerm)
    {
        var popup = ViewManager.Show<PopupInputField>();
        (popup.page.TitleTerm, popup.message.Term) = (titleTerm, messageTerm);
        return popup;
    }

    /// <summary>Says how much there is of the goods that the button asks for.</summary>
    public void ShowBalance(string goods) => page.Body.Add(new Balances([goods]));

    /// <summary>
    /// Keeps the letters that nicknames may have in a region, if it limits them. The message names them
    /// with the parameter "Letters", which is empty if there is no limit.
    /// </summary>
    public void ApplyFilterPatternNickname(EServiceCountries country)
    {
        (FilterPattern, string letters) = country switch
        {
            EServiceCountries.KR_TEST or EServiceCountries.KR => (
                NotKorean,
                "{[PopupUserInfo/#Letters_KR]}"
            ),
            EServiceCountries.TH => (NotThai, "{[PopupUserInfo/#Letters_TH]}"),
            _ => (FilterPattern, ""),
        };
        TextParameters.On(this).Set("Letters", letters);
    }

    /// <summary>
    /// Returns the text without what the filter removes. The button follows the text as it was typed.
    /// </summary>
    string OnTextChanged(string text)
    {
        okButton.Interactable = text != "";
        return FilterPattern == null ? text : Regex.Replace(text, FilterPattern, "");
    }

    public void Confirm() => Submit(inputField.Text).Forget();

    protected override void OnStart() => inputField.Focus();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        tooLong.Set("LIMIT", $"{inputField.Limit}");
        tooLong.Active = inputField.IsShortened;
    }

    async Task Submit(string text)
    {
        if (text == "" || !IsShown || isSubmitting)
            return;
        isSubmitting = true;
        try
        {
            if (Accepts != null && !await Accepts(text))
            {
                // A refusal is explained above this popup.
                await Frames.Until(() => ViewManager.IsInFront(this), UntilHidden);
                inputField.Focus();
                return;
            }
            OnConfirm?.Invoke(text);
            Reply(text);
        }
        finally
        {
            isSubmitting = false;
        }
    }
}
