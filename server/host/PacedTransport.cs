using System.Buffers;
using System.IO.Pipelines;

namespace MorvellanServer;

/// <summary>
/// Reads only so many messages a second from a client. A message is buffered, decoded and stored as a
/// whole, and each has a cost of its own, also one that asks for nothing.
/// </summary>
sealed class PacedTransport(IDuplexPipe inner, string address, double messagesPerSecond)
    : PacedPipe(inner)
{
    /// <summary>Ends each message.</summary>
    const byte Separator = 0x1e;

    /// <summary>
    /// The large messages that can arrive at once. Each takes ten times its size while it is decoded.
    /// </summary>
    static readonly FairShare largeMessages = new(12);

    readonly Pace pace = new(messagesPerSecond);
    bool isLarge;

    public override ValueTask<ReadResult> ReadAsync(CancellationToken stop = default)
    {
        if (Kept == 0)
            EndLargeMessage();
        return base.ReadAsync(stop);
    }

    public override void Complete(Exception? exception = null)
    {
        EndLargeMessage();
        base.Complete(exception);
    }

    /// <summary>Returns one message at most.</summary>
    protected override async ValueTask<ReadOnlySequence<byte>> Pass(
        ReadOnlySequence<byte> arrived,
        CancellationToken stop
    )
    {
        if (arrived.PositionOf(Separator) is { } end)
        {
            arrived = arrived.Slice(0, arrived.GetPosition(1, end));
            await pace.Wait(1, stop);
        }
        while (arrived.Length > Limits.Request && !isLarge)
            if (!(isLarge = largeMessages.TryTake(address, 1)))
                await Task.Delay(100, stop);
        return arrived;
    }

    void EndLargeMessage()
    {
        if (isLarge)
            largeMessages.GiveBack(address, 1);
        isLarge = false;
    }
}
