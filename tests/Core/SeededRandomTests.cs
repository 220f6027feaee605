namespace Morvellan.Tests;

public class SeededRandomTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(12345)]
    [InlineData(-7)]
    [InlineData(161803399)]
    [InlineData(int.MaxValue)]
    [InlineData(int.MinValue)]
    public void A_seed_gives_the_same_numbers_as_System_Random(int seed)
    {
        var (library, own) = (new Random(seed), new SeededRandom(seed));
        for (var i = 0; i < 1000; i++)
        {
            Assert.Equal(library.Next(), own.Next());
            Assert.Equal(library.Next(-3, i), own.Next(-3, i));
            Assert.Equal(library.NextDouble(), own.NextDouble());
        }
    }

    [Fact]
    public void A_saved_generator_goes_on_where_it_stood()
    {
        var generator = new SeededRandom(5);
        for (var i = 0; i < 70; i++)
            generator.Next();
        var json = MorvellanJson.Write(generator);
        var loaded = MorvellanJson.Read<SeededRandom>(json);
        Assert.Equal(Draws(generator), Draws(loaded));
        Assert.Throws<ArgumentException>(() => new SeededRandom([1, 2, 3]));

        static int[] Draws(Random random) =>
            [.. Enumerable.Range(1, 200).Select(max => random.Next(max))];
    }
}
