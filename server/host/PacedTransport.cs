using System.Buffers;
using System.Diagnostics;
using System.IO.Pipelines;

namespace MorvellanServer;

/// <summary>
/// Reads only so many bytes and messages a second from a client. A message is buffered, decoded and
/// stored as a whole, and each has a cost of its own, also one that asks for nothing.
/// </summary>
sealed class PacedTransport(
    IDuplexPipe inner,
    string address,
    double bytesPerSecond,
    double messagesPerSecond
) : PipeReader, IDuplexPipe
{
    /// <summary>Ends each message.</summary>
    const byte Separator = 0x1e;

    /// <summary>A client may be ahead by what it can send in this time.</summary>
    static readonly TimeSpan most = TimeSpan.FromSeconds(2);

    /// <summary>
    /// The large messages that can arrive at once. Each takes ten times its size while it is decoded.
    /// </summary>
    static readonly FairShare largeMessages = new(12);

    readonly long start = Stopwatch.GetTimestamp();

    /// <summary>The time that all messages so far should have taken.</summary>
    TimeSpan due;

    /// <summary>What was read last, and how much of it is still to be read again.</summary>
    ReadOnlySequence<byte> last;
    long kept;
    bool isLarge;

    public PipeReader Input => this;
    public PipeWriter Output => inner.Output;

    /// <summary>Returns one message at most.</summary>
    public override async ValueTask<ReadResult> ReadAsync(CancellationToken stop = default)
    {
        if (kept == 0)
            EndLargeMessage();
        var result = await inner.Input.ReadAsync(stop);
        last = result.Buffer;
        double seconds = 0;
        if (last.PositionOf(Separator) is { } end)
        {
            last = last.Slice(0, last.GetPosition(1, end));
            seconds = 1 / messagesPerSecond;
        }
        seconds += (last.Length - kept) / bytesPerSecond;
        var now = Stopwatch.GetElapsedTime(start);
        due = (due > now ? due : now) + TimeSpan.FromSeconds(seconds);
        if (due - now > most)
            await Task.Delay(due - now - most, stop);
        while (last.Length > Limits.Request && !isLarge)
            if (!(isLarge = largeMessages.TryTake(address, 1)))
                await Task.Delay(100, stop);
        bool isAll = last.Length == result.Buffer.Length;
        return new(last, result.IsCanceled, result.IsCompleted && isAll);
    }

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
    {
        kept = last.Slice(consumed).Length;
        inner.Input.AdvanceTo(consumed, examined);
    }

    public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

    public override void CancelPendingRead() => inner.Input.CancelPendingRead();

    public override void Complete(Exception? exception = null)
    {
        EndLargeMessage();
        inner.Input.Complete(exception);
    }

    /// <summary>Nobody reads without waiting.</summary>
    public override bool TryRead(out ReadResult result) => throw new NotSupportedException();

    void EndLargeMessage()
    {
        if (isLarge)
            largeMessages.GiveBack(address, 1);
        isLarge = false;
    }
}
