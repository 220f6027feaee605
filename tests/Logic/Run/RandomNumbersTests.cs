/*
 * Checks the seeded generator of the current run, which Player.Random, Range and RandomSample draw
 * from. Its saved state is a seed and the number of draws made, and a list of overrides can fix
 * the result of single draws. The tests reset it first, so each knows the sequence it starts from.
 */
namespace Morvellan.Tests;

public sealed class RandomNumbersTests : RunTest
{
    static RandomGenerator Numbers => Player.Instance!.randomGenerator;

    [Fact]
    public void A_loaded_run_goes_on_with_the_numbers_it_would_have_drawn()
    {
        Numbers.Reset(1234, null);
        for (int i = 0; i < 100; i++)
            Player.Random("");
        string saved = MorvellanJson.Write(Numbers);
        // Drawn after saving, so the loaded generator, which is still at step 100, has to produce
        // this number as its draw 101.
        float next = Player.Random("");

        Player.Instance = new() { randomGenerator = MorvellanJson.Read<RandomGenerator>(saved) };

        Assert.Equal("""{"Seed":1234,"Step":100}""", saved);
        Assert.Equal(next, Player.Random(""));
    }

    [Fact]
    public void A_stage_can_fix_draws_and_the_last_override_wins()
    {
        // An override names a draw, counted from 1, and its value. For draw 2 the later .25 beats
        // 1.5, and -.2 for draw 3 is raised to 0.
        Numbers.Reset(7, [new(2, 1.5f), new(2, .25f), new(3, -.2f)]);
        var expected = new Random(7);

        Assert.Equal((float)expected.NextDouble(), Player.Random(""));
        Assert.Equal(.25f, Player.Random(""));
        Assert.Equal(0, Player.Random(""));
        // Fixed draws still use up numbers of the sequence, so the reference generator has to skip
        // two before draw 4.
        for (int i = 0; i < 2; i++)
            expected.NextDouble();
        Assert.Equal((float)expected.NextDouble(), Player.Random(""));
    }

    [Theory]
    [InlineData(0, 3, 1, 2)] // The upper bound is exclusive even for a draw of 1.
    [InlineData(0, 3, .5f, 1)]
    [InlineData(3, 3, .5f, 3)]
    [InlineData(3, 0, 1, 0)]
    public void A_range_reaches_up_to_its_end(int min, int max, float drawn, int expected)
    {
        Numbers.Reset(1, [new(1, drawn)]);

        Assert.Equal(expected, Player.Range(min, max, ""));
        // One draw is used even when both bounds are equal, so the range does not shift the draws
        // after it.
        Assert.Equal(1, Numbers.Step);
    }

    /// <summary>
    /// One item of five costs a single draw, while two or more cost four, one less than the size.
    /// Asking for 9 of 5 gives all five, and an empty source costs nothing.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 1, 1)]
    [InlineData(5, 2, 4, 2)]
    [InlineData(5, 9, 4, 5)]
    [InlineData(0, 3, 0, 0)]
    public void A_sample_takes_as_few_draws_as_it_can(int size, int count, int draws, int taken)
    {
        Numbers.Reset(1, null);

        var sample = Player.RandomSample(Enumerable.Range(0, size), count, "").ToArray();

        Assert.Equal(taken, sample.Distinct().Count());
        Assert.Equal(draws, Numbers.Step);
    }
}
