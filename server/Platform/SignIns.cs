using System.Net.Mail;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Identity;

namespace MorvellanServer;

/// <summary>Users, passwords and sessions, in a part of the tree that no client can read.</summary>
sealed class SignIns(AccountServer server)
{
    const int MinPassword = 8,
        MaxText = 200,
        FreeTries = 5,
        HashesPerMinute = 120,
        MaxSessions = 20;

    readonly PasswordHasher<string> hasher = new();

    /// <summary>In memory, since a failed request leaves nothing in the database.</summary>
    readonly Dictionary<string, (int Count, DateTime RetryAt)> failures = [];
    (long Minute, int Count) hashes;

    TreeNode User(string id) => server.Database.Tree["auth/users"][id];

    TreeNode Address(string email) =>
        server.Database.Tree["auth/emails"][Digest(email.Trim().ToLowerInvariant())];

    TreeNode? SessionOf(string? token) =>
        token?.Split('.') is [var id, _] && Paths.IsSegment(id)
            ? User(id)["sessions"][Digest(token)]
            : null;

    public string? UserOf(string? token) =>
        SessionOf(token) is { Exists: true } ? token!.Split('.')[0] : null;

    public BackendUser Describe(string id) => new(id, User(id)["email"].Text);

    public static string NewUserId() => RandomNumberGenerator.GetHexString(24, lowercase: true);

    /// <summary>
    /// The oldest session ends if the user has too many, since a device may never sign out.
    /// </summary>
    public string BeginSession(string id)
    {
        var sessions = User(id)["sessions"];
        var oldest = sessions
            .Value.Members.OrderByDescending(session => session.Value.Whole)
            .Skip(MaxSessions - 1);
        foreach (var (session, _) in oldest.ToArray())
            sessions[session].Set(null);
        string token = $"{id}.{RandomNumberGenerator.GetHexString(64)}";
        SessionOf(token)!.Value.Set(server.Now.ToUnixMilliseconds());
        return token;
    }

    public void EndSession(string? token) => SessionOf(token)?.Set(null);

    public string Link(string id, string email, string password)
    {
        email = email.Trim();
        if (!Describe(id).IsAnonymous)
            throw new ServerException(
                ServerError.PermissionDenied,
                "the account is linked already"
            );
        if (
            email.Length > MaxText
            || !MailAddress.TryCreate(email, out var parsed)
            || parsed.Address != email
        )
            throw new ServerException(ServerError.InvalidArgument, "email");
        if (password.Length is < MinPassword or > MaxText)
            throw new ServerException(ServerError.WeakPassword);
        if (Address(email).Exists)
            throw new ServerException(ServerError.EmailInUse);
        SpendHash();
        Address(email).Set(id);
        User(id)["email"].Set(email);
        User(id)["password"].Set(hasher.HashPassword(id, password));
        return id;
    }

    /// <summary>
    /// Returns the user. From the fifth wrong password on, each doubles the wait.
    /// </summary>
    public string CheckPassword(string email, string password)
    {
        string id = Address(email).Text ?? throw new ServerException(ServerError.NotFound);
        var (count, retryAt) = failures.GetValueOrDefault(id);
        if (server.Now < retryAt)
            throw new ServerException(ServerError.ResourceExhausted, "too many wrong passwords");
        SpendHash();
        var verdict = hasher.VerifyHashedPassword(id, User(id)["password"].Text!, password);
        if (verdict != PasswordVerificationResult.Failed)
        {
            failures.Remove(id);
            return id;
        }
        int seconds = ++count < FreeTries ? 0 : 30 << Math.Min(count - FreeTries, 7);
        failures[id] = (count, server.Now.AddSeconds(seconds));
        throw new ServerException(ServerError.WrongPassword);
    }

    public void Delete(string id)
    {
        if (User(id)["email"].Text is { } email)
            Address(email).Set(null);
        User(id).Set(null);
    }

    /// <summary>
    /// Hashing is slow on purpose, and must not take the server's thread from the players.
    /// </summary>
    void SpendHash()
    {
        long minute = server.Now.Ticks / TimeSpan.TicksPerMinute;
        hashes = (minute, hashes.Minute == minute ? hashes.Count + 1 : 1);
        if (hashes.Count > HashesPerMinute)
            throw new ServerException(ServerError.ResourceExhausted, "too many sign-ins");
    }

    static string Digest(string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
