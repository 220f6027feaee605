namespace MorvellanLogic;

/// <summary>
/// Chooses the server of the player's region, and keeps one client for each project.
/// </summary>
public static class FirebaseApp
{
    /// <summary>The environment variable that points the game at a host.</summary>
    public const string HostVariable = "MORVELLAN_SERVER";

    const string Embedded = "embedded:";

    static readonly Dictionary<string, string> location = new()
    {
        ["morvellan-dev"] = "asia-northeast3",
        ["morvellan-live"] = "asia-northeast3",
        ["morvellan-live-uk"] = "europe-west2",
        ["morvellan-live-de"] = "europe-west1",
        ["morvellan-live-fr"] = "europe-west1",
        ["morvellan-live-es"] = "europe-west1",
        ["morvellan-live-tw"] = "asia-east1",
        ["morvellan-live-jp"] = "asia-northeast1",
        ["morvellan-live-us"] = "us-central1",
        ["morvellan-live-au"] = "australia-southeast1",
        ["morvellan-live-th"] = "asia-southeast1",
    };

    /// <summary>Outlasts a sign-in, and ends with <see cref="Dispose"/>.</summary>
    sealed class Connections
    {
        public readonly Dictionary<string, (IServerLink Link, Backend Client)> ByProject = [];
        public EServiceCountries Country = EServiceCountries.KR;
    }

    static Connections connections = new();

    static readonly Lazy<RegionSetting> regions = new(() =>
        Tables.Load<RegionSetting>("server/regions")
    );

    /// <summary>The connection to the player's server was lost (false) or is back (true).</summary>
    public static event Action<bool>? OnConnectionChanged;

    /// <summary>
    /// The account has been opened or deleted on another device. Raised for everything that follows it.
    /// </summary>
    public static event Action<ServerException>? OnAccountLost;

    public static RegionSetting.RegionSettingMap regionSettingMap => regions.Value.regionSetting;
    public static EServiceCountries serverCountry => connections.Country;

    /// <summary>
    /// The calendar of the server that the player is signed in with. A host chooses its location.
    /// </summary>
    public static GameCalendar Calendar =>
        new(
            ClientData.Node(GameCalendar.LocationNode).Text
                ?? GetFirebaseLocation(GetFirebaseProjectId())
        );

    /// <summary>The server inside the game, or null if the region's server is a host.</summary>
    public static EmbeddedLink? EmbeddedServer => Open(GetFirebaseProjectId()).Link as EmbeddedLink;

    public static void SetFirebaseProject(EServiceCountries country)
    {
        if (!regionSettingMap.ContainsKey(country))
            throw new ArgumentException($"There is no region {country}.");
        Log.Info($"SetFirebaseProject: {country}");
        connections.Country = country;
    }

    public static string GetGlobalProjectId() => "morvellan-live";

    public static string GetFirebaseProjectId() => regionSettingMap[serverCountry].fbProjectId;

    /// <summary>An empty or unknown project gives the location of the current one.</summary>
    public static string GetFirebaseLocation(string projectId = "")
    {
        if (location.TryGetValue(projectId, out string? known))
            return known;
        if (projectId != "")
            Log.Error("failed to get location from projectId: " + projectId);
        Log.Info("FirebaseProject GetFirebaseProjectId: " + GetFirebaseProjectId());
        return location[GetFirebaseProjectId()];
    }

    public static string GetFirebaseGlobalLocation() => GetFirebaseLocation(GetGlobalProjectId());

    /// <summary>An empty or unknown nation gives the current project.</summary>
    public static string GetProjectIdByNation(string? nation)
    {
        if (string.IsNullOrEmpty(nation))
            return GetFirebaseProjectId();
        var country = RegionSetting.RegionInfo.ConvertStringToServiceCountry(nation);
        if (regionSettingMap.TryGetValue(country, out var region))
            return region.fbProjectId;
        Log.Error($"failed to get projectId. nation code: {nation}, country: {country}");
        return GetFirebaseProjectId();
    }

    public static TimeSpan GetUtcOffsetWithDst(DateTime utcDate) =>
        GetUtcOffsetWithDst(GetFirebaseLocation(GetFirebaseProjectId()), utcDate);

    public static TimeSpan GetUtcOffsetWithDst(string location, DateTime utcDate) =>
        GameCalendar.UtcOffset(location, utcDate);

    /// <summary>
    /// The client of a project. An empty or unknown one gives the current project's. Call it on the
    /// main thread.
    /// </summary>
    public static Backend GetAppInstance(string projectId = "")
    {
        string current = GetFirebaseProjectId();
        if (
            projectId == ""
            || projectId == current
            || regionSettingMap.Values.Any(region => region.fbProjectId == projectId)
        )
            return Open(projectId == "" ? current : projectId).Client;
        Log.Error("failed to get FirebaseApp instance from projectId: " + projectId);
        return Open(current).Client;
    }

    /// <summary>
    /// Lets the current project be served through this link, such as a server in memory.
    /// </summary>
    public static void Connect(IServerLink link)
    {
        Dispose();
        Add(GetFirebaseProjectId(), link);
    }

    /// <summary>
    /// Closes all connections. An embedded server first finishes what it has been sent.
    /// </summary>
    public static void Dispose()
    {
        if (connections.ByProject.Count > 0)
            Log.Info("OnDestroy: Dispose Firebase App");
        foreach (var (link, client) in connections.ByProject.Values)
        {
            client.Dispose();
            (link as EmbeddedLink)?.Dispose();
        }
        connections = new();
    }

    static string AddressOf(string projectId) =>
        Environment.GetEnvironmentVariable(HostVariable) is { Length: > 0 } host
            ? host
            : regionSettingMap
                .Values.First(region => region.fbProjectId == projectId)
                .fbDatabaseUrl;

    static (IServerLink Link, Backend Client) Open(string projectId)
    {
        if (connections.ByProject.TryGetValue(projectId, out var open))
            return open;
        string address = AddressOf(projectId);
        if (address != Embedded)
            return Uri.TryCreate(address, UriKind.Absolute, out var host)
                ? Add(projectId, new HostLink(host))
                : throw new ServerException(ServerError.Unavailable, $"{address} is no address");
        var options = new ServerOptions
        {
            File = Path.Combine(UserFolder.Path, projectId + ".db"),
            Clock = WallClock.Provider,
            Location = GetFirebaseLocation(projectId),
            Nation = $"{serverCountry}",
            Failed = Log.Exception,
        };
        return Add(projectId, new EmbeddedLink(options));
    }

    static (IServerLink, Backend) Add(string projectId, IServerLink link)
    {
        // Each server has its own session, so that a token is never shown to another one.
        string host = AddressOf(projectId) is not Embedded and var address
            ? "-" + Uri.EscapeDataString(address)
            : "";
        string sessionFile = Path.Combine(UserFolder.Path, $"{projectId}{host}.session");
        Log.Info($"create FirebaseApp: {serverCountry}, pid: {projectId}");
        var client = new Backend(link, Frames.Context, sessionFile);
        client.ListenerFailed += OnListenerFailed;
        client.ConnectionChanged += isConnected => OnConnectionChanged?.Invoke(isConnected);
        return connections.ByProject[projectId] = (link, client);
    }

    static void OnListenerFailed(Exception error)
    {
        if (
            error is ServerException
            {
                Code: ServerError.OpenedElsewhere or ServerError.AccountDeleted
            } loss
        )
            OnAccountLost?.Invoke(loss);
        else
            Log.Exception(error);
    }
}
