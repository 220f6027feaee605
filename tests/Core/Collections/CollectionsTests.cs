/*
 * Pins down a packed id list, a bit set, a two-way and an ordered dictionary and some list helpers
 * by their visible results. UIntList is compared word by word: a header of count * 64 + width,
 * then the ids packed from the low bits up. Changing that layout breaks the literal numbers here.
 */
namespace Morvellan.Tests;

public class CollectionsTests
{
    /// <summary>
    /// The ids [3, 0, 2] need two bits each, so the header is 3 * 64 + 2 = 194 and the word is 3 |
    /// 0 &lt;&lt; 2 | 2 &lt;&lt; 4 = 35. At width 10 a word takes four ids, the fourth in the two
    /// bits left over: 2 fits there, but 400 does not, which moves that list to width 16.
    /// </summary>
    [Theory]
    [InlineData(new int[0], new[] { 1 })]
    [InlineData(new[] { 0 }, new[] { 65, 0 })]
    [InlineData(new[] { 3, 0, 2 }, new[] { 194, 35 })]
    [InlineData(new[] { 300, 5, 7, 2, 1000 }, new[] { 330, -2140138196, 1000 })]
    [InlineData(new[] { 300, 1, 2, 400 }, new[] { 4 * 64 + 16, 300 | 1 << 16, 2 | 400 << 16 })]
    [InlineData(new[] { 7, 40000 }, new[] { 2 * 64 + 16, -1673527289 })]
    [InlineData(new[] { int.MaxValue, 5 }, new[] { 2 * 64 + 32, int.MaxValue, 5 })]
    public void Ids_are_packed_whole(int[] ids, int[] words)
    {
        Assert.Equal(words, new UIntList { Encoded = words }.Encoded);
        UIntList list = [.. ids];
        Assert.Equal(words, list.Encoded);
        list.Encoded = list.Encoded;
        Assert.Equal(ids, list);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(15, 4)]
    [InlineData(16, 8)]
    [InlineData(255, 8)]
    [InlineData(256, 10)]
    [InlineData(1024, 16)]
    [InlineData(65536, 32)]
    public void The_largest_id_sets_the_width(int largest, int width)
    {
        UIntList list = [largest, 0];
        Assert.Equal(width, list.Encoded.First() & 63);
        // The width follows the ids still present, so with 0 alone it falls back to one bit.
        list.Remove(largest);
        Assert.Equal(1, list.Encoded.First() & 63);
    }

    /// <summary>
    /// The words present limit the result, not the count in the header: the third row claims
    /// 33,554,431 ids of 16 bits, but its single word holds two, 7 and 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5 * 64 }, new int[0])]
    [InlineData(new[] { 5 * 64 + 63, 1 }, new int[0])]
    [InlineData(new[] { int.MaxValue - 63 + 16, 7 }, new[] { 7, 0 })]
    [InlineData(new[] { 3 * 64 + 32, 8, 9 }, new[] { 8, 9 })]
    public void A_damaged_list_decodes_its_remaining_values(int[] words, int[] ids)
    {
        using var log = new LogLines();
        Assert.Equal(ids, new UIntList { Encoded = words });
        Assert.Single(log.At(MorvellanEngine.LogLevel.Warning));
    }

    [Fact]
    public void Bits_beyond_the_bound_are_kept_but_not_listed()
    {
        var bits = new BitContainer(40);
        // Id 100 lies above the bound of 40 yet is stored, in a fourth 32-bit word since 100 / 32
        // = 3. The listing is ascending, whatever the order of these calls.
        foreach (var id in new[] { 100, 39, 31, 0 })
            bits.Set(id);
        Assert.Equal([0, 31, 39], bits.Values);
        Assert.Equal([true, false, false], new[] { 100, 99, 1000 }.Select(bits.Has));
        Assert.Equal(4, bits.Data.Count);
        Assert.Equal([0, 31, 39], new BitContainer(40, bits.Data).Values);
    }

    [Fact]
    public void A_value_leads_back_to_its_key()
    {
        BiDictionary<int, DayOfWeek> days = new()
        {
            { 0, DayOfWeek.Monday },
            { 1, DayOfWeek.Sunday },
        };
        Assert.Equal(DayOfWeek.Monday, days[0]);
        Assert.Equal(1, days[DayOfWeek.Sunday]);
        Assert.True(days.TryGetValue(0, out DayOfWeek day));
        Assert.Equal(DayOfWeek.Monday, day);
        Assert.False(days.Contains(DayOfWeek.Friday));
        Assert.Throws<KeyNotFoundException>(() => days[DayOfWeek.Friday]);
        // Key 2 is new, but Sunday is taken: a repeated value would leave the lookup by value with
        // two answers.
        Assert.Throws<ArgumentException>(() => days.Add(2, DayOfWeek.Sunday));

        BiDictionary<string, int> indexed = new() { ["a"] = 1, ["b"] = 2 };
        Assert.Equal("b", indexed[2]);
    }

    [Fact]
    public void Entries_are_listed_as_they_were_added()
    {
        OrderedDictionary<int, string> map = new()
        {
            { 3, "c" },
            { 1, "a" },
            { 2, "b" },
        };
        map.Remove(1);
        map.Add(1, "a");
        Assert.Equal([(3, "c"), (2, "b"), (1, "a")], map.OrderedList());
    }

    [Theory]
    [InlineData(5, new[] { 1, 2, 3, 0, 0 })]
    [InlineData(3, new[] { 1, 2, 3 })]
    [InlineData(1, new[] { 1 })]
    public void A_list_takes_a_new_size(int size, int[] items)
    {
        List<int> list = [1, 2, 3];
        ListHelper.Resize(list, size);
        Assert.Equal(items, list);
    }

    [Fact]
    public void A_list_pops_from_both_ends()
    {
        List<int> list = [1, 2, 3];
        // Tuple parts are evaluated from left to right, so 1 leaves before 3 and the remaining 2
        // is both front and back.
        Assert.Equal((1, 3), (ListHelper.PopFront(list), ListHelper.PopBack(list)));
        Assert.Equal((2, 2), (ListHelper.Front(list), ListHelper.Back(list)));
        Assert.Equal(2, MorvellanCoreUtil.Dequeue(list));
        Assert.True(ListHelper.IsEmpty(list) && ListHelper.IsEmpty<int>(null));
        Assert.Throws<ArgumentOutOfRangeException>(() => ListHelper.PopFront(list));
    }
}
