using System.Buffers;
using System.Diagnostics;
using System.IO.Pipelines;

namespace MorvellanServer;

/// <summary>Lets only so much through in a second. A client may be ahead by two seconds.</summary>
sealed class Pace(double perSecond)
{
    static readonly TimeSpan most = TimeSpan.FromSeconds(2);

    readonly long start = Stopwatch.GetTimestamp();

    /// <summary>The time that everything so far should have taken.</summary>
    TimeSpan due;

    public Task Wait(double amount, CancellationToken stop)
    {
        var now = Stopwatch.GetElapsedTime(start);
        due = (due > now ? due : now) + TimeSpan.FromSeconds(amount / perSecond);
        return due - now > most ? Task.Delay(due - now - most, stop) : Task.CompletedTask;
    }
}

/// <summary>Reads from a client through an inner pipe, and may hold back what has arrived.</summary>
abstract class PacedPipe(IDuplexPipe inner) : PipeReader, IDuplexPipe
{
    /// <summary>What was read last, and how much of it is still to be read again.</summary>
    ReadOnlySequence<byte> last;

    public PipeReader Input => this;
    public PipeWriter Output => inner.Output;

    protected long Kept { get; private set; }

    public override async ValueTask<ReadResult> ReadAsync(CancellationToken stop = default)
    {
        var result = await inner.Input.ReadAsync(stop);
        last = await Pass(result.Buffer, stop);
        bool isAll = last.Length == result.Buffer.Length;
        return new(last, result.IsCanceled, result.IsCompleted && isAll);
    }

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
    {
        Kept = last.Slice(consumed).Length;
        inner.Input.AdvanceTo(consumed, examined);
    }

    public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

    public override void CancelPendingRead() => inner.Input.CancelPendingRead();

    public override void Complete(Exception? exception = null) => inner.Input.Complete(exception);

    /// <summary>Who reads without waiting finds nothing.</summary>
    public override bool TryRead(out ReadResult result)
    {
        result = default;
        return false;
    }

    /// <summary>Waits until the bytes may be read, and returns those that are read now.</summary>
    protected abstract ValueTask<ReadOnlySequence<byte>> Pass(
        ReadOnlySequence<byte> arrived,
        CancellationToken stop
    );
}

/// <summary>
/// A connection that reads only so many bytes a second, whatever they are: also a refused request or a
/// ping costs time.
/// </summary>
sealed class PacedConnection(IDuplexPipe inner, double bytesPerSecond) : PacedPipe(inner)
{
    readonly Pace pace = new(bytesPerSecond);

    protected override async ValueTask<ReadOnlySequence<byte>> Pass(
        ReadOnlySequence<byte> arrived,
        CancellationToken stop
    )
    {
        await pace.Wait(arrived.Length - Kept, stop);
        return arrived;
    }
}
