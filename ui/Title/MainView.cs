using static MorvellanLogic.FirebaseAuth;

namespace MorvellanUI;

/// <summary>The title screen: a book that opens once a click has signed the player in.</summary>
public sealed partial class MainView : View
{
    const float OpeningSeconds = 1.1f;

    readonly AudioSource loading = new() { Clip = Sounds.Loading, Loop = true };
    Tween? opening;
    bool going,
        hasAutoLoginFailed;

    public static MainView? Instance => Only<MainView>.Instance;

    /// <summary>Raised when the player is logged in and the book has opened.</summary>
    public event Action? Entered;

    /// <summary>
    /// The way to sign in the account that this device holds, or else a new guest.
    /// </summary>
    public static ELoginType DeviceLoginType =>
        CurrentUser is { IsAnonymous: false } ? ELoginType.AlreadyLogined : ELoginType.Anonymous;

    /// <summary>
    /// After a failure the player chooses how to sign in. The setting is kept for the next start.
    /// </summary>
    bool SignsInAutomatically =>
        !hasAutoLoginFailed && SettingSaveClass.Instance is not { autoLogin: false };

    /// <summary>The start-up or a login. Each replaces the one before, with its messages.</summary>
    Flow Entering => field ??= new(this);

    /// <summary>
    /// Opens the device's account again after the game has lost it, once the player has read why. The
    /// sign-in itself tells of a deleted account.
    /// </summary>
    public void SignInAgain(ServerException loss)
    {
        Enter(SignIn).Forget();

        async Task<bool> SignIn()
        {
            var stop = Entering.Token;
            // The popup blurs the title as it is now, while the light of the last entry still fades.
            await Frames.Until(() => !going, stop);
            return (
                    loss.Code == ServerError.AccountDeleted
                    || await PopupRetry.Open(loss, isInSession: true).Answer(stop)
                ) && await LoginProcess(asksHow: false, stop);
        }
    }

    public override bool OnBack()
    {
        if (!going)
            GlobalManager.ExitGame();
        return true;
    }

    protected override void OnCreate()
    {
        Only<MainView>.KeepFirst(this);
        start.Clicked += () => StartLogin(asksHow: !SignsInAutomatically);
        accountButton.Clicked += () => StartLogin(asksHow: true);
        languageButton.Clicked += SelectNextLanguage;
        menuButton.Clicked += TopView.OnClickMenu;
        accountButton.ExplainAside("TitleAccount");
        languageButton.ExplainAside("TitleLanguage");
        menuButton.ExplainAside("TitleMenu");
    }

    protected override void OnEnable() => Watch(typeof(FirebaseAuth), nameof(onLogout), CloseBook);

    protected override void OnStart()
    {
        if (GlobalManager.Instance is { } application)
            Enter(() => StartUp(application, Entering.Token)).Forget();
    }

    protected override Tween Appear(float seconds)
    {
        CloseBook();
        invitation.Alpha = 0;
        // Who is signed in automatically has nothing to click.
        if (!SignsInAutomatically || GlobalManager.Instance is not { Initialized: false })
            Invite();
        return base.Appear(seconds);
    }

    /// <summary>
    /// Closes the book each time the title is shown. The account can also be lost before the title has
    /// gone, while the book opens or the first run is prepared.
    /// </summary>
    void CloseBook()
    {
        opening?.Kill();
        cover.Opening = 0;
        mainBGManager.OpenWormHole = false;
        ShowVersion();
        var sinking = light.Sink(.8f);
        // On the first showing a click is taken at once, and must not be forgotten halfway.
        if (going)
            sinking.Then(() => going = false);
    }

    /// <summary>
    /// Reaches the server while the title can be used, and then signs in the device's account. That
    /// is tried once; after a sign-out the player chooses how to go on.
    /// </summary>
    async Task<bool> StartUp(GlobalManager application, CancellationToken stop) =>
        await PopupRetry.Attempt(application.InitApplication, stop, isInBackground: true)
        && await AutoLogin(stop);

