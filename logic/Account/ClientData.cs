namespace MorvellanLogic;

/// <summary>
/// The client's copy of the signed-in account. It follows the server through listeners and is never
/// changed by guesswork: when a call returns, its changes are here already. While nobody is signed
/// in, everything reads as empty and reports go nowhere.
/// </summary>
public static partial class ClientData
{
    sealed partial class State : IDisposable
    {
        public bool IsInitalized;
        public UserData User = new();
        public readonly GlobalUserDataStruct Documents = new();

        /// <summary>
        /// The followed children of the user's node, and the followed global nodes.
        /// </summary>
        public readonly Dictionary<string, Snapshot> Nodes = [];

        /// <summary>
        /// Values that this client has written. They hold without waiting for the server.
        /// </summary>
        public readonly Dictionary<string, Snapshot> Written = [];
        public readonly Dictionary<string, IDisposable> Listeners = [];
        public List<ReceiveNoticeData> Presents = [];
        public DateTime LastWatchAds = WallClock.Now;

        public void Dispose()
        {
            foreach (var listener in Listeners.Values)
                listener.Dispose();
        }
    }

    static State Current => AccountState.Current.Get<State>();

    /// <summary>Read once at start-up and shared by all accounts.</summary>
    public static RemoteSettings RemoteSettings { get; set; } = new();

    public static bool IsInitalized => Current.IsInitalized;
    public static UserData MyUserData => Current.User;
    public static GlobalUserDataStruct globalUserData => Current.Documents;

    /// <summary>The local time of the last rewarded advert, or of the sign-in.</summary>
    public static DateTime LastWatchAds
    {
        get => Current.LastWatchAds;
        set => Current.LastWatchAds = value;
    }

    /// <summary>
    /// The node at a path below the user's node. Its first segment must be a followed one.
    /// </summary>
    public static Snapshot Node(string path)
    {
        if (Current.Written.TryGetValue(path, out var written))
            return written;
        string[] parts = path.Split('/', 2);
        var top = Current.Nodes.GetValueOrDefault(parts[0]) ?? Snapshot.Missing;
        return parts is [_, var below] ? top[below] : top;
    }

    /// <summary>
    /// Loads the account of the user who has signed in. If anything fails, this throws, the account
    /// stays unloaded and nothing has been written. It can then be called again.
    /// </summary>
    public static async Task Init()
    {
        var account = Current;
        account.IsInitalized = false;
        try
        {
            if (await FirebaseDatabase.SendLogin() != 0)
                throw new ServerException(ServerError.Internal, "the login was refused");
            Log.Info($"ClientData - Init - Started ID:{FirebaseAuth.UserId}");
            account.User = await FirebaseDatabase.ReadUserData();
            // The server's calendar decides which pass is followed.
            account.Nodes["GlobalVariables"] = await FirebaseDatabase.GetValue("GlobalVariables");
            InitCallbacks();
            Log.Info("ClientData - Init - InitUserDataByFirebase - Start");
            Log.Info("ClientData - Init - InitUserDataByFirebase - UserData Request Start");
            // Each answer comes after the first deliveries of the listeners registered before it.
            var node = await FirebaseDatabase.GetValue(FirebaseDatabase.GetUserPath());
            await FirebaseDatabase.GetValue("GlobalVariables/Season");
            if (account != Current)
                throw new OperationCanceledException();
            Log.Info("ClientData - Init - InitUserDataByFirebase - UserData Request End");
            Log.Info("ClientData - Init - InitUserDataByFirebase - UserData Paring Start");
            ReadOnce(node);
            Log.Info("ClientData - Init - InitUserDataByFirebase - UserData Paring End");
        }
        catch
        {
            account.Dispose();
            throw;
        }
        SaveManager.UserCode = account.User.code;
        account.HalfDay = FirebaseApp.Calendar.HalfDay(WallClock.UtcNow);
        account.IsInitalized = true;
        Log.Info("ClientData - Init - InitUserDataByFirebase - Finished");
    }

    /// <summary>Reads the user record again. If that fails, the earlier record stays.</summary>
    public static async Task<bool> ReloadUserData()
    {
        var account = Current;
        try
        {
            account.User = await FirebaseDatabase.ReadUserData();
            Log.Info("End ReadUserData");
            return true;
        }
        catch (Exception error) when (error is ServerException or InvalidDataException)
        {
            Log.Warning($"Failed To Load UserData: {error.Message}");
            return false;
        }
    }

    /// <summary>Ends the sign-in. Nothing of the account, its run or its fight is left.</summary>
    public static void Logout()
    {
        ReportingQuests();
        FirebaseAuth.Logout();
    }

    /// <summary>Like <see cref="Logout"/>, but the device can sign in again without a password.</summary>
    public static void Leave()
    {
        ReportingQuests();
        FirebaseAuth.Leave();
    }

    static void ReadOnce(Snapshot node)
    {
        (Current.EventSels.Encoded, Current.EnemyMeet.Encoded, Current.EnemyKill.Encoded) = (
            node["eventSels"].Ints,
            node["enemyMeet"].Ints,
            node["enemyKill"].Ints
        );
        var achievements = node["achieves"]
            .Children.Where(item => int.TryParse(item.Key, out _))
            .ToDictionary(item => int.Parse(item.Key));
        AchievementManager.SetData(
            achievements.ToDictionary(item => item.Key, item => item.Value["value"].Int ?? 0),
            achievements.ToDictionary(
                item => item.Key,
                item => AchievementManager.CountClaimed(item.Value)
            )
        );
        if (!node["isNewUser"].Exists)
            SetIsNewUser(true);
        (string Name, object Value)[] firstValues =
        [
            ("NoAds", false),
            ("exp", 0),
            ("country", MyUserData.country),
        ];
        foreach (var (name, value) in firstValues)
            if (!node[name].Exists && value is not "")
                FirebaseDatabase.SetUserValue(name, value);
    }

    static void Write(string path, object value)
    {
        Current.Written[path] = new(path, Json.From(value));
        FirebaseDatabase.SetUserValue(path, value);
    }
}

public sealed class RemoteSettings
{
    public float EasyModeFirstStageRate = -.4f;
    public float[] EasyModeActRate = [0, .16f, .11f, .05f, .05f];

    /// <summary>The menu offers these pages only if the operator has named them.</summary>
    public string CommunityChatUrl = "",
        CommunityForumUrl = "";

    /// <summary>Where a new version is offered, or empty.</summary>
    public string StorePageUrl = "";
}

/// <summary>The account's documents. Screens edit the pages in place and then save them.</summary>
public sealed class GlobalUserDataStruct
{
    public UserRuneData userRuneData = new(Snapshot.Missing);
    public UserSpellData userSpellData = new(Snapshot.Missing);
    public UserBanData userBanData = new(Snapshot.Missing);
    public UserSnackData userSnackData = new(Snapshot.Missing);
    public UserQuestData userQuestData = new(Snapshot.Missing);
    public UserPlayPassData userPlayPassData = new(0, Snapshot.Missing);
}
