/*
 * Stores non-negative ids in a list of 32-bit words: id / 32 picks the word and id % 32 the bit,
 * so id 37 is bit 5 of word 1. Set adds words as needed, even beyond Max, and Has takes missing
 * words as empty.
 */
namespace MorvellanCore;

/// <summary>A set of ids, one bit each.</summary>
public class BitContainer(int max, IEnumerable<int> values)
{
    const int BIT_COUNT = 32;

    public BitContainer(int max)
        : this(max, new int[max / BIT_COUNT + 1]) { }

    public int Max => max;

    public List<int> Data
    {
        get;
        // Copies the words, so that a later Set does not change the caller's list.
        set => field = [.. value];
    } = [.. values];

    public void Set(int value)
    {
        while (Data.Count <= value / BIT_COUNT)
            Data.Add(0);
        Data[value / BIT_COUNT] |= 1 << value % BIT_COUNT;
    }

    public bool Has(int value) =>
        value / BIT_COUNT < Data.Count && (Data[value / BIT_COUNT] & 1 << value % BIT_COUNT) != 0;

    /// <summary>The ids in the set that are below Max.</summary>
    public IEnumerable<int> Values
    {
        get
        {
            for (var id = 0; id < Math.Min(Max, Data.Count * BIT_COUNT); id++)
                if (Has(id))
                    yield return id;
        }
    }
}
