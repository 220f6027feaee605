using System.Text.Json;

namespace MorvellanServer;

/// <summary>One client's connection. Nothing that the client sends is trusted.</summary>
sealed class Session(AccountServer server, Action<string> send) : IConnection
{
    const int MaxListeners = 200;

    static readonly JsonDocumentOptions Strict = new()
    {
        AllowDuplicateProperties = false,
        MaxDepth = 16,
    };

    readonly Dictionary<long, Listeners.Listener> listeners = [];
    string? token;

    /// <summary>Checked at every request, since a session can be ended from elsewhere.</summary>
    string? UserId => server.SignIns.UserOf(token);

    Account Account =>
        new(server, UserId ?? throw new ServerException(ServerError.Unauthenticated));

    public void Send(string message)
    {
        var request = Parse(message);
        long id = request["id"].Whole ?? 0;
        server.Enqueue(
            new(
                () =>
                {
                    var answer = Handle(id, request);
                    server.PostChanges();
                    server.Post(Answer(id, answer));
                },
                error =>
                    send(
                        Reply(
                            new
                            {
                                id,
                                error = $"{error.Code}",
                                detail = error.Detail,
                            }
                        )
                    )
            )
        );
    }

    public void Dispose() => server.Enqueue(new(StopListening, _ => { }));

    public Action Answer(long id, JsonNode? value)
    {
        string message = Reply(new { id, value });
        return () => send(message);
    }

    static string Reply(object message) => JsonSerializer.Serialize(message);

    /// <summary>
    /// Whatever is not a sound JSON object becomes a request without an operation.
    /// </summary>
    static JsonObject Parse(string message)
    {
        try
        {
            var request = JsonNode.Parse(message, documentOptions: Strict) as JsonObject ?? [];
            // Strings are decoded lazily; writing them finds malformed ones now.
            request.ToJsonString();
            return request;
        }
        catch (Exception error)
            when (error is JsonException or InvalidOperationException or ArgumentException)
        {
            return [];
        }
    }

    JsonNode? Handle(long id, JsonObject request)
    {
        var signIns = server.SignIns;
        switch (request["op"].Text)
        {
            case "signInAsGuest":
                return Begin(SignIns.NewUserId());
            case "createUser":
                return Begin(signIns.Link(SignIns.NewUserId(), Text("email"), Text("password")));
            case "link":
                return Begin(signIns.Link(Account.Id, Text("email"), Text("password")));
            case "signInWithPassword":
                return Begin(signIns.CheckPassword(Text("email"), Text("password")));
            case "resume":
                Adopt(Text("token"));
                return Json.From(signIns.Describe(Account.Id));
            case "signOut":
                signIns.EndSession(token);
                Adopt(null);
                return null;
            case "deleteUser":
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
                ClientWrites.SetNode(Account, Path(), request["value"]);
                return null;
            case "setDocument":
                var fields = request["value"] as JsonObject ?? throw Malformed("value");
                ClientWrites.SetDocument(Account, Path(), fields, Choice<WriteStyle>("style"));
                return null;
            case "putFile":
                ClientWrites.PutFile(Account, Path(), Text("value"));
                return null;
            case "call":
                return Functions.Call(Account, Text("name"), request["data"] as JsonObject ?? []);
            default:
                throw Malformed("op");
        }

        string Text(string name) => request[name].Text ?? throw Malformed(name);

        string Path() => Paths.IsValid(Text("path")) ? Text("path") : throw Malformed("path");

        T Choice<T>(string name)
            where T : struct, Enum =>
            Enum.TryParse($"{request[name].Whole}", out T choice) && Enum.IsDefined(choice)
                ? choice
                : throw Malformed(name);
    }

    static ServerException Malformed(string name) => new(ServerError.InvalidArgument, name);

    JsonNode? Begin(string userId)
    {
        Adopt(server.SignIns.BeginSession(userId));
        return Json.From(new { User = server.SignIns.Describe(userId), Token = token });
    }

    /// <summary>
    /// Listeners were checked against the earlier user's rights, so they end with that user.
    /// </summary>
    void Adopt(string? newToken)
    {
        if (newToken != token && (UserId == null || UserId != server.SignIns.UserOf(newToken)))
            StopListening();
        token = newToken;
    }

    JsonNode? Read(Space space, string path) =>
        AccessRules.MayRead(space, path, UserId)
            ? server.Database.Read(space, path)
            : throw new ServerException(ServerError.PermissionDenied, path);

    JsonNode? Listen(Listeners.Listener listener)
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
