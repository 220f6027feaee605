using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.SignalR;

namespace MorvellanServer;

/// <summary>Joins a client's two streams to a session of the server.</summary>
sealed class GameHub(AccountServer server, IConfiguration settings) : Hub
{
    /// <summary>A client that lets this many messages pile up unread is disconnected.</summary>
    const int MaxUnread = 2000;

    public ChannelReader<string> Exchange(IAsyncEnumerable<string> requests)
    {
        // The rate limit holds for one stream, so a connection gets only one.
        if (!Context.Items.TryAdd(nameof(Exchange), true))
            throw new HubException("This connection has a stream already.");
        var answers = Channel.CreateBounded<string>(MaxUnread);
        _ = Serve(requests, answers.Writer, Context);
        return answers.Reader;
    }

    async Task Serve(
        IAsyncEnumerable<string> requests,
        ChannelWriter<string> answers,
        HubCallerContext client
    )
    {
        int rate = settings.GetValue<int>("RequestsPerSecond");
        using var limiter = new TokenBucketRateLimiter(
            new()
            {
                TokenLimit = 5 * rate,
                TokensPerPeriod = rate,
                ReplenishmentPeriod = TimeSpan.FromSeconds(1),
                QueueLimit = 1,
            }
        );
        using var session = await server.Open(Send, client.Abort);
        try
        {
            await foreach (string request in requests)
            {
                await limiter.AcquireAsync(1, client.ConnectionAborted);
                session.Send(request);
            }
        }
        finally
        {
            answers.TryComplete();
        }

        void Send(string message)
        {
            if (!answers.TryWrite(message))
                client.Abort();
        }
    }
}
