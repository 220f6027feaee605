using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace MorvellanLogic;

/// <summary>What a call tells the server about its caller, beside its own parameters.</summary>
public enum Envelope
{
    None,

    /// <summary>"idPrefix" and "uid".</summary>
    User,

    /// <summary>Also "ucode".</summary>
    Code,

    /// <summary>Also "withWeekly". A failure is noted for the operator.</summary>
    Full,
}

/// <summary>
/// The JSON tree and the functions of the player's server. Failures are <see
/// cref="ServerException"/>s.
/// </summary>
public static partial class FirebaseDatabase
{
    public const string ID_PREFIX = "user:";

    /// <summary>The result code of an answer that has none.</summary>
    public const int NoResult = -99;

    sealed class Cache
    {
        public string? DeviceId;
        public readonly Dictionary<string, (string Nickname, string Url)> Profiles = [];
    }

    static Backend Service => FirebaseApp.GetAppInstance();

    public static string userID =>
        FirebaseAuth.UserId ?? throw new ServerException(ServerError.Unauthenticated);

    /// <summary>The signed-in user's code, or 0 until the user's record has been read.</summary>
    public static long code => ClientData.MyUserData.code;

    /// <summary>A random text that stays the same on this device.</summary>
    public static string DeviceId => AccountState.Current.Get<Cache>().DeviceId ??= ReadDeviceId();

    public static string GetUserPath() => $"users/{ID_PREFIX}{userID}";

    public static Task<Snapshot> GetValue(string path, string projectId = "") =>
        FirebaseApp.GetAppInstance(projectId).Get(path);

    /// <summary>Returns whether the value is stored. <see cref="Write"/> throws instead.</summary>
    public static async Task<bool> SetValue(string path, object? value)
    {
        try
        {
            await Write(path, value);
            return true;
        }
        catch (ServerException)
        {
            return false;
        }
    }

    internal static Task Write(string path, object? value) => Service.Set(path, value);

    /// <summary>
    /// Writes below the user's node without waiting. Does nothing while nobody is signed in.
    /// </summary>
    public static void SetUserValue(string path, object? value)
    {
        if (FirebaseAuth.UserId != null)
            Send(() => Write($"{GetUserPath()}/{path}", value));
    }

    /// <summary>
    /// Makes requests in the background, while the player goes on. No input may repeat or contradict
    /// them. If the connection breaks they are sent again, so the server must count them once. A
    /// refusal is only a warning.
    /// </summary>
    public static void Send(Func<Task> requests)
    {
        Watch().Forget();

        async Task Watch()
        {
            Backend.IsPersistent = true;
            try
            {
                await requests();
            }
            catch (ServerException error)
            {
                Log.Warning($"Firebase Database... Fail: {error.Message}");
            }
        }
    }

    /// <summary>
    /// Applies a difference: "+" is a node's new value, "-" removes it, other names are children.
    /// </summary>
    public static async Task SetJObjectDifferenceAsnyc(string path, JsonObject? difference)
    {
        foreach (var (name, value) in difference ?? [])
            if (name == "+")
                await Write(path, value);
            else if (name != "-")
                await SetJObjectDifferenceAsnyc($"{path}/{name}", value?.AsObject());
            else if (!difference!.ContainsKey("+"))
                await Write(path, null);
    }

    /// <summary>
    /// Calls a server function. A refusal is an answer, not a failure.
    /// </summary>
    public static async Task<Snapshot> CallHttpsFunction(
        string name,
        object? parameters = null,
        string? nation = null,
        Envelope envelope = Envelope.Full
    )
    {
        var data = Json.From(parameters)?.AsObject() ?? [];
        try
        {
            if (envelope >= Envelope.User)
                (data["idPrefix"], data["uid"]) = (ID_PREFIX, userID);
            if (envelope >= Envelope.Code)
                data["ucode"] = $"{code}";
            if (envelope == Envelope.Full)
                data["withWeekly"] = true;
            Log.Info("callhttps " + name);
            return new(
                name,
                await FirebaseApp
                    .GetAppInstance(FirebaseApp.GetProjectIdByNation(nation))
                    .Call(name, data)
            );
        }
        catch (ServerException) when (envelope == Envelope.Full)
        {
            // Values may be coupon codes or receipts, so only their names and kinds are reported.
            string text = string.Join(
                ", ",
                data.Select(entry =>
                    $"{entry.Key} {entry.Value?.GetValueKind().ToString() ?? "null"}"
                )
            );
            Analytics.LogEvent(
                "FirebaseCallAsyncError",
                ("params", text[..Math.Min(99, text.Length)])
            );
            throw;
        }
    }

    /// <summary>Calls a function whose answer is only its result code.</summary>
    public static async Task<int> CallForCode(
        string name,
        object? parameters = null,
        Envelope envelope = Envelope.Full
    ) => (await CallHttpsFunction(name, parameters, envelope: envelope)).ResultCode;

    extension(Snapshot answer)
    {
        public int ResultCode => answer["resultCode"].Int ?? NoResult;
        public bool IsSuccess => answer.ResultCode == 0;

        /// <summary>
        /// The snack functions answer with true. A number other than 0 counts too, also that of a
        /// refusal, which has no lists.
        /// </summary>
        public bool IsConfirmed =>
            answer["resultCode"].Flag ?? answer["resultCode"].Int is not (null or 0);
    }

    public static async Task<int> SendLogin()
    {
        Log.Info("CoSendUserLogin begin " + userID);
        var answer = await CallHttpsFunction(
            "Login",
            new { version = Desktop.Version },
            envelope: Envelope.User
        );
        Service.Enter(answer["login"].Whole);
        if (answer["isNewUser"].Flag is { } isNewUser)
        {
            Log.Info($"isNewUser: {isNewUser}");
            CustomAnalyticsManager.SetNewUser(isNewUser);
        }
        Log.Info($"resultCode: {answer.ResultCode}");
        Log.Info("CoSendUserLogin end");
        return answer.ResultCode;
    }

    /// <summary>
    /// Whether an id or a time stamp from outside is safe as a segment of a path.
    /// </summary>
    static bool IsPlainKey(string key) => key != "" && key.All(char.IsAsciiLetterOrDigit);

    static string ReadDeviceId()
    {
        byte[]? id = null;
        try
        {
            id = UserFolder.Read("DeviceId");
            if (id is not { Length: 16 })
                UserFolder.Write("DeviceId", id = RandomNumberGenerator.GetBytes(16));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The device's id is not kept: {error.Message}");
            id ??= RandomNumberGenerator.GetBytes(16);
        }
        return Convert.ToHexStringLower(id);
    }
}
