using System.Text;
using System.Text.Json;

namespace MorvellanServer;

/// <summary>
/// A message to a client. It ends with a value, JSON in UTF-8, that can be larger than a megabyte and
/// that many clients may share.
/// </summary>
public readonly record struct Reply(string Start, byte[] Value)
{
    public const string End = "}";

    /// <summary>Takes the number of a request or listener.</summary>
    internal Reply(long id, byte[]? value)
        : this($$"""{"id":{{id}},"value":""", value ?? Json.ToUtf8(null)) { }

    internal Reply(long id, ServerException error)
        : this($$"""{"id":{{id}},"error":"{{error.Code}}","detail":""", Json.ToUtf8(error.Detail))
    { }

    /// <summary>About how many bytes the reply takes while it waits.</summary>
    public int Size => 100 + Value.Length;

    public string Text => Start + Encoding.UTF8.GetString(Value) + End;
}

/// <summary>One client's connection. Nothing that the client sends is trusted.</summary>
public sealed class Session : IConnection
{
    const int MaxListeners = 200;

    static readonly JsonDocumentOptions Strict = new()
    {
        AllowDuplicateProperties = false,
        MaxDepth = 16,
    };

    sealed record Numbered(long Id);

    sealed record FileRequest(long Id, string? Op, string? Path, string? Value);

    readonly AccountServer server;
    readonly Func<Reply, bool> send;
    readonly string? address;
    readonly Line line;
    readonly Dictionary<long, Listeners.Listener> listeners = [];

    /// <summary>Completes once the latest request stands in line.</summary>
    Task arrival = Task.CompletedTask;
    string? token;

    /// <summary>The login of the game that makes the requests; null before its first one.</summary>
    long? login;
    volatile bool isGone;

    internal Session(AccountServer server, Func<Reply, bool> send, string? address) =>
        (this.server, this.send, this.address, line) = (server, send, address, new(address));

    /// <summary>Checked at every request, since a session can be ended from elsewhere.</summary>
    string? UserId => server.SignIns.UserOf(token);

    Account Account =>
        new(server, UserId ?? throw Loss ?? new ServerException(ServerError.Unauthenticated))
        {
            Address = address,
            Login = login,
        };

    /// <summary>Why the client has lost the account to another device, or null.</summary>
    ServerException? Loss =>
        UserId == null
            ? server.SignIns.IsDeleted(token)
                ? new(ServerError.AccountDeleted)
                : null
            : Account.IsLatest
                ? null
                : new(ServerError.OpenedElsewhere);

    /// <summary>Only who has an account may store anything.</summary>
    Account Writer =>
        Account is { Exists: true } account
            ? account
            : throw new ServerException(
                ServerError.Unauthenticated,
                "the account has not logged in"
            );

    void IConnection.Send(string message) => Send(message);

    /// <summary>
    /// Completes on the server's thread, once the request is done. Until then it takes memory, so a
    /// client that is not trusted must not send without end.
    /// </summary>
    public Task Send(string message)
    {
        var request = Receive(arrival, message);
        arrival = request;
        return request.Unwrap();
    }

    /// <summary>
    /// The client has gone. What it has asked for is forgotten, unless it is being done already.
    /// </summary>
    public void Abandon() => isGone = true;

    /// <summary>Ends the session once all that was sent before is done.</summary>
    public async Task Close()
    {
        await arrival.ConfigureAwait(false);
        await server
            .Run(
                line,
                () =>
                {
                    StopListening();
                    server.SignIns.Clients.Remove(this);
                }
            )
            .ConfigureAwait(false);
    }

    public void Dispose() => _ = Close();

    internal void Deliver(Reply reply)
    {
        if (!isGone && !send(reply))
            Abandon();
    }

    internal bool Names(string userId) => SignIns.IdIn(token) == userId;

