using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>
/// A link whose connection breaks at the requests that a test chooses by their JSON text. It also
/// fails a test whose screen takes input during a call, as <see cref="CallGuard"/> says.
/// </summary>
public sealed class FaultyLink(IServerLink inner) : IServerLink
{
    readonly Queue<Action> late = [];
    readonly CallGuard guard = new();
    readonly int owner = Environment.CurrentManagedThreadId;

    /// <summary>The number of requests over all links of this process.</summary>
    public static int RequestCount { get; private set; }

    /// <summary>Raised with each request, whatever becomes of it.</summary>
    public event Action<string>? Requested;

    /// <summary>These requests never reach the server.</summary>
    public Predicate<string>? LosesRequest { get; set; }

    /// <summary>
    /// The server carries these requests out, but neither answer nor changes arrive.
    /// </summary>
    public Predicate<string>? LosesAnswer { get; set; }

    /// <summary>These requests are answered with an error and change nothing.</summary>
    public Predicate<string>? Refuses { get; set; }

    /// <summary>
    /// While this is set, all messages of the server wait on their way to the game.
    /// </summary>
    public bool IsSlow
    {
        get;
        set
        {
            field = value;
            while (!field && late.TryDequeue(out var deliver))
                deliver();
        }
    }

    /// <summary>
    /// Whether a client that has nothing to send may still reconnect. It does so after a real delay,
    /// which makes a game unrepeatable.
    /// </summary>
    public bool ReconnectsByItself { get; set; } = true;

    public async Task<IConnection> Open(Action<string> receive, Action lost)
    {
        if (!ReconnectsByItself && Environment.CurrentManagedThreadId != owner)
            throw new ServerException(ServerError.Unavailable);
        guard.ForgetAll();
        var connection = new Connection(this, receive, lost);
        connection.Inner = await inner.Open(connection.Deliver, lost);
        return connection;
    }

    sealed class Connection(FaultyLink link, Action<string> receive, Action lost) : IConnection
    {
        bool isBroken;

        public IConnection Inner { get; set; } = null!;

        public void Deliver(string message)
        {
            if (link.IsSlow)
                link.late.Enqueue(() => Deliver(message));
            else if (!isBroken)
            {
                link.guard.OnAnswer(message);
                receive(message);
            }
        }

        public void Send(string message)
        {
            if (isBroken)
                return;
            RequestCount++;
            link.Requested?.Invoke(message);
            link.guard.OnRequest(message);
            if (link.Refuses?.Invoke(message) == true)
            {
                Refuse(message);
                return;
            }
            bool isRequestLost = link.LosesRequest?.Invoke(message) == true;
            isBroken = isRequestLost || link.LosesAnswer?.Invoke(message) == true;
            if (!isRequestLost)
                Inner.Send(message);
            if (!isBroken)
                return;
            Dispose();
            // As on a network, the loss is not noticed inside the call that sends.
            Frames.Context.Post(
                _ =>
                {
                    link.guard.ForgetAll();
                    lost();
                },
                null
            );
        }

        void Refuse(string message) =>
            Deliver(
                new JsonObject
                {
                    ["id"] = JsonNode.Parse(message)!["id"]!.DeepClone(),
                    ["error"] = $"{ServerError.Internal}",
                }.ToJsonString()
            );

        public void Dispose() => Inner.Dispose();
    }
}
