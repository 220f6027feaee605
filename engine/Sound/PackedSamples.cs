namespace MorvellanEngine;

/// <summary>
/// Stereo samples at one byte each, which halves the memory that the music takes. A byte holds a
/// sample's distance from the line through the two before it, in steps that are as fine as its
/// block allows. Each block can be unpacked by itself.
/// </summary>
public sealed class PackedSamples
{
    /// <summary>The number of frames in a block. A frame is one sample of each channel.</summary>
    public const int BlockFrames = 128;

    const int BlockSamples = 2 * BlockFrames;

    /// <summary>Leaves room for the rounding errors of the two samples before.</summary>
    const int MaxSteps = sbyte.MaxValue - 3;

    readonly sbyte[] distances;

    /// <summary>
    /// The state at the start of each block, for the left and then the right channel.
    /// </summary>
    readonly Channel[] starts;

    public PackedSamples(short[] interleaved)
    {
        distances = new sbyte[interleaved.Length];
        starts = new Channel[2 * ((Frames + BlockFrames - 1) / BlockFrames)];
        for (int i = 0; i < starts.Length; i++)
            Pack(interleaved, block: i / 2, side: i % 2);
    }

    public int Frames => distances.Length / 2;

    /// <summary>Writes a block's interleaved samples to the start of the target.</summary>
    public void Unpack(int block, Span<short> target)
    {
        var (first, end) = RangeOf(block);
        for (int side = 0; side < 2; side++)
        {
            var channel = starts[2 * block + side];
            for (int i = first + side; i < end; i += 2)
                target[i - first] = channel.Advance(distances[i]);
        }
    }

    (int First, int End) RangeOf(int block) =>
        (block * BlockSamples, Math.Min(distances.Length, (block + 1) * BlockSamples));

    void Pack(short[] samples, int block, int side)
    {
        var (first, end) = RangeOf(block);
        first += side;
        short At(int i) => i < 0 ? default : samples[i];
        int widest = 0;
        for (int i = first; i < end; i += 2)
            widest = Math.Max(widest, Math.Abs(samples[i] - 2 * At(i - 2) + At(i - 4)));
        var channel = starts[2 * block + side] = new(
            At(first - 4),
            At(first - 2),
            (short)(widest / MaxSteps + 1)
        );
        for (int i = first; i < end; i += 2)
        {
            distances[i] = (sbyte)
                MathF.Round((samples[i] - channel.Predicted) / (float)channel.Step);
            channel.Advance(distances[i]);
        }
    }

    record struct Channel(short BeforeLast, short Last, short Step)
    {
        public readonly int Predicted => 2 * Last - BeforeLast;

        public short Advance(sbyte distance)
        {
            (BeforeLast, Last) = (Last, short.CreateSaturating(Predicted + distance * Step));
            return Last;
        }
    }
}
