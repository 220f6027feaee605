namespace MorvellanServer;

/// <summary>
/// The way to a server, in this process or over the network. It carries JSON texts in both
/// directions and keeps their order.
/// </summary>
public interface IServerLink
{
    /// <param name="receive">Gets every message of the server, on any thread.</param>
    /// <param name="lost">Called once if the connection breaks.</param>
    /// <exception cref="ServerException">The server cannot be reached or cannot start.</exception>
    Task<IConnection> Open(Action<string> receive, Action lost);
}

public interface IConnection : IDisposable
{
    /// <summary>Queues the message and returns at once.</summary>
    void Send(string message);
}