    /// <summary>Ends what listens without a right to, and says why if another device has.</summary>
    internal void StopIfEnded()
    {
        var loss = Loss;
        if (loss != null)
            foreach (long id in listeners.Keys)
                Deliver(new(id, loss));
        if (loss != null || UserId == null)
            StopListening();
    }

    /// <summary>
    /// Completes once the request stands in line, and returns what completes once it is done.
    /// </summary>
    async Task<Task> Receive(Task earlier, string message)
    {
        await earlier.ConfigureAwait(false);
        var request = Parse(message);
        long id = request["id"].Whole ?? 0;
        Func<byte[]?> handle = () => Handle(id, request);
        try
        {
            if (message.Length > Limits.Request && request["op"] == null)
                throw new ServerException(ServerError.InvalidArgument, "the request is too long");
            if (request["op"].Text is "createUser" or "link" or "signInWithPassword")
                handle = await HashPassword(request).ConfigureAwait(false);
        }
        catch (ServerException refusal)
        {
            handle = () => throw refusal;
        }
        var done = new TaskCompletionSource();
        server.Enqueue(
            new(
                line,
                () =>
                {
                    if (!isGone)
                    {
                        Reply reply = new(id, handle());
                        server.PostChanges();
                        server.Post(() => Deliver(reply));
                    }
                    server.Post(done.SetResult);
                },
                error =>
                {
                    Deliver(new(id, error));
                    done.SetResult();
                }
            )
        );
        return done.Task;
    }

    /// <summary>
    /// Whatever is not a sound JSON object becomes a request without an operation.
    /// </summary>
    static JsonObject Parse(string message)
    {
        try
        {
            if (message.Length > Limits.Request)
                return ParseLong(message);
            var request = JsonNode.Parse(message, documentOptions: Strict) as JsonObject ?? [];
            // Strings are decoded lazily. Writing them finds half a surrogate pair now.
            if (message.Contains(@"\ud", StringComparison.OrdinalIgnoreCase))
                request.ToJsonString();
            return request;
        }
        catch (Exception error)
            when (error is JsonException or InvalidOperationException or ArgumentException)
        {
            return [];
        }
    }

    /// <summary>
    /// Only a file can be long. Another long request loses its operation. What is skipped takes no
    /// memory.
    /// </summary>
    static JsonObject ParseLong(string message)
    {
        if (!message.Contains("putFile"))
            return new()
            {
                ["id"] = JsonSerializer.Deserialize<Numbered>(message, Json.Options)?.Id,
            };
        var file = JsonSerializer.Deserialize<FileRequest>(message, Json.Options);
        return file?.Op != "putFile"
            ? new() { ["id"] = file?.Id }
            : new()
            {
                ["id"] = file.Id,
                ["op"] = file.Op,
                ["path"] = file.Path,
                ["value"] = file.Value,
            };
    }

    byte[]? Handle(long id, JsonObject request)
    {
        var signIns = server.SignIns;
        switch (request["op"].Text)
        {
            case "signInAsGuest":
                return Begin(signIns.NewUser(address));
            case "resume":
                Adopt(Text(request, "token"), request["login"].Whole);
                string user = Account.Id;
                signIns.Confirm(token!);
                signIns.RecallLogin(user, login);
                return Json.ToUtf8(signIns.Describe(user));
            case "signOut":
                signIns.EndSession(token);
                Adopt(null);
                return null;
            case "deleteUser":
                Removal.RemoveUser(Account);
                signIns.Delete(Account.Id);
                Adopt(null);
                return null;
            case "get":
                return Read(Choice<Space>("space"), Path());
            case "listen":
                return Listen(new(this, id, Choice<Space>("space"), Path()));
            case "unlisten":
                StopListening(request["listener"].Whole ?? 0);
                return null;
            case "set":
                ClientWrites.SetNode(Writer, Path(), request["value"]);
                return null;
            case "setDocument":
                var fields = request["value"] as JsonObject ?? throw Malformed("value");
                ClientWrites.SetDocument(Writer, Path(), fields, Choice<WriteStyle>("style"));
                return null;
            case "putFile":
                ClientWrites.PutFile(Writer, Path(), Text(request, "value"));
                return null;
            case "call":
                return Json.ToUtf8(
                    Functions.Call(
                        Account,
                        Text(request, "name"),
                        request["data"] as JsonObject ?? []
                    )
                );
            default:
                throw Malformed("op");
        }

        string Path() =>
            Text(request, "path") is var path && Paths.IsValid(path)
                ? path
                : throw Malformed("path");

        T Choice<T>(string name)
            where T : struct, Enum =>
            Enum.TryParse($"{request[name].Whole}", out T choice) && Enum.IsDefined(choice)
                ? choice
                : throw Malformed(name);
    }

