namespace MorvellanCore;

/// <summary>
/// A list of non-negative ids, which the account stores packed into 32-bit words.
/// </summary>
public class UIntList : List<int>
{
    const int BIT_COUNT = 32;

    static readonly int[] widths = [1, 2, 4, 8, 10, 16, BIT_COUNT];

    /// <summary>The largest value, or 0 for an empty list.</summary>
    public int max => this.DefaultIfEmpty().Max();

    /// <summary>
    /// The packed form: a header (count × 64 + bits per value), then the values, filling each word
    /// from its lowest bit.
    /// </summary>
    public IEnumerable<int> Encoded
    {
        get
        {
            var width = widths.First(Holds);
            yield return Count << 6 | width;
            foreach (var values in this.Chunk(ValuesPerWord(width)))
            {
                var word = 0;
                for (var i = 0; i < values.Length; i++)
                    word |= values[i] << i * width;
                yield return word;
            }
        }
        set => Decode([.. value]);
    }

    // At a width of 10, only two bits of a word are left for its fourth value.
    bool Holds(int width) =>
        this.All(value => value < 1L << width)
        && (width != 10 || !this.Where((value, i) => i % 4 == 3 && value > 3).Any());

    static int ValuesPerWord(int width) => (BIT_COUNT - 1) / width + 1;

    /// <summary>
    /// Damaged data must not keep the account from loading, so this decodes the values that are
    /// present and logs a warning.
    /// </summary>
    void Decode(int[] words)
    {
        Clear();
        if (words is [] or [< 64, ..])
            return;
        var (count, width) = (words[0] >> 6, words[0] & 63);
        if (width is 0 or > BIT_COUNT)
        {
            MorvellanCoreUtil.LogWarning($"An id list has values of {width} bits: left empty");
            return;
        }
        var perWord = ValuesPerWord(width);
        var stored = (words.Length - 1L) * perWord;
        if (stored < count)
            MorvellanCoreUtil.LogWarning($"An id list of {count} has only {stored} values");
        for (var i = 0; i < Math.Min(count, stored); i++)
        {
            var bits = (uint)words[1 + i / perWord] >> i % perWord * width;
            Add((int)(bits & (1L << width) - 1));
        }
    }
}
