/*
 * Tests helpers that search, compare, step through and reorder the items of lists, maps and enums.
 * The cases centre on ties, misses and empty input, where a helper has to choose between an
 * exception, a default and -1. Shuffling is made repeatable by ScriptedRandom, which replaces the
 * random numbers with a given list and keeps the bounds it was asked for.
 */
using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class ItemsTests
{
    /// <summary>
    /// A start outside the list is no error: -1 begins at the front, and 9 with wrapping goes round
    /// to the front as well. Without wrapping, an x before the start is not found.
    /// </summary>
    [Theory]
    [InlineData("xx.x", 2, true, 3)]
    [InlineData("xx..", 2, true, 0)]
    [InlineData("xx..", 2, false, -1)]
    [InlineData(".x.x", -1, false, 1)]
    [InlineData(".x.x", 9, true, 1)]
    [InlineData("....", 0, true, -1)]
    public void A_search_can_wrap_around(string items, int start, bool loop, int found) =>
        Assert.Equal(found, IndexOf(items, start, item => item == 'x', loop));

    [Fact]
    public void The_first_of_equals_is_found()
    {
        (string Name, int Key)[] items = [("a", 3), ("b", 7), ("c", 7), ("d", 3)];
        Assert.Equal("b", MaxItem(items, item => item.Key).Name);
        Assert.Equal("a", MinItem(items, item => item.Key).Name);
        Assert.Equal("a", MinItem(items, item => item.Key / 10f).Name);
        Assert.Equal(["b", "c"], MaxItems(items, item => item.Key).Select(item => item.Name));
        Assert.Equal(2, LastIndexOf(items, item => item.Key == 7));
        Assert.Equal(1, IndexOf(items, ("b", 7)));
        Assert.Throws<InvalidOperationException>(() => MaxItem(new int[0], item => item));
        Assert.Equal(0, MaxOrDefault(new int[0], item => item));
        // The default does not take part in the comparison, or 0 would beat -2 here.
        Assert.Equal(-2, MaxOrDefault([-4, -2], item => item));
    }

    [Fact]
    public void A_miss_gives_the_empty_item()
    {
        SArrayElement<int>[] items = [new("a", 1)];
        Assert.True(TryGet(items, item => item.name == "a", out var hit));
        Assert.False(TryGet(items, item => item.name == "A", out var miss));
        Assert.Equal((1, null), (hit.item, miss.name));
        Assert.False(TryGetKey(new StringIntDic { ["a"] = 1 }, 2, out var key));
        Assert.Null(key);
    }

    [Fact]
    public void A_map_tells_whether_a_key_is_new()
    {
        StringIntDic map = [];
        Assert.True(AddUnique(map, "a", 1));
        Assert.False(AddUnique(map, "a", 2));
        Assert.Equal(1, map["a"]);
        Assert.False(SetAlways(map, "a", 3));
        Assert.True(SetAlways(map, "b", 4));
        Assert.Equal((3, 4), (map["a"], map["b"]));
    }

    /// <summary>
    /// The declaration is out of order and has two names for 900 on purpose of the stepping test:
    /// steps go by value, and the second name adds no step, so 900 wraps to -1. An undeclared value
    /// such as 5 leads to the lowest one.
    /// </summary>
    enum Phase
    {
        Late = 900,
        First = -1,
        Draw = 100,
        AlsoLate = 900,
    }

    [Theory]
    [InlineData(-1, 100)]
    [InlineData(100, 900)]
    [InlineData(900, -1)]
    [InlineData(5, -1)]
    public void Values_are_stepped_in_their_order(int value, int next) =>
        Assert.Equal((Phase)next, Next((Phase)value));

    /// <summary>
    /// A generator that returns the given numbers and records the requested bounds.
    /// </summary>
    sealed class ScriptedRandom(params int[] numbers) : Random
    {
        public readonly List<(int, int)> Bounds = [];

        public override int Next(int minValue, int maxValue)
        {
            Bounds.Add((minValue, maxValue));
            // The count includes the draw just recorded, hence the - 1. A draw beyond the given
            // numbers throws, which makes an unexpected extra draw fail the test.
            return numbers[Bounds.Count - 1];
        }
    }

    [Fact]
    public void A_shuffle_draws_from_the_back()
    {
        // The last open place is swapped with the drawn one. Draw 0 of 4 gives d b c a, draw 2 of
        // 3 leaves c where it is, and draw 0 of 2 gives b d c a.
        var draws = new ScriptedRandom(0, 2, 0);
        List<string> deck = ["a", "b", "c", "d"];
        Assert.Same(deck, Shuffle(deck, draws));
        Assert.Equal(["b", "d", "c", "a"], deck);
        Assert.Equal([(0, 4), (0, 3), (0, 2)], draws.Bounds);

        string[] same = ["a", "b", "c", "d"];
        Shuffle(same, new ScriptedRandom(0, 2, 0));
        Assert.Equal(deck, same);
        // No numbers are given, so this passes only if a single item needs no draw.
        Shuffle(new[] { "alone" }, new ScriptedRandom());
    }

    [Fact]
    public void Only_items_of_the_list_change_places()
    {
        List<string> deck = ["a", "b", "c"];
        Swap(deck, "a", "z");
        Assert.Equal(["a", "b", "c"], deck);
        Swap(deck, "a", "c");
        Assert.Equal(["c", "b", "a"], deck);
    }
}
