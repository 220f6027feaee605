using System.Net;
using System.Net.Sockets;

namespace Morvellan.Bench;

/// <summary>
/// Passes connections on to a host, which sees them come from another address of this machine.
/// </summary>
sealed class Relay : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly IPEndPoint from,
        to;
    readonly CancellationTokenSource end = new();

    public Relay(Uri host, string from)
    {
        this.from = new(IPAddress.Parse(from), 0);
        to = new(IPAddress.Loopback, host.Port);
        listener.Start();
        _ = Accept();
    }

    public Uri Address => new($"http://{listener.LocalEndpoint}");

    /// <summary>While this is set, the clients read nothing of what the host answers.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>Connects to the host directly, from the relay's address.</summary>
    public async Task<TcpClient> Connect()
    {
        var client = new TcpClient(from);
        await client.ConnectAsync(to);
        return client;
    }

    /// <summary>Cuts all connections off.</summary>
    public void Dispose()
    {
        listener.Dispose();
        end.Cancel();
    }

    async Task Accept()
    {
        try
        {
            while (true)
                _ = Join(await listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The relay was disposed.
        }
    }

    async Task Join(TcpClient client)
    {
        using var near = client;
        try
        {
            using var far = await Connect();
            await await Task.WhenAny(
                Copy(near.GetStream(), far.GetStream(), () => false),
                Copy(far.GetStream(), near.GetStream(), () => IsDeaf)
            );
        }
        catch (Exception error)
            when (error is SocketException or IOException or OperationCanceledException)
        {
            // One side has gone, and the other follows.
        }
    }

    async Task Copy(NetworkStream source, NetworkStream target, Func<bool> waits)
    {
        var buffer = new byte[1 << 16];
        while (await source.ReadAsync(buffer, end.Token) is > 0 and var count)
        {
            while (waits())
                await Task.Delay(10, end.Token);
            await target.WriteAsync(buffer.AsMemory(0, count), end.Token);
        }
    }
}
