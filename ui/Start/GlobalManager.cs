using System.Text;

namespace MorvellanUI;

/// <summary>
/// Lives as long as the program. Records the log, reaches the server at start-up, and keeps the
/// game from signing in until the server has accepted its version.
/// </summary>
public sealed class GlobalManager : Component
{
    public const string LunarNewYear = "Event_LunarNewYear";

    readonly LogBook logs = new();
    Task? starting;

    /// <summary>Raised each time that <see cref="currentEvents"/> has changed.</summary>
    public static event Action? OnEventChanged;

    public static GlobalManager? Instance => Only<GlobalManager>.Instance;

    /// <summary>The names of the seasonal events that are running.</summary>
    public List<string> currentEvents { get; } = [];

    /// <summary>Whether the start sequence has succeeded.</summary>
    public bool Initialized => starting is { IsCompletedSuccessfully: true };

    /// <summary>Whether this is the first launch on this device.</summary>
    public bool firstOpen { get; set; } = true;

    public string minimumVersion { get; private set; } = "1.0.0";
    public string latestVersion { get; private set; } = "1.0.0";
    public bool IsLatestVersion => !IsOlderThan(latestVersion);

    public string GetLogsInString() => logs.ToString();

    public byte[] GetLogsInBytes() => Encoding.UTF8.GetBytes(GetLogsInString());

    /// <summary>Runs the start sequence, unless it is running or has succeeded.</summary>
    public Task InitApplication() =>
        starting is null or { IsFaulted: true } ? starting = RunStartSequence() : starting;

    /// <summary>Adds the event that the server has switched on.</summary>
    public async Task InitCurrentEvents()
    {
        if (
            IsServedInKorea
            && (await FirebaseDatabase.GetValue($"GlobalVariables/Events/{LunarNewYear}")).Flag
                == true
            && !currentEvents.Contains(LunarNewYear)
        )
            currentEvents.Add(LunarNewYear);
        OnEventChanged?.Invoke();
    }

    public void InitCurrentEventsByClient()
    {
        var koreanTime = WallClock.UtcNow.AddHours(9);
        currentEvents.Clear();
        if (
            IsServedInKorea
            && koreanTime >= new DateTime(2022, 1, 29)
            && koreanTime < new DateTime(2022, 2, 3)
        )
            currentEvents.Add(LunarNewYear);
        OnEventChanged?.Invoke();
    }

    /// <summary>Asks before quitting from the title or the lobby. Does nothing in a run.</summary>
    public static void ExitGame()
    {
        if (ViewManager.Instance is not { } views)
            return;
        if (views.IsViewEnabled("MainView") || views.IsViewEnabled("LobbyView"))
            AskToQuit();
        else if (views.IsViewEnabled("PrologueView") && !PlayManager.IsInGame)
            views.GoToLobbyView();
    }

    static bool IsServedInKorea =>
        FirebaseApp.serverCountry is EServiceCountries.KR or EServiceCountries.KR_TEST;

    static bool IsOlderThan(string version) =>
        Version.Parse(Desktop.Version) < Version.Parse(version);

    protected override void OnCreate()
    {
        Only<GlobalManager>.KeepNewest(this);
        MorvellanGameUtil.GetAllCountries = Countries.GetAllCountries;
    }

    protected override void OnDestroy() => logs.Dispose();

    static void AskToQuit()
    {
        var question = PopupYesNo.Open("PopupMenu/#YesNo_ExitGame");
        (question.OkTerm, question.CancelTerm) = ("ViewMain/#Quit", "PopupMenu/#KeepPlaying");
        question.onConfirm += _ =>
        {
            Analytics.LogEvent("c_Menu_ExitGame");
            MorvellanCoreUtil.ApplicationQuit();
        };
    }

    async Task RunStartSequence()
    {
        // The title's first frame must not compete with the warm-up.
        await Frames.Until(() => Clock.Frame > 1, Gone);
        await WarmUp.Finished;
        Log.Info("OS: " + Environment.OSVersion);
        new RegionDropdown().InitByDeviceRegion();
        InitCurrentEventsByClient();
        Log.Info("Location Confirmed");
        const string fetching = "MainView - Start - FirebaseDatabase Fetching ";
        Log.Info(fetching + "GlobalSettings Start");
        ClientData.RemoteSettings = ParseSettings(await ReadGlobal("GlobalSettings"));
        Log.Info(fetching + "GlobalSettings End");
        Log.Info(fetching + "ClientVersion Start");
        var versions = await ReadGlobal("LatestVersion");
        Log.Info(fetching + "ClientVersion End");
        Log.Info("MainView - Start - FirebaseDatabase Client Version Check");
        CheckClientVersion(versions);
    }

    internal static Task<Snapshot> ReadGlobal(string node) =>
        FirebaseDatabase.GetValue(node, FirebaseApp.GetGlobalProjectId());

    static RemoteSettings ParseSettings(Snapshot node)
    {
        var settings = new RemoteSettings();
        settings.EasyModeFirstStageRate = Rate(node[nameof(settings.EasyModeFirstStageRate)]);
        var acts = node[nameof(settings.EasyModeActRate)];
        for (int act = 0; act < settings.EasyModeActRate.Length; act++)
            settings.EasyModeActRate[act] = Rate(acts[$"{act}"]);
        settings.CommunityChatUrl = node[nameof(settings.CommunityChatUrl)].Text ?? "";
        settings.CommunityForumUrl = node[nameof(settings.CommunityForumUrl)].Text ?? "";
        settings.StorePageUrl = node[nameof(settings.StorePageUrl)].Text ?? "";
        return settings;

        static float Rate(Snapshot value) =>
            (float?)value.Number
            ?? throw new InvalidDataException($"The server has no {value.Key} of the easy mode.");
    }

    void CheckClientVersion(Snapshot versions)
    {
        minimumVersion = Read("AndroidMinimumVersion");
        latestVersion = Read("AndroidLatestVersion");
        Log.Info($"This client {Desktop.Version}, Minimum Version {minimumVersion}.");
        if (IsOlderThan(minimumVersion))
        {
            Log.Info(
                $"This client {Desktop.Version} is older than Minimum Version {minimumVersion}."
            );
            TopView.RequireUpdate(minimumVersion);
            throw new OperationCanceledException("VersionIsLowerThanMinimumVersion");
        }
        Log.Info("This client is newer than Minimum Version");

        string Read(string name) =>
            $"{versions[name].Value}" is var version && Version.TryParse(version, out _)
                ? version
                : throw new InvalidDataException($"The server has no {name}.");
    }
}
