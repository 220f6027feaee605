namespace Morvellan.Tests;

public sealed class HandRowTests
{
    [Theory]
    [InlineData(0, -1, 0, 0)]
    [InlineData(1, 0, 0, 1)]
    [InlineData(10, 0, 0, 3)]
    [InlineData(10, 4, 0, 2)]
    [InlineData(10, 4, 4, 2)]
    [InlineData(10, 4, 5, 7)]
    [InlineData(10, 4, 10, 8)]
    [InlineData(10, 9, 10, 7)]
    public void A_new_card_comes_between_strips_and_the_open_card_stays(
        int count,
        int open,
        int wanted,
        int index
    )
    {
        var before = HandRow.Of(new bool[count]);

        var (after, at) = before.Insert(wanted, open);

        Assert.Equal((index, count + 1), (at, after.Strips.Length));
        if (count > 1)
            Assert.Equal(before.Centre(open), after.Centre(at <= open ? open + 1 : open), .01f);
    }
}
