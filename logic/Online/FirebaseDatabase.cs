using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace MorvellanLogic;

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
        public readonly Dictionary<string, (string, string)> Profiles = [];
    }

    static readonly AsyncLocal<bool> isInBackground = new();

    static Backend Service => FirebaseApp.GetAppInstance();

    public static string userID =>
        FirebaseAuth.UserId ?? throw new ServerException(ServerError.Unauthenticated);

    /// <summary>A random text that stays the same on this device.</summary>
    public static string DeviceId => AccountState.Current.Get<Cache>().DeviceId ??= ReadDeviceId();

    public static string GetUserPath() => $"users/{ID_PREFIX}{userID}";

    public static Task<Snapshot> GetValue(string path, string projectId = "") =>
        FirebaseApp.GetAppInstance(projectId).Get(path);

    public static Task SetValue(string path, object? value) => Service.Set(path, value);

    /// <summary>
    /// Writes below the user's node without waiting. Does nothing while nobody is signed in.
    /// </summary>
    public static void SetUserValue(string path, object? value)
    {
        if (FirebaseAuth.UserId != null)
            Send(() => SetValue($"{GetUserPath()}/{path}", value));
    }

    /// <summary>Whether the running code was started by <see cref="Send"/>.</summary>
    public static bool IsInBackground => isInBackground.Value;

    /// <summary>
    /// Makes requests in the background, while the player goes on. Nothing may depend on them, and
    /// no input may repeat or contradict them. A failure is only a warning.
    /// </summary>
    public static void Send(Func<Task> requests)
    {
        Watch().Forget();

        async Task Watch()
        {
            isInBackground.Value = true;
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
                await SetValue(path, value);
            else if (name != "-")
                await SetJObjectDifferenceAsnyc($"{path}/{name}", value?.AsObject());
            else if (!difference!.ContainsKey("+"))
                await SetValue(path, null);
    }

    /// <summary>
    /// Calls a server function in the common envelope. A refusal is an answer, not a failure.
    /// </summary>
    public static async Task<Snapshot> CallHttpsFunction(
        string name,
        object? parameters = null,
        string? nation = null
    )
    {
        var data = Json.From(parameters)?.AsObject() ?? [];
        try
        {
            (data["idPrefix"], data["uid"]) = (ID_PREFIX, userID);
            (data["ucode"], data["withWeekly"]) = ($"{ClientData.MyUserData.code}", true);
            Log.Info("callhttps " + name);
            return new(
                name,
                await FirebaseApp
                    .GetAppInstance(FirebaseApp.GetProjectIdByNation(nation))
                    .Call(name, data)
            );
        }
        catch (ServerException)
        {
            // Values may be coupon codes or receipts, so only their names and kinds are reported.
            string text = string.Join(
                ", ",
                data.Select(entry => $"{entry.Key} {entry.Value?.GetValueKind()}")
            );
            Analytics.LogEvent(
                "FirebaseCallAsyncError",
                ("params", text[..Math.Min(99, text.Length)])
            );
            throw;
        }
    }

    /// <summary>Calls a function whose answer is only its result code.</summary>
    public static async Task<int> CallForCode(string name, object? parameters = null) =>
        (await CallHttpsFunction(name, parameters)).ResultCode;

    extension(Snapshot answer)
    {
        public int ResultCode => answer["resultCode"].Int ?? NoResult;
        public bool IsSuccess => answer.ResultCode == 0;
    }

    public static async Task<int> SendLogin()
    {
        var answer = await CallHttpsFunction("Login", new { version = Desktop.Version });
        CustomAnalyticsManager.SetNewUser(answer["isNewUser"].Flag == true);
        return answer.ResultCode;
    }

    public static async Task<UserData> ReadUserData() =>
        UserData.TryParseUserData(await CallHttpsFunction("UserInfo"), "", isMine: true)
        ?? throw new InvalidDataException("UserData Parse Failed");

    /// <summary>Null if there is no such user.</summary>
    public static async Task<UserData?> ReadUserData(long code) =>
        UserData.TryParseUserData(
            await CallHttpsFunction("UserInfoFromCode", new { tcode = code }),
            "",
            isMine: false
        );

    /// <inheritdoc cref="ReadUserData(long)"/>
    public static async Task<UserData?> ReadUserData(string id, string nation) =>
        UserData.TryParseUserData(
            await CallHttpsFunction("UserInfoGlobal", new { tid = id, nation }, nation),
            nation,
            isMine: false
        );

    /// <summary>Another player's own words: show them as plain text, never as markup.</summary>
    public static async Task<(string Nickname, string ProfileUrl)> GetProfile(string id)
    {
        var known = AccountState.Current.Get<Cache>().Profiles;
        if (id != FirebaseAuth.UserId && known.TryGetValue(id, out var profile))
            return profile;
        string user = $"users/{ID_PREFIX}{id}";
        return IsPlainKey(id) && (await GetValue(user + "/nickName")).Text is { } name
            ? known[id] = (name, (await GetValue(user + "/profileURL")).Text ?? "")
            : ("Unknown", "");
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
