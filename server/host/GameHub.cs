using System.Runtime.CompilerServices;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.SignalR;

namespace MorvellanServer;

/// <summary>Joins a client's two streams to a session of the server.</summary>
sealed class GameHub(AccountServer server, IConfiguration settings) : Hub
{
    public IAsyncEnumerable<string> Exchange(IAsyncEnumerable<string> requests)
    {
        // The rate limit holds for one stream, so a connection gets only one.
        if (!Context.Items.TryAdd(nameof(Exchange), true))
            throw new HubException("This connection has a stream already.");
        var answers = new Answers(Context.Abort);
        _ = Serve(requests, answers, Context);
        return answers.Read();
    }

    async Task Serve(IAsyncEnumerable<string> requests, Answers answers, HubCallerContext client)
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
        using var session = await server.Open(answers.Add, client.Abort);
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
            answers.End();
        }
    }

    /// <summary>What a client has yet to read. Too much of it ends the connection.</summary>
    sealed class Answers(Action disconnect)
    {
        const int MaxLetters = 16 << 20;

        readonly Channel<string> waiting = Channel.CreateUnbounded<string>();
        long letters;

        public void Add(string message)
        {
            if (Interlocked.Add(ref letters, message.Length) > MaxLetters)
                disconnect();
            else
                waiting.Writer.TryWrite(message);
        }

        public void End() => waiting.Writer.TryComplete();

        public async IAsyncEnumerable<string> Read(
            [EnumeratorCancellation] CancellationToken stop = default
        )
        {
            await foreach (string message in waiting.Reader.ReadAllAsync(stop))
            {
                Interlocked.Add(ref letters, -message.Length);
                yield return message;
            }
        }
    }
}
