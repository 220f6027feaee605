namespace MorvellanUI;

/// <summary>
/// Loads the account at a login and looks after it from then on: lets it tick, charges its stones,
/// tells the player when its server is away, and sends what is left when the program ends.
/// </summary>
/// <param name="folderClaim">Is released once the last file has been written.</param>
public sealed class AccountSession(IDisposable? folderClaim) : Component
{
    sealed class State
    {
        public bool IsLoggedIn;
        public double NextCharge;

        /// <summary>Why another device has taken the account away, or null.</summary>
        public ServerException? Loss;
    }

    /// <summary>
    /// Cancelled when the server may be back. Null while it answers and is open.
    /// </summary>
    CancellationTokenSource? outage;

    /// <summary>Whether the whole login sequence has succeeded for the current account.</summary>
    public static bool IsLoggedIn => Current.IsLoggedIn;

    static State Current => AccountState.Current.Get<State>();

    /// <summary>
    /// Signs in and loads the account with its saved runs. Throws if a step fails, and can then be
    /// called again.
    /// </summary>
    public static async Task Login(FirebaseAuth.ELoginType type)
    {
        await GlobalManager.Instance!.InitApplication();
        Log.Info($"Login - Login call {type}");
        ClientData.ReportingQuests();
        await FirebaseAuth.Login(type);
        await CheckServerMaintenance();
        await LoadAccount();
        await IAPManager.InitializeIAP();
        UserNoticeCheckSaveClass.Load();
        Log.Info("Login - Load User Game Data");
        PlayManager.Init();
        UnlockManager.Init(await ClientData.LoadUnlock());
        RankManager.ResetTable();
        LobbyView.Renew();
        Log.Info("Login - Analytics Login Start");
        Analytics.Login();
        Log.Info("Login - Analytics Login Finished");
        (Current.IsLoggedIn, Current.NextCharge) = (true, Clock.RealNow);
        Log.Info("Login - Finished");
    }

    protected override void OnEnable()
    {
        Watch(typeof(FirebaseApp), nameof(FirebaseApp.OnConnectionChanged), OnConnectionChanged);
        Watch(typeof(ClientData), nameof(ClientData.OnMaintenance), OnMaintenance);
        Watch(typeof(FirebaseApp), nameof(FirebaseApp.OnAccountLost), OnAccountLost);
        Watch(typeof(ServerCall), nameof(ServerCall.AccountUnknown), FollowServer);
        Watch(typeof(FirebaseAuth), nameof(FirebaseAuth.onLogout), OnLogout);
    }

    protected override void OnUpdate()
    {
        if (IsLoggedIn && Current.Loss is { } loss)
            Stop(loss);
        ClientData.Tick();
        if (IsLoggedIn && Clock.RealNow >= Current.NextCharge)
            ChargeStones();
    }

    protected override void OnDestroy()
    {
        ClientData.FinishSaving();
        if (IsLoggedIn)
        {
            ClientData.ReportingQuests();
            FirebaseApp.GetAppInstance().WaitForAnswers(TimeSpan.FromSeconds(2));
        }
        FirebaseApp.Dispose();
        folderClaim?.Dispose();
    }

    /// <summary>Throws unless the server is open and knows the account.</summary>
    static async Task CheckAccount()
    {
        using var _ = TopView.Block();
        await FirebaseFunc.ChargeStones();
    }

    /// <summary>Closes the game until the operator has opened the server again.</summary>
    static async Task CheckServerMaintenance()
    {
        var maintenance = await GlobalManager.ReadGlobal("GlobalVariables/ServerMaintenance");
        if (maintenance["IsUnderMaintenance"].Flag == null)
            throw new InvalidDataException("The server doesn't say whether it is open.");
        if (!Maintenance.IsOnFor(FirebaseAuth.UserId, maintenance.Value))
            return;
        await TopView.QuitForMaintenance(ClientData.GetMaintenanceEnd(maintenance), alpha: .7f);
        throw new OperationCanceledException("InServerMaintenance");
    }

    /// <summary>
    /// Closes the game if the server has raised its lowest version since the start sequence, which
    /// explains that after the next launch.
    /// </summary>
    static async Task LoadAccount()
    {
        try
        {
            await ClientData.Init();
        }
        catch (ServerException error) when (error.Code == ServerError.OutdatedVersion)
        {
            await TopView.ShowInvalidClient();
            throw new OperationCanceledException("InvalidClient");
        }
    }

    /// <summary>
    /// A second late, so that they have grown on the server too. With a wrong clock they are asked
    /// for as often, but later.
    /// </summary>
    static double WhenStonesHaveGrown() =>
        Clock.RealNow + 1 + ClientData.UntilStonesGrow.TotalSeconds;

    static void ChargeStones()
    {
        Current.NextCharge = WhenStonesHaveGrown();
        FirebaseDatabase.Send(FirebaseFunc.ChargeStones);
    }

    /// <summary>
    /// Ends the game wherever it is, since what it knows of the account is no longer true, and says why
    /// on the title.
    /// </summary>
    static void Stop(ServerException loss)
    {
        PlayManager.Interrupt();
        ClientData.Leave();
        MainView.Instance?.SignInAgain(loss);
    }

    /// <summary>A login that is still under way fails by itself.</summary>
    static void OnAccountLost(ServerException loss) => Current.Loss = loss;

    static void OnLogout()
    {
        PlayManager.ExitGame(goToLobby: false);
        SettingSaveClass.Save();
        ViewManager.Instance?.ClearQueue();
        ViewManager.Instance?.GoToMainView();
    }

    static void OnMaintenance(string? end)
    {
        if (end != null)
            TopView.QuitForMaintenance(end).Forget();
    }

    void OnConnectionChanged(bool isConnected) =>
        FollowServer(isConnected ? null : new(ServerError.Unavailable));

    void FollowServer(ServerException? trouble)
    {
        if (trouble == null)
            outage?.Cancel();
        else
            WaitForServer(trouble).Forget();
    }

    /// <summary>
    /// Keeps a message over the game until the server answers, is open and knows the account, or the
    /// player leaves for the title. The run stays as it is.
    /// </summary>
    async Task WaitForServer(ServerException trouble)
    {
        if (!IsLoggedIn || outage != null)
            return;
        for (Exception? failure = trouble; failure != null && IsLoggedIn; )
        {
            using (outage = CancellationTokenSource.CreateLinkedTokenSource(Gone))
            {
                var popup = PopupRetry.Open(failure, isInSession: true);
                using (outage.Token.Register(() => popup.Hide()))
                    await popup.Closed(Gone);
                if (IsLoggedIn)
                    failure = await PopupRetry.FailureOf(CheckAccount, Gone);
            }
        }
        outage = null;
        if (IsLoggedIn)
            await IAPManager.InitializeIAP();
    }
}
