using System.Threading.Channels;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR.Client;

namespace MorvellanServer;

/// <summary>The link to a host: one SignalR stream in each direction.</summary>
public sealed class HostLink(Uri address) : IServerLink
{
    public const string HubPath = "/game";
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>Works on another thread, since building the first connection takes long.</summary>
    public Task<IConnection> Open(Action<string> receive, Action lost) =>
        Task.Run(() => Connect(receive, lost));

    async Task<IConnection> Connect(Action<string> receive, Action lost)
    {
        if (address.Scheme != "https" && !(address.Scheme == "http" && address.IsLoopback))
            throw new ServerException(ServerError.Unavailable, "a host needs an https address");
        var hub = new HubConnectionBuilder()
            .WithUrl(
                new Uri(address, HubPath),
                HttpTransportType.WebSockets,
                options => options.SkipNegotiation = true
            )
            .WithServerTimeout(Patience)
            .Build();
        try
        {
            using var timeout = new CancellationTokenSource(Patience);
            await hub.StartAsync(timeout.Token);
        }
        catch (Exception error)
        {
            await hub.DisposeAsync();
            throw new ServerException(ServerError.Unavailable, address.Authority, error);
        }
        var connection = new HubStream(hub);
        _ = Task.Run(() => connection.Pump(receive, lost));
        return connection;
    }

    sealed class HubStream(HubConnection hub) : IConnection
    {
        readonly Channel<string> requests = Channel.CreateUnbounded<string>();

        public void Send(string message) => requests.Writer.TryWrite(message);

        /// <summary>What was sent still reaches the host, which then ends its stream.</summary>
        public void Dispose() => requests.Writer.TryComplete();

        public async Task Pump(Action<string> receive, Action lost)
        {
            try
            {
                await foreach (var message in hub.StreamAsync<string>("Exchange", requests.Reader))
                    receive(message);
            }
            catch (Exception)
            {
                // However the stream has ended, the client only needs to know that it has.
            }
            lost();
            await hub.DisposeAsync();
        }
    }
}
