using System.Reflection;

namespace MorvellanServer;

/// <summary>
/// Makes a static method callable under its name. It takes an <see cref="Account"/> and, if it has
/// any, its <see cref="Arguments"/>. What it returns is the answer beside "resultCode" 0; to
/// refuse, it throws a <see cref="Refusal"/>, which undoes whatever it has changed.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FunctionAttribute : Attribute;

/// <summary>The result codes that mean the same for every function.</summary>
public static class ResultCode
{
    public const int Success = 0,
        NothingToDo = -1,
        NotEnough = -2,
        InvalidArgument = -3;
}

sealed class Refusal(int code) : Exception
{
    public int Code => code;

    public static void Unless(bool condition, int code)
    {
        if (!condition)
            throw new Refusal(code);
    }
}

/// <summary>
/// A call's data. A value that is missing, mistyped or out of range refuses the call.
/// </summary>
class Arguments(JsonObject data)
{
    public JsonObject Data => data;

    public JsonNode? this[string name] => data[name];

    public long Whole(string name, long min, long max) => InRange(data[name], min, max);

    public int Int(string name, int min, int max) => (int)Whole(name, min, max);

    public int[] Ints(string name, int min, int max) =>
        data[name] is JsonArray { Count: > 0 and <= 1000 } list
            ? [.. list.Select(item => (int)InRange(item, min, max))]
            : throw Invalid;

    public bool Flag(string name) => data[name].Flag ?? throw Invalid;

    /// <summary>A text that is safe as one segment of a path.</summary>
    public string Key(string name) =>
        data[name].Text is { } text && Paths.IsSegment(text) ? text : throw Invalid;

    public static Refusal Invalid => new(ResultCode.InvalidArgument);

    static long InRange(JsonNode? value, long min, long max) =>
        value.Whole is { } whole && whole >= min && whole <= max ? whole : throw Invalid;
}

public static class Functions
{
    static readonly Dictionary<string, MethodInfo> byName = typeof(Functions)
        .Assembly.GetTypes()
        .SelectMany(type =>
            type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        )
        .Where(method => method.IsDefined(typeof(FunctionAttribute)))
        .ToDictionary(method => method.Name);

    public static IEnumerable<string> Names => byName.Keys;

    internal static JsonObject Call(Account account, string name, JsonObject data)
    {
        if (!byName.TryGetValue(name, out var function))
            throw new ServerException(ServerError.NotFound, "no such function");
        if (data["uid"] is { } claimed && claimed.Text != account.Id)
            throw new ServerException(ServerError.PermissionDenied, "another user's id");
        if (account.Server.Operator.IsClosedFor(account.Id, account.Now))
            throw new ServerException(ServerError.Maintenance);
        if (account.Exists)
            Periods.RollOver(account);
        else if (name is not (nameof(Profiles.Login) or nameof(Removal.RemoveUser)))
            throw new ServerException(ServerError.Unauthenticated, "the account has not logged in");
        try
        {
            object?[] parameters = [account, new Arguments(data)];
            parameters = parameters[..function.GetParameters().Length];
            object? result = null;
            account.Database.Transact(() =>
                result = function.Invoke(
                    null,
                    BindingFlags.DoNotWrapExceptions,
                    null,
                    parameters,
                    null
                )
            );
            var answer = Json.From(result)?.AsObject() ?? [];
            answer["resultCode"] ??= ResultCode.Success;
            return answer;
        }
        catch (Refusal refusal)
        {
            return new() { ["resultCode"] = refusal.Code };
        }
    }
}