    /// <summary>
    /// Hashes the request's password before the request takes the server's thread. The client's later
    /// requests wait meanwhile.
    /// </summary>
    async Task<Func<byte[]?>> HashPassword(JsonObject request)
    {
        var signIns = server.SignIns;
        var (email, password) = (Text(request, "email").Trim(), Text(request, "password"));
        var attempt = new SignIns.Try(address, null, null);
        if (request["op"].Text == "signInWithPassword")
        {
            await server
                .Run(line, () => attempt = signIns.BeginTry(address, email))
                .ConfigureAwait(false);
            bool isRight = await signIns.IsRight(attempt, password).ConfigureAwait(false);
            return () => Begin(signIns.EndTry(attempt, isRight));
        }
        SignIns.Check(email, password);
        await server.Run(line, () => signIns.BeginTry(address)).ConfigureAwait(false);
        string hash = await signIns.Hash(address, password).ConfigureAwait(false);
        return () =>
        {
            // The client resumes the new session of a link itself, once it has stored the token.
            var answer =
                request["op"].Text == "link"
                    ? Describe(Account.Id, signIns.Link(token!, email, hash))
                    : Begin(signIns.NewUser(address, email, hash));
            signIns.EndTry(attempt);
            return answer;
        };
    }

    static string Text(JsonObject request, string name) =>
        request[name].Text ?? throw Malformed(name);

    static ServerException Malformed(string name) => new(ServerError.InvalidArgument, name);

    byte[] Begin(string userId)
    {
        Adopt(server.SignIns.BeginSession(userId));
        return Describe(userId, token!);
    }

    byte[] Describe(string userId, string token) =>
        Json.ToUtf8(new { User = server.SignIns.Describe(userId), Token = token });

    /// <summary>
    /// Listeners were checked against the earlier user's rights, so they end with that user.
    /// </summary>
    void Adopt(string? newToken, long? newLogin = null)
    {
        string? user = server.SignIns.UserOf(newToken);
        if (user == null || !Names(user))
            StopListening();
        // One that does not hold would be looked up again at each request.
        token = user == null && !server.SignIns.IsDeleted(newToken) ? null : newToken;
        login = newLogin;
        server.SignIns.Clients.Add(this);
    }

    byte[]? Read(Space space, string path) =>
        AccessRules.MayRead(space, path, userId: null) ? server.Database.Read(space, path)
        : Loss is { } loss ? throw loss
        : AccessRules.MayRead(space, path, UserId) ? server.Database.Read(space, path)
        : throw new ServerException(ServerError.PermissionDenied, path);

    byte[]? Listen(Listeners.Listener listener)
    {
        var value = Read(listener.Space, listener.Path);
        StopListening(listener.Id);
        if (listeners.Count >= MaxListeners)
            throw new ServerException(ServerError.ResourceExhausted, "too many listeners");
        server.Listeners.Add(listeners[listener.Id] = listener);
        return value;
    }

    void StopListening(long id)
    {
        if (listeners.Remove(id, out var listener))
            server.Listeners.Remove(listener);
    }

    void StopListening()
    {
        foreach (long id in listeners.Keys.ToArray())
            StopListening(id);
    }
}
