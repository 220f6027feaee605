using System.Collections.Concurrent;

namespace MorvellanServer;

/// <param name="link">The way to the server.</param>
/// <param name="context">Where answers and changes arrive. Without one, on the thread pool, in order.</param>
/// <param name="sessionFile">Keeps the signed-in user over a restart.</param>
partial class Backend(
    IServerLink link,
    SynchronizationContext? context = null,
    string? sessionFile = null
) : IDisposable
{
    /// <param name="Answer">Completes with the server's answer.</param>
    /// <param name="Message">Is sent, and sent again if the request outlasts its connection.</param>
    /// <param name="IsPersistent">Whether it does.</param>
    /// <param name="Sender">Who has made the request.</param>
    readonly record struct Unanswered(
        TaskCompletionSource<JsonNode?> Answer,
        string Message,
        bool IsPersistent,
        Sender Sender
    );

    /// <summary>A session, and the game's login in it, as the server knows them.</summary>
    readonly record struct Sender(string? Token, long? Login);

    static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(2);
    static readonly AsyncLocal<bool> isPersistent = new();

    readonly Lock gate = new();
    readonly TaskFactory serial = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    // Receive reads these two without the lock: a server in memory calls it under a lock of its own.
    readonly ConcurrentDictionary<long, Unanswered> pending = [];
    readonly ConcurrentDictionary<long, Listener> listeners = [];
    IConnection? connection;
    bool isConnecting,
        isRetrying,
        isLost,
        isDisposed;
    long lastId;

    /// <summary>A connection was lost (false), or a lost one is back (true).</summary>
    public event Action<bool>? ConnectionChanged;

    /// <summary>The server has refused a listener, or a listener's handler has thrown.</summary>
    public event Action<Exception>? ListenerFailed;

    /// <summary>
    /// Whether the requests of the running code outlast a lost connection. They are then sent again,
    /// in their order, until the server answers, so they must be safe to repeat.
    /// </summary>
    public static bool IsPersistent
    {
        get => isPersistent.Value;
        set => isPersistent.Value = value;
    }

    Sender CurrentSender => new(ticket?.Token, login);

    /// <summary>Blocks until the server has answered all requests, or the time is up.</summary>
    public void WaitForAnswers(TimeSpan patience)
    {
        lock (gate)
            if (!pending.IsEmpty)
                Reach();
        SpinWait.SpinUntil(() => pending.IsEmpty, patience);
    }

    public void Dispose()
    {
        lock (gate)
        {
            isDisposed = true;
            listeners.Clear();
            connection?.Dispose();
            Disconnect(new(ServerError.Unavailable, "closed"));
        }
    }

    Task<JsonNode?> Request(string operation, object arguments)
    {
        var answer = new TaskCompletionSource<JsonNode?>();
        lock (gate)
        {
            if (isDisposed)
                return Task.FromException<JsonNode?>(new ServerException(ServerError.Unavailable));
            string message = Message(++lastId, operation, arguments);
            pending[lastId] = new(answer, message, IsPersistent, CurrentSender);
            Send(message);
        }
        return answer.Task;
    }

    Listener Listen(Space space, string path, Action<Snapshot, Snapshot> changed)
    {
        lock (gate)
        {
            var listener = new Listener(this, ++lastId, space, path, changed);
            listeners[lastId] = listener;
            Send(listener.Registration);
            return listener;
        }
    }

    void StopListening()
    {
        lock (gate)
            foreach (var listener in listeners.Values)
                listener.Dispose();
    }

    static string Message(long id, string operation, object arguments)
    {
        var message = Json.From(arguments)!;
        (message["id"], message["op"]) = (id, operation);
        return message.ToJsonString();
    }

    /// <summary>Without a connection, the next one gets the message from what is kept of it.</summary>
    void Send(string message)
    {
        if (connection != null)
            connection.Send(message);
        else
            Reach();
    }

    void Reach()
    {
        if (connection == null && !isConnecting && !isDisposed)
            _ = Connect();
    }

    async Task Connect()
    {
        isConnecting = true;
        bool isOver = false;
        try
        {
            var opened = await link.Open(
                    Receive,
                    () => End(new(ServerError.Unavailable, "the connection was lost"))
                )
                .ConfigureAwait(false);
            lock (gate)
                if (isOver || isDisposed)
                    opened.Dispose();
                else
                    Restore(opened);
        }
        catch (Exception error)
        {
            End(error as ServerException ?? new(ServerError.Unavailable, error.Message, error));
        }

        void End(ServerException failure)
        {
            lock (gate)
            {
                isOver = true;
                Disconnect(failure);
            }
            _ = Retry();
        }
    }

    /// <summary>Tries once for all who wait, however many of them have failed to connect.</summary>
    async Task Retry()
    {
        if (Interlocked.Exchange(ref isRetrying, true))
            return;
        await Task.Delay(RetryDelay).ConfigureAwait(false);
        lock (gate)
        {
            isRetrying = false;
            if (!listeners.IsEmpty || !pending.IsEmpty)
                Reach();
        }
    }

    /// <summary>
    /// Gives a new connection the waiting requests and the listeners. Those of earlier sessions and
    /// logins come first, so that it ends in the current one.
    /// </summary>
    void Restore(IConnection opened)
    {
        (connection, isConnecting) = (opened, false);
        Sender sender = default;
        var waiting = pending
            .OrderBy(request => request.Key)
            .ToLookup(request => request.Value.Sender == CurrentSender, request => request.Value);
        foreach (var request in waiting[false])
        {
            Change(request.Sender);
            opened.Send(request.Message);
        }
        Change(CurrentSender);
        foreach (var listener in listeners.Values)
            opened.Send(listener.Registration);
        foreach (var request in waiting[true])
            opened.Send(request.Message);
        if (isLost)
            Post(() => ConnectionChanged?.Invoke(true));
        isLost = false;

        void Change(Sender next)
        {
            if (next != sender)
                opened.Send(Resumption(next));
            sender = next;
        }
    }

    static string Resumption(Sender sender) =>
        Message(0, "resume", new { token = sender.Token ?? "", login = sender.Login });

    void Disconnect(ServerException failure)
    {
        if (connection != null && !isDisposed)
        {
            isLost = true;
            Post(() => ConnectionChanged?.Invoke(false));
        }
        (connection, isConnecting) = (null, false);
        bool mayReturn = failure.Code == ServerError.Unavailable && !isDisposed;
        foreach (var (id, request) in pending.OrderBy(request => request.Key))
            if (!(mayReturn && request.IsPersistent) && pending.TryRemove(id, out _))
                Post(() => request.Answer.SetException(failure));
    }

    void Receive(string text)
    {
        var message = JsonNode.Parse(text)!;
        var value = message["value"];
        var error = Enum.TryParse(message["error"].Text, out ServerError code)
            ? new ServerException(code, message["detail"].Text)
            : null;
        long id = message["id"].Whole ?? 0;
        if (pending.TryRemove(id, out var request))
            Post(
                error == null
                    ? () => request.Answer.SetResult(value)
                    : () => request.Answer.SetException(error)
            );
        else if (listeners.TryGetValue(id, out var listener))
            Post(() => listener.Deliver(value, error));
    }

    void Post(Action action)
    {
        if (context != null)
            context.Post(_ => action(), null);
        else
            serial.StartNew(action, TaskCreationOptions.HideScheduler);
    }

    sealed class Listener(
        Backend owner,
        long id,
        Space space,
        string path,
        Action<Snapshot, Snapshot> changed
    ) : IDisposable
    {
        Snapshot? last;
        bool isStopped;

        public string Registration => Message(id, "listen", new { space, path });

        public void Deliver(JsonNode? value, ServerException? refusal)
        {
            if (
                isStopped
                || refusal == null && last != null && JsonNode.DeepEquals(last.Value, value)
            )
                return;
            try
            {
                if (refusal != null)
                    throw refusal;
                var before = last ?? new(Paths.Last(path), null);
                changed(before, last = before with { Value = value });
            }
            catch (Exception error)
            {
                owner.ListenerFailed?.Invoke(error);
            }
        }

        public void Dispose()
        {
            isStopped = true;
            lock (owner.gate)
                if (owner.listeners.TryRemove(id, out _))
                    owner.connection?.Send(Message(0, "unlisten", new { listener = id }));
        }
    }
}