    /// <summary>A device without an account waits for a click, which makes a guest.</summary>
    async Task<bool> AutoLogin(CancellationToken stop)
    {
        // The title has a menu, which the lobby would cover.
        await Frames.Until(() => ViewManager.Instance!.RemainCount == 0, stop);
        if (!SignsInAutomatically || CurrentUser == null)
            return false;
        Log.Info("AutoLogin Called");
        bool isLoggedIn = await LoginProcess(asksHow: false, stop);
        hasAutoLoginFailed = !isLoggedIn;
        return isLoggedIn;
    }

    void StartLogin(bool asksHow)
    {
        if (going)
            return;
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        Enter(() => LoginProcess(asksHow, Entering.Token)).Forget();
    }

    /// <summary>Invites to another click if the book stays closed.</summary>
    async Task Enter(Func<Task<bool>> login)
    {
        if (!await Entering.Run(login))
            Invite();
    }

    void Invite(bool invites = true) => invitation.FadeTo(invites ? 1 : 0, invites ? .8f : .2f);

    async Task<bool> LoginProcess(bool asksHow, CancellationToken stop)
    {
        Log.Info("Login - Button Pressed.");
        Invite(false);
        if (!await PopupRetry.Attempt(GlobalManager.Instance!.InitApplication, stop))
            return false;
        for (; asksHow || !AccountSession.IsLoggedIn; asksHow = !AccountSession.IsLoggedIn)
        {
            var type = asksHow ? await AskLoginType(stop) : DeviceLoginType;
            if (type == ELoginType.None || !await PopupRetry.Attempt(() => Login(type), stop))
                return false;
        }
        // What the login has to tell, such as a damaged save, would vanish with the title.
        await Frames.Next(stop);
        await Frames.Until(() => ViewManager.Instance!.IsPopupQueueEmpty, stop);
        GoToNextView();
        return true;
    }

    /// <summary>
    /// A session that the server no longer knows is no failure, unless it is a guest's: the player is
    /// asked how to sign in.
    /// </summary>
    async Task Login(ELoginType type)
    {
        loading.Output = SoundPlayer.Instance?.UIAudioMixerGroup;
        loading.Play();
        try
        {
            await AccountSession.Login(type);
        }
        catch (ServerException error)
            when (error.Code == ServerError.Unauthenticated && !IsGuestLost)
        {
            AccountState.Reset();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            FirebaseDatabase.Send(OnSendReport);
            throw;
        }
        finally
        {
            loading.Stop();
        }
    }

    /// <summary>Stores the log of a failed login on the player's server.</summary>
    static async Task OnSendReport()
    {
        // By then the log holds the failure.
        await Frames.Next(default);
        try
        {
            await FirebaseCloudStorage.UploadEmergencyLog(GlobalManager.Instance!.GetLogsInBytes());
        }
        catch (ServerException error)
        {
            Log.Warning($"Even failed. {error.Message}");
        }
    }

    static Task<ELoginType> AskLoginType(CancellationToken stop)
    {
        var popup = ViewManager.Show<PopupLogin>();
        popup.UpdateButtons();
        return popup.Answer(stop);
    }

    void GoToNextView()
    {
        going = true;
        ShowVersion();
        Log.Info("Login - GoToLobbyView Start");
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
        if (!ClientData.IsNewUserFirstGame)
            new SceneryView(LobbyPlay.Scenery).PaintAhead(UntilHidden).Forget();
        mainBGManager.OpenWormHole = ClientData.IsDifficultyCleared(5);
        opening = new Sequence()
            .Join(light.Rise(OpeningSeconds))
            .Join(Tween.Run(OpeningSeconds, now => cover.Opening = now, Ease.QuadInOut))
            .OwnedBy(this)
            .Then(() => Entered?.Invoke());
    }

    void ShowVersion() => version.Text = TopView.CodeAndVersionText;

    void SelectNextLanguage()
    {
        var languages = LanguageSetting.languageSetting;
        LanguageSetting.Choose(languages[(LanguageSetting.Current + 1) % languages.Length]);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
    }
}
