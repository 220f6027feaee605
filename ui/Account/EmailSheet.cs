namespace MorvellanUI;

/// <summary>
/// Asks for an address and a password. The answer is whether the server took them.
/// </summary>
public abstract class EmailSheet : PopupBase<bool>
{
    const int MaxLength = 200;

    protected readonly NoticePage page = new();
    readonly PaperField email = Field("Account/#Email"),
        password = Field("Account/#Password");
    readonly Label refusal = NoticePage.Text(30);

    protected EmailSheet(string termPrefix)
        : base(whenDismissed: false)
    {
        page.TitleTerm = termPrefix + "_Title";
        (password.IsSecret, email.Next, password.Next) = (true, password, email);
        (refusal.Colour, refusal.Active) = (Rgb(0xb3261a), false);
        foreach (
            var node in (Node[])
                [NoticePage.Text(term: termPrefix + "_Message"), email, password, refusal]
        )
            page.Body.Add(node);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
        page.AddButton(termPrefix + "_Confirm", () => Submit().Forget());
        email.Submitted += password.Focus;
        password.Submitted += () => Submit().Forget();
    }

    protected override Node Page => page;

    protected string Email => email.Text.Trim();
    protected string Password => password.Text;

    protected abstract Task Submit();

    /// <summary>
    /// Sends a request behind the blocker. The sheet stays open and explains a refusal.
    /// </summary>
    protected async Task<bool> Send(Func<Task> request)
    {
        using var _ = TopView.Block();
        refusal.Active = false;
        if (await PopupRetry.FailureOf(request, UntilHidden) is not { } failure)
            return true;
        string term = $"Account/#Refused_{(failure as ServerException)?.Code}";
        (refusal.Term, refusal.Active) = (Terms.Has(term) ? term : "Account/#Refused", true);
        return false;
    }

    protected override void OnStart() => email.Focus();

    static PaperField Field(string hintTerm) =>
        new()
        {
            Size = (680, 88),
            Limit = MaxLength,
            Hint = { Term = hintTerm },
        };
}

/// <summary>Signs in with an address and a password, or creates an account with them.</summary>
[Popup("EmailLogin")]
public sealed class PopupEmailLogin() : EmailSheet("Account/#EmailLogin")
{
    /// <summary>
    /// Whether the device has a guest account, which cannot be reached again after this sign-in.
    /// </summary>
    public bool ReplacesGuest { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        // A guest gets an account by linking, which keeps the progress.
        if (ReplacesGuest)
            return;
        var create = new PaperButton
        {
            Size = (680, 88),
            Paper = ButtonPaper.Night,
            TextSize = 34,
            Term = "Account/#Create",
        };
        page.Body.Add(create).Clicked += () => Enter(FirebaseAuth.CreateUser).Forget();
    }

    protected override async Task Submit()
    {
        if (!ReplacesGuest || await ConfirmLeavingGuest())
            await Enter(
                (email, password) =>
                    FirebaseAuth.Login(FirebaseAuth.ELoginType.Password, email, password)
            );
    }

    Task<bool> ConfirmLeavingGuest()
    {
        var question = PopupYesNo.Open("Account/#LeaveGuest");
        (question.OkTerm, question.CancelTerm) = (
            "Account/#EmailLogin_Confirm",
            "Account/#KeepGuest"
        );
        return question.IsConfirmed(UntilHidden);
    }

    async Task Enter(Func<string, string, Task> signIn)
    {
        if (await Send(() => signIn(Email, Password)))
            Reply(true);
    }
}

/// <summary>Gives the guest account an address and a password, and keeps its progress.</summary>
[Popup("AccountConversion")]
public sealed class PopupAccountConversion() : EmailSheet("Account/#Link")
{
    const string Notice = "PopupNotice/#Notice_AccountConversion";

    protected override async Task Submit()
    {
        var result = (IsLinked: false, Term: "");
        if (!await Send(async () => result = await FirebaseAuth.Link(Email, Password)))
            return;
        Log.Info($"OnConversion{(result.IsLinked ? "Success" : "Failure")} : {result.Term}");
        var notice = ViewManager.Show<PopupNotice>();
        notice.SetTitle(Notice + (result.IsLinked ? "SuccessTitle" : "FailedTitle"));
        notice.SetMessage(result.Term, ("EMAIL", Markup.Escape(Email)));
        if (result.IsLinked)
            Reply(true);
    }
}
