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
        MaxSessions = 20,
        MaxNewcomers = 10_000,
        MaxDeleted = 10_000;

    /// <summary>What a sign-in costs of an address's tries if the password is right.</summary>
    const double CostWhenRight = .03;

    readonly PasswordHasher<string> hasher = new();

    /// <summary>Stands in for the password of an unknown address, so that both take equally long.</summary>
    readonly Lazy<string> nobodysPassword = new(() =>
        new PasswordHasher<string>().HashPassword("", "nobody")
    );

    /// <summary>Hashing is slow on purpose, and must leave processors to the players.</summary>
    readonly SemaphoreSlim processors = new(Math.Max(1, Environment.ProcessorCount / 2));

    /// <summary>The passwords to hash, which the network addresses take turns with.</summary>
    readonly JobQueue hashing = new();

    readonly Allowance newUsers = new(server),
        tries = new(server);

    /// <summary>
    /// By user and network address, so that nobody can lock the owner out from elsewhere. In memory,
    /// since a failed request leaves nothing in the database.
    /// </summary>
    readonly Dictionary<(string UserId, string? Address), (int Count, TimeSpan RetryAt)> failures =
    [];

    /// <summary>The connected clients that have signed in.</summary>
    public HashSet<Session> Clients { get; } = [];

    /// <summary>
    /// A request with a password, from a network address. There is no user if the e-mail address is
    /// unknown.
    /// </summary>
    public sealed record Try(string? Address, string? UserId, string? Hash);

    TreeNode User(string id) => server.Database.Tree["auth/users"][id];

    TreeNode UserOfEmail(string email) =>
        server.Database.Tree["auth/emails"][Digest(email.Trim().ToLowerInvariant())];

    TreeNode? SessionOf(string? token) =>
        IdIn(token) is { } id ? User(id)["sessions"][Digest(token!)] : null;

    public string? UserOf(string? token) =>
        SessionOf(token) is { Exists: true } ? IdIn(token) : null;

    /// <summary>Whether the account that a token names has been deleted.</summary>
    public bool IsDeleted(string? token) => IdIn(token) is { } id && User(id)["isDeleted"].Flag;

    /// <summary>The user that a token names, whether it still holds or not.</summary>
    public static string? IdIn(string? token) =>
        token?.Split('.') is [var id, _] && Paths.IsSegment(id) ? id : null;

    public BackendUser Describe(string id) => new(id, User(id)["email"].Text);

    /// <summary>
    /// Of the users who have never logged in, only the latest are kept, since anybody can make them.
    /// </summary>
    public string NewUser(string? address)
    {
        newUsers.Spend(address);
        string id = RandomNumberGenerator.GetHexString(24, lowercase: true);
        if (
            server.Database.Tree["auth/newcomers"].Remember(id, MaxNewcomers) is { } oldest
            && !new Account(server, oldest).Exists
        )
            Remove(oldest);
        return id;
    }

    /// <summary>
    /// Counts a login, and takes the account away from the game that had it open. Returns the login's
    /// number. It follows the clock, so that a database brought back from a copy repeats none.
    /// </summary>
    public long BeginLogin(string id)
    {
        long login = Math.Max(User(id)["login"].Whole + 1, server.Now.ToUnixMilliseconds());
        SetLatestLogin(id, login);
        return login;
    }

    /// <summary>
    /// A game can have a later login than the database, if that was brought back from a copy. It keeps
    /// the account, which only a later login takes.
    /// </summary>
    public void RecallLogin(string id, long? login)
    {
        if (login > User(id)["login"].Whole)
            SetLatestLogin(id, login.Value);
    }

    void SetLatestLogin(string id, long login)
    {
        User(id)["login"].Set(login);
        StopListeners(id);
    }

    /// <summary>Null before the user's first login.</summary>
    public long? LatestLogin(string id) => User(id)["login"].Value.Whole;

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
            End(id, sessions[session]);
        string token = $"{id}.{RandomNumberGenerator.GetHexString(64)}";
        SessionOf(token)!.Value.Set(server.Now.ToUnixMilliseconds());
        return token;
    }

    public void EndSession(string? token)
    {
        if (SessionOf(token) is { } session)
            End(IdIn(token)!, session);
    }

    /// <summary>Refuses what can never become a sign-in, before its password is hashed.</summary>
    public static void Check(string email, string password)
    {
        if (
            email.Length > MaxText
            || !MailAddress.TryCreate(email, out var parsed)
            || parsed.Address != email
        )
            throw new ServerException(ServerError.InvalidArgument, "email");
        if (password.Length is < MinPassword or > MaxText)
            throw new ServerException(ServerError.WeakPassword);
    }

    /// <summary>Creates a user with an address and a password from <see cref="Hash"/>.</summary>
    public string NewUser(string? address, string email, string hash)
    {
        string id = NewUser(address);
        SetPassword(id, email, hash);
        return id;
    }

    /// <summary>
    /// Gives the guest who has this token an address and a password from <see cref="Hash"/>, and returns
    /// the token of a new session. All others end, since somebody may know the guest's token. That one
    /// holds until the new one is used. Since the answer may be lost, it can repeat the link until
    /// somebody has signed in with the password.
    /// </summary>
    public string Link(string guestToken, string email, string hash)
    {
        string id = IdIn(guestToken)!,
            guest = Digest(guestToken);
        var (link, sessions) = (User(id)["link"], User(id)["sessions"]);
        if (!Describe(id).IsAnonymous && (link["guest"].Text != guest || link["isProven"].Flag))
            throw new ServerException(
                ServerError.PermissionDenied,
                "the account is linked already"
            );
        SetPassword(id, email, hash);
        foreach (var (other, _) in sessions.Value.Members.Where(it => it.Key != guest).ToArray())
            End(id, sessions[other]);
        string token = BeginSession(id);
        link.Set(new { guest, successor = Digest(token) });
        return token;
    }

    /// <summary>
    /// A client has proved that it holds the token, so the guest's session before it can end.
    /// </summary>
    public void Confirm(string token)
    {
        string id = IdIn(token)!;
        var link = User(id)["link"];
        if (link["successor"].Text != Digest(token))
            return;
        End(id, User(id)["sessions"][link["guest"].Text!]);
        link.Set(null);
    }

    void SetPassword(string id, string email, string hash)
    {
        if (UserOfEmail(email).Text is { } owner && owner != id)
            throw new ServerException(ServerError.EmailInUse);
        if (Describe(id).Email is { } earlier)
            UserOfEmail(earlier).Set(null);
        UserOfEmail(email).Set(id);
        User(id)["email"].Set(email);
        User(id)["password"].Set(hash);
    }

    /// <summary>
    /// The first step of every request with a password: it takes one of the network address's tries.
    /// </summary>
    public Try BeginTry(string? address)
    {
        tries.Spend(address);
        return new(address, null, null);
    }

    /// <summary>
    /// The first step of a sign-in. From the fifth wrong password on, each doubles the wait.
    /// </summary>
    public Try BeginTry(string? address, string email)
    {
        var attempt = BeginTry(address);
        if (UserOfEmail(email).Text is not { } id)
            return attempt;
        var (count, retryAt) = failures.GetValueOrDefault((id, address));
        if (server.Uptime < retryAt)
            throw new ServerException(ServerError.ResourceExhausted, "too many wrong passwords");
        // Counted as wrong until it proves right, since many can be sent at once.
        int seconds = ++count < FreeTries ? 0 : 30 << Math.Min(count - FreeTries, 7);
        failures[(id, address)] = (count, server.Uptime + TimeSpan.FromSeconds(seconds));
        return attempt with { UserId = id, Hash = User(id)["password"].Text };
    }

    public Task<string> Hash(string? address, string password) =>
        Slowly(address, () => hasher.HashPassword("", password));

    public Task<bool> IsRight(Try attempt, string password) =>
        Slowly(
            attempt.Address,
            () =>
                FormsOf(password)
                    .Any(form =>
                        hasher.VerifyHashedPassword("", attempt.Hash ?? nobodysPassword.Value, form)
                        != PasswordVerificationResult.Failed
                    )
        );

    /// <summary>
    /// Some systems write an accented letter as one character, others as the letter and its accent.
    /// The password was hashed as it was typed first, so the other form is tried too.
    /// </summary>
    static IEnumerable<string> FormsOf(string password)
    {
        yield return password;
        // What is too long is never right, and U+FFFE cannot be normalised.
        if (password.Length > MaxText || password.Contains('\uFFFE'))
            yield break;
        string other = password.Normalize(
            password.IsNormalized() ? NormalizationForm.FormD : NormalizationForm.FormC
        );
        if (other != password)
            yield return other;
    }

    /// <summary>Returns the user who signs in.</summary>
    public string EndTry(Try attempt, bool isRight)
    {
        if (attempt.UserId is not { } id || User(id)["password"].Text != attempt.Hash)
            throw new ServerException(ServerError.NotFound);
        if (!isRight)
            throw new ServerException(ServerError.WrongPassword);
        failures.Remove((id, attempt.Address));
        EndTry(attempt);
        if (User(id)["link"] is { Exists: true } link)
            link["isProven"].Set(true);
        return id;
    }

    public void EndTry(Try attempt) => tries.GiveBack(attempt.Address, 1 - CostWhenRight);

    /// <summary>The latest deleted users are remembered, so that their other devices can say why.</summary>
    public void Delete(string id)
    {
        Remove(id);
        if (server.Database.Tree["auth/deleted"].Remember(id, MaxDeleted) is { } oldest)
            User(oldest).Set(null);
        User(id).Set(new { isDeleted = true });
    }

    void Remove(string id)
    {
        if (User(id)["email"].Text is { } email)
            UserOfEmail(email).Set(null);
        End(id, User(id));
    }

    /// <summary>Deletes one session of a user or more, and what listens in them.</summary>
    void End(string id, TreeNode sessions)
    {
        sessions.Set(null);
        StopListeners(id);
    }

    /// <summary>Stops what listens for a user without the right to.</summary>
    void StopListeners(string id) =>
        server.Post(() =>
        {
            foreach (var client in Clients.Where(client => client.Names(id)))
                client.StopIfEnded();
        });

    Task<T> Slowly<T>(string? address, Func<T> work)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        hashing.Add(new(new(address), () => done.SetResult(work()), done.SetException));
        _ = HashNext();
        return done.Task;
    }

    /// <summary>Waits for a processor, and then serves whoever is next in turn.</summary>
    async Task HashNext()
    {
        await processors.WaitAsync().ConfigureAwait(false);
        await server.RunAside(hashing.RunNext).ConfigureAwait(false);
        processors.Release();
    }

    static string Digest(string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
