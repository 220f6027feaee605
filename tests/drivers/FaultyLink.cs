using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>
/// A link whose connection breaks at the requests that a test chooses by their JSON text.
/// </summary>
public sealed class FaultyLink(IServerLink inner) : IServerLink
{
    /// <summary>These requests never reach the server.</summary>
    public Predicate<string>? LosesRequest { get; set; }

    /// <summary>
    /// The server carries these requests out, but neither answer nor changes arrive.
    /// </summary>
    public Predicate<string>? LosesAnswer { get; set; }

    public async Task<IConnection> Open(Action<string> receive, Action lost)
    {
        var connection = new Connection(this, lost);
        connection.Inner = await inner.Open(message => connection.Deliver(message, receive), lost);
        return connection;
    }

    sealed class Connection(FaultyLink link, Action lost) : IConnection
    {
        bool isBroken;

        public IConnection Inner { get; set; } = null!;

        public void Deliver(string message, Action<string> receive)
        {
            if (!isBroken)
                receive(message);
        }

        public void Send(string message)
        {
            if (isBroken)
                return;
            bool isRequestLost = link.LosesRequest?.Invoke(message) == true;
            isBroken = isRequestLost || link.LosesAnswer?.Invoke(message) == true;
            if (!isRequestLost)
                Inner.Send(message);
            if (!isBroken)
                return;
            Dispose();
            // As on a network, the loss is not noticed inside the call that sends.
            Frames.Context.Post(_ => lost(), null);
        }

        public void Dispose() => Inner.Dispose();
    }
}
