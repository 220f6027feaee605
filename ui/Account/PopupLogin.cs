using static MorvellanLogic.FirebaseAuth;

namespace MorvellanUI;

/// <summary>
/// The ways to sign in, with the device's own account first, and the choices that come before a
/// sign-in. The answer is the way to take, or None.
/// </summary>
[Popup("Login")]
public sealed partial class PopupLogin : PopupBase<ELoginType>
{
    /// <summary>
    /// Shows the buttons for the account that the device holds in the current region.
    /// </summary>
    public void UpdateButtons()
    {
        var user = CurrentUser;
        bool isGuest = user is { IsAnonymous: true };
        resume.Active = user != null;
        resume.Note = "";
        (address.Active, address.Text) = (
            user?.Email != null,
            "EMAIL: " + Markup.Escape(user?.Email ?? "")
        );
        guest.Active = !isGuest;
        guest.Paper = user == null ? ButtonPaper.Lamp : ButtonPaper.Page;
        link.Active = isGuest;
        if (user != null)
            ShowIdentity(user).Forget();
    }

    protected override void OnCreate()
    {
        resume.Clicked += () => Reply(MainView.DeviceLoginType);
        guest.Clicked += () => Reply(ELoginType.Anonymous);
        email.Clicked += () => OnPassword().Forget();
        link.Clicked += () => OnLink().Forget();
        regionDropdown.OnRegionChangeCompleted += UpdateButtons;
        autoLoginToggle.SetQuietly(SettingSaveClass.Instance is not { autoLogin: false });
        autoLoginToggle.Changed += OnCheckBoxChanged;
    }

    static void OnCheckBoxChanged(bool isOn)
    {
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        SettingSaveClass.Instance?.autoLogin = isOn;
        SettingSaveClass.Save();
    }

    async Task OnPassword()
    {
        var sheet = ViewManager.Show<PopupEmailLogin>();
        sheet.ReplacesGuest = CurrentUser is { IsAnonymous: true };
        if (await sheet.Answer(UntilHidden))
            Reply(ELoginType.AlreadyLogined);
    }

    async Task OnLink()
    {
        if (await ViewManager.Show<PopupAccountConversion>().Answer(UntilHidden))
            UpdateButtons();
    }

    async Task ShowIdentity(BackendUser user)
    {
        string path = $"users/{FirebaseDatabase.ID_PREFIX}{user.Id}";
        loginInfoProgress.StartProgress();
        try
        {
            var name = await FirebaseDatabase.GetValue(path + "/nickName");
            var code = await FirebaseDatabase.GetValue(path + "/Code");
            if (IsShown && user == CurrentUser && name.Exists)
                resume.Note = $"ID: {Markup.Escape(name.Text ?? "")} | {code.Whole}";
        }
        catch (ServerException error)
        {
            Log.Error($"Login User Info Patch Error: {error.Message}");
        }
        loginInfoProgress.StopProgress();
    }
}
