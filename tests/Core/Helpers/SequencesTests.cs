/*
 * Tests sequence helpers that cut, subtract, pair, map, reverse, join and pick at random. The
 * first tests compare results, using strings as sequences of characters. The later ones check how
 * sources are treated: they stay unchanged, are read lazily and released, and may be null for some
 * of the helpers.
 */
using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class SequencesTests
{
    /// <summary>
    /// A count of -1 means up to the end. A negative start is moved to 0 before counting, so -5
    /// with 2 still gives two items.
    /// </summary>
    [Theory]
    [InlineData(2, 3, "cde")]
    [InlineData(2, -1, "cdef")]
    [InlineData(-5, 2, "ab")]
    [InlineData(4, 10, "ef")]
    [InlineData(6, -1, "")]
    [InlineData(1, 0, "")]
    public void A_range_is_cut_out(int min, int count, string cut) =>
        Assert.Equal(cut, string.Concat(Range("abcdef", min, count)));

    /// <summary>
    /// Without removeAll, each target item cancels one match from the front: "12232" loses its
    /// first two 2s and keeps the last. Targets left over, as in "2222", have no effect.
    /// </summary>
    [Theory]
    [InlineData("12232", "22", false, "132")]
    [InlineData("12232", "22", true, "13")]
    [InlineData("12232", "2222", false, "13")]
    [InlineData("12232", "", true, "12232")]
    public void Items_are_taken_away(string items, string target, bool removeAll, string rest) =>
        Assert.Equal(rest, string.Concat(Except(items, target, removeAll)));

    [Fact]
    public void Neighbours_positions_and_order_are_kept()
    {
        Assert.Equal(["ab", "bc"], Gap("abc", (a, b) => $"{a}{b}"));
        Assert.Empty(Gap("a", (a, b) => 1));
        Assert.Equal(["a0", "b1"], Select("ab", (item, i) => $"{item}{i}"));
        Assert.Equal(["c", "b", "a"], Inverse(["a", "b", "c"]));
        Assert.Equal([1, 2, 3, 4, 5], Concat([1, 2], [3], [], new List<int> { 4, 5 }));
        Assert.Equal([1, 2, 3], Concat(new List<int> { 1 }, 2, 3));
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(10, 5)]
    [InlineData(0, 0)]
    [InlineData(-1, 0)]
    public void Picks_come_from_different_places(int count, int picked)
    {
        int[] items = [1, 2, 3, 4, 5];
        var picks = Random(items, count).ToArray();
        // The five items differ, so the number of distinct picks would fall short if a place were
        // drawn twice.
        Assert.Equal(picked, picks.Distinct().Count());
        Assert.Equal([1, 2, 3, 4, 5], items);
    }

    [Fact]
    public void Nothing_is_read_before_it_is_asked_for_and_the_source_is_released()
    {
        var log = new List<string>();
        IEnumerable<int> Source()
        {
            try
            {
                log.Add("read");
                yield return 1;
                yield return 2;
            }
            finally
            {
                log.Add("released");
            }
        }
        // Building the sequences must not touch the source. Gap needs two source items for its
        // first result, which is why Source yields two, and 7 is not among them, so Except has
        // something left to return.
        IEnumerable<int>[] sequences =
        [
            Range(Source(), 0),
            Select(Source(), (item, _) => item),
            Except(Source(), 7),
            Except(Source(), [7], true),
            Gap(Source(), (_, item) => item),
            Concat(Source(), [3]),
        ];
        Assert.Empty(log);
        foreach (var sequence in sequences)
        {
            log.Clear();
            using (var items = sequence.GetEnumerator())
                Assert.True(items.MoveNext());
            // The exact list also rules out a second pass over the source, which would add another
            // "read".
            Assert.Equal(["read", "released"], log);
        }
    }

    [Fact]
    public void A_missing_source_is_empty()
    {
        string? none = null;
        Assert.Empty(Range(none, 0));
        Assert.Empty(Random(none, 2));
        Assert.Empty(Select(none, (item, _) => item));
        Assert.Empty(Gap(none, (_, item) => item));
    }
}
