using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.SignalR;

namespace MorvellanServer;

/// <summary>Joins a client's two streams to a session of the server.</summary>
sealed class GameHub(AccountServer server, IConfiguration settings) : Hub
{
    /// <summary>
    /// Tells apart who may use up what. Whoever has one IPv6 address has all that begin alike.
    /// </summary>
    public static string AddressOf(HttpContext context) =>
        context.Connection.RemoteIpAddress switch
        {
            { IsIPv4MappedToIPv6: true } address => $"{address.MapToIPv4()}",
            { AddressFamily: AddressFamily.InterNetworkV6 } address => Convert.ToHexString(
                address.GetAddressBytes().AsSpan(0, 8)
            ),
            var address => $"{address}",
        };

    /// <summary>
    /// The requests are texts, which stay undecoded, at half the size, until it is their turn.
    /// </summary>
    public IAsyncEnumerable<Reply> Exchange(ChannelReader<JsonElement> requests)
    {
        var answers = new Answers();
        // The rate limit holds for one stream, so a connection gets only one.
        if (Context.Items.TryAdd(nameof(Exchange), true))
            _ = Serve(requests, answers, Context);
        else
            Context.Abort();
        return answers.Read();
    }

    async Task Serve(ChannelReader<JsonElement> requests, Answers answers, HubCallerContext client)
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
        var session = server.Open(
            reply =>
            {
                bool isTaken = answers.TryAdd(reply);
                if (!isTaken)
                    client.Abort();
                return isTaken;
            },
            AddressOf(client.GetHttpContext()!)
        );
        using var _ = client.ConnectionAborted.Register(session.Abandon);
        try
        {
            while (await requests.WaitToReadAsync())
            {
                await limiter.AcquireAsync(1, client.ConnectionAborted);
                if (requests.TryRead(out var request))
                    session.Send(request.GetString() ?? "");
            }
        }
        finally
        {
            // A client that leaves in good order waits until all it has sent is done.
            await session.Close();
            answers.End(isAborted: client.ConnectionAborted.IsCancellationRequested);
        }
    }

    /// <summary>What a client has yet to read.</summary>
    sealed class Answers
    {
        const int MaxBytes = 3 << 20,
            MaxBytesOfAll = 48 << 20;

        static long bytesOfAll;

        readonly Channel<Reply> waiting = Channel.CreateUnbounded<Reply>();
        long bytes;

        /// <summary>
        /// Returns false if too much is waiting. While all clients together have too much, each may
        /// only have a little.
        /// </summary>
        public bool TryAdd(Reply reply)
        {
            long own = Interlocked.Add(ref bytes, reply.Size),
                all = Interlocked.Add(ref bytesOfAll, reply.Size),
                most = all <= MaxBytesOfAll ? MaxBytes : MaxBytes / 16;
            if (own <= most && waiting.Writer.TryWrite(reply))
                return true;
            Release(reply);
            return false;
        }

        public void End(bool isAborted)
        {
            waiting.Writer.TryComplete();
            if (isAborted)
                Clear();
        }

        public async IAsyncEnumerable<Reply> Read(
            [EnumeratorCancellation] CancellationToken stop = default
        )
        {
            try
            {
                await foreach (var reply in waiting.Reader.ReadAllAsync(stop))
                {
                    Release(reply);
                    yield return reply;
                }
            }
            finally
            {
                Clear();
            }
        }

        void Clear()
        {
            while (waiting.Reader.TryRead(out var reply))
                Release(reply);
        }

        void Release(Reply reply)
        {
            Interlocked.Add(ref bytes, -reply.Size);
            Interlocked.Add(ref bytesOfAll, -reply.Size);
        }
    }
}
