using System.Net.WebSockets;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using MorvellanServer;

namespace Morvellan.Bench;

/// <summary>A connection to a host that can send what no client would, and reads nothing.</summary>
sealed class RawSocket : IDisposable
{
    const char End = '\u001e';

    static readonly JsonSerializerOptions unescaped = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    readonly ClientWebSocket socket = new();

    public static async Task<RawSocket> Open(Uri host)
    {
        var opened = new RawSocket();
        var address = new UriBuilder(host) { Scheme = "ws", Path = HostLink.HubPath };
        await opened.socket.ConnectAsync(address.Uri, CancellationToken.None);
        await opened.Send(["""{"protocol":"json","version":1}"""]);
        return opened;
    }

    /// <summary>Opens the stream that carries a client's requests, and sends these.</summary>
    public Task Exchange(IEnumerable<string> requests) =>
        Send([
            """{"type":4,"invocationId":"0","target":"Exchange","arguments":[],"streamIds":["1"]}""",
            .. requests.Select(Item),
        ]);

    /// <summary>The message that carries a request once the stream is open.</summary>
    public static string Item(string request) =>
        new JsonObject
        {
            ["type"] = 2,
            ["invocationId"] = "1",
            ["item"] = request,
        }.ToJsonString(unescaped);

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
