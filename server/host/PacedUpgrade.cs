using System.Diagnostics;
using Microsoft.AspNetCore.Http.Features;

namespace MorvellanServer;

/// <summary>
/// Reads only so many bytes a second from a client. A message is buffered, decoded and stored as a
/// whole, so nobody may send large ones faster than the host can take them from everybody.
/// </summary>
sealed class PacedUpgrade(IHttpUpgradeFeature inner, double bytesPerSecond) : IHttpUpgradeFeature
{
    public bool IsUpgradableRequest => inner.IsUpgradableRequest;

    public async Task<Stream> UpgradeAsync() =>
        new PacedStream(await inner.UpgradeAsync(), bytesPerSecond);

    sealed class PacedStream(Stream inner, double bytesPerSecond) : Stream
    {
        /// <summary>A client may be ahead by what it can send in this time.</summary>
        static readonly TimeSpan most = TimeSpan.FromSeconds(2);

        readonly long start = Stopwatch.GetTimestamp();

        /// <summary>The time that all bytes so far should have taken.</summary>
        TimeSpan due;

        public override bool CanRead => true;
        public override bool CanWrite => true;
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();

        public override long Position
        {
            get => throw new NotSupportedException();
            set => throw new NotSupportedException();
        }

        public override async ValueTask<int> ReadAsync(
            Memory<byte> buffer,
            CancellationToken stop = default
        )
        {
            int count = await inner.ReadAsync(buffer, stop);
            var now = Stopwatch.GetElapsedTime(start);
            due = (due > now ? due : now) + TimeSpan.FromSeconds(count / bytesPerSecond);
            if (due - now > most)
                await Task.Delay(due - now - most, stop);
            return count;
        }

        public override ValueTask WriteAsync(
            ReadOnlyMemory<byte> buffer,
            CancellationToken stop = default
        ) => inner.WriteAsync(buffer, stop);

        public override Task FlushAsync(CancellationToken stop) => inner.FlushAsync(stop);

        public override int Read(byte[] buffer, int offset, int count) =>
            inner.Read(buffer, offset, count);

        public override void Write(byte[] buffer, int offset, int count) =>
            inner.Write(buffer, offset, count);

        public override void Flush() => inner.Flush();

        public override long Seek(long offset, SeekOrigin origin) =>
            throw new NotSupportedException();

        public override void SetLength(long value) => throw new NotSupportedException();

        protected override void Dispose(bool isDisposing)
        {
            if (isDisposing)
                inner.Dispose();
            base.Dispose(isDisposing);
        }
    }
}
