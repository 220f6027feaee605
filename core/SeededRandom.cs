using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace MorvellanCore;

/// <summary>
/// Produces the same numbers as System.Random with the same seed, for ranges up to int.MaxValue.
/// Unlike System.Random, its state can be saved and restored.
/// </summary>
[JsonConverter(typeof(RandomJsonConverter))]
public sealed class SeededRandom : Random
{
    const int Size = 55;

    readonly int[] ring = new int[Size];
    int index;

    public SeededRandom(int seed)
    {
        var last = 161803398 - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        var next = 1;
        ring[Size - 1] = last;
        for (var i = 1; i < Size; i++)
        {
            ring[21 * i % Size - 1] = next;
            (last, next) = (next, Positive(last - next));
        }
        for (var i = 0; i < 4 * Size; i++)
            ring[i % Size] = Positive(ring[i % Size] - ring[(i % Size + 31) % Size]);
    }

    public SeededRandom(byte[] state)
    {
        if (state.Length != Size * sizeof(int))
            throw new ArgumentException("This is not the state of a generator", nameof(state));
        Buffer.BlockCopy(state, 0, ring, 0, state.Length);
    }

    // The ring is rotated to start at the current index, so the index need not be saved.
    public byte[] State =>
        MemoryMarshal.AsBytes<int>([.. ring[index..], .. ring[..index]]).ToArray();

    public override int Next()
    {
        var drawn = ring[index] - ring[(index + 21) % Size];
        drawn = drawn == int.MaxValue ? drawn - 1 : Positive(drawn);
        ring[index] = drawn;
        index = (index + 1) % Size;
        return drawn;
    }

    protected override double Sample() => Next() * (1.0 / int.MaxValue);

    public override void NextBytes(byte[] buffer) => NextBytes(buffer.AsSpan());

    public override void NextBytes(Span<byte> buffer)
    {
        foreach (ref var value in buffer)
            value = (byte)Next();
    }

    static int Positive(int number) => number < 0 ? number + int.MaxValue : number;
}
