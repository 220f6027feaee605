using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Threading.Channels;
using Microsoft.AspNetCore.SignalR;

namespace MorvellanServer;

/// <summary>Joins a client's two streams to a session of the server.</summary>
sealed class GameHub(AccountServer server) : Hub
{
    /// <summary>
    /// The requests are texts, which stay undecoded, at half the size, until it is their turn. See
    /// <see cref="RequestConverter"/>.
    /// </summary>
    public IAsyncEnumerable<Reply> Exchange(ChannelReader<JsonElement> requests)
    {
        var answers = new Answers(
            FairShare.KeyOf(Context.GetHttpContext()!.Connection.RemoteIpAddress)
        );
        // What waits for a stream is limited, so a connection gets only one.
        if (Context.Items.TryAdd(nameof(Exchange), true))
            _ = Serve(requests, answers, Context);
        else
            Context.Abort();
        return answers.Read();
    }

    async Task Serve(ChannelReader<JsonElement> requests, Answers answers, HubCallerContext client)
    {
        var session = server.Open(
            reply =>
            {
                bool isTaken = answers.TryAdd(reply);
                if (!isTaken)
                    client.Abort();
                return isTaken;
            },
            answers.Address
        );
        using var _ = client.ConnectionAborted.Register(session.Abandon);
        var open = new OpenRequests(session, answers.Address);
        try
        {
            await foreach (var request in requests.ReadAllAsync())
                await open.Add(request, client.ConnectionAborted);
        }
        finally
        {
            // A client that leaves in good order waits until all it has sent is done.
            await session.Close();
            answers.End();
        }
    }

    /// <summary>
    /// The requests of a client at a network address that are not done yet. While there are too many,
    /// nothing more is read from the connection.
    /// </summary>
    sealed class OpenRequests(Session session, string address)
    {
        /// <summary>The bytes that a request takes beside its text, and for each byte of that.</summary>
        const int CostOfRequest = 2000,
            CostOfFileByte = 3,
            CostOfByte = 10;

        static readonly FairShare bytesOfAll = new(64 << 20);

        readonly SemaphoreSlim places = new(Limits.OpenRequests);

        public async Task Add(JsonElement request, CancellationToken gone)
        {
            int length = JsonMarshal.GetRawUtf8Value(request).Length,
                size =
                    CostOfRequest
                    + length * (length > Limits.Request ? CostOfFileByte : CostOfByte);
            try
            {
                await places.WaitAsync(gone);
                while (!bytesOfAll.TryTake(address, size))
                    await Task.Delay(10, gone);
                _ = Finish(session.Send(TextOf(request)), size);
            }
            catch (OperationCanceledException)
            {
                // The client has gone, so the request is forgotten.
            }
        }

        async Task Finish(Task request, int size)
        {
            await request;
            bytesOfAll.GiveBack(address, size);
            places.Release();
        }

        /// <summary>A text that is not sound is a request without content.</summary>
        static string TextOf(JsonElement request)
        {
            try
            {
                return request.GetString() ?? "";
            }
            catch (InvalidOperationException)
            {
                return "";
            }
        }
    }

    /// <summary>What a client at a network address has yet to read.</summary>
    sealed class Answers(string address)
    {
        const int MaxBytes = 3 << 20;

        static readonly FairShare bytesOfAll = new(48 << 20);

        readonly Channel<Reply> waiting = Channel.CreateUnbounded<Reply>();
        long bytes;

        public string Address => address;

        /// <summary>Returns false if too much is waiting, or the client takes no more.</summary>
        public bool TryAdd(Reply reply)
        {
            if (!bytesOfAll.TryTake(address, reply.Size))
                return false;
            if (
                Interlocked.Add(ref bytes, reply.Size) <= MaxBytes
                && waiting.Writer.TryWrite(reply)
            )
                return true;
            Release(reply);
            return false;
        }

        public void End() => waiting.Writer.TryComplete();

        public async IAsyncEnumerable<Reply> Read(
            [EnumeratorCancellation] CancellationToken stop = default
        )
        {
            try
            {
                await foreach (var reply in waiting.Reader.ReadAllAsync(stop))
                    try
                    {
                        yield return reply;
                    }
                    finally
                    {
                        Release(reply);
                    }
            }
            finally
            {
                // A client can cancel its stream and stay, but then gets no more answers.
                End();
                while (waiting.Reader.TryRead(out var reply))
                    Release(reply);
            }
        }

        void Release(Reply reply)
        {
            Interlocked.Add(ref bytes, -reply.Size);
            bytesOfAll.GiveBack(address, reply.Size);
        }
    }
}
