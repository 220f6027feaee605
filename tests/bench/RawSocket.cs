using System.Net.WebSockets;
using System.Text;
using MorvellanServer;

namespace Morvellan.Bench;

/// <summary>A connection to a host that can send what no client would, and reads nothing.</summary>
sealed class RawSocket : IDisposable
{
    const char End = '\u001e';

    readonly ClientWebSocket socket = new();

    public static async Task<RawSocket> Open(Uri host)
    {
        var opened = new RawSocket();
        var address = new UriBuilder(host) { Scheme = "ws", Path = HostLink.HubPath };
        await opened.socket.ConnectAsync(address.Uri, CancellationToken.None);
        await opened.Send(["""{"protocol":"json","version":1}"""]);
        return opened;
    }

    /// <summary>Sends all messages at once.</summary>
    public async Task Send(IEnumerable<string> messages) =>
        await socket.SendAsync(
            Encoding.UTF8.GetBytes(string.Concat(messages.Select(message => message + End))),
            WebSocketMessageType.Text,
            endOfMessage: true,
            CancellationToken.None
        );

    public void Dispose() => socket.Dispose();
}
