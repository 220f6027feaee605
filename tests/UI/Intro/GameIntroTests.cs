namespace Morvellan.Tests;

public sealed class GameIntroTests : ScreenTest
{
    [Theory]
    [InlineData(false, 3, 6)]
    [InlineData(true, 0, 2)]
    public void The_opening_words_stay_long_enough_to_read_unless_the_player_clicks(
        bool clicks,
        int least,
        int most
    )
    {
        var intro = new GameIntroView();
        Open(intro);
        double start = Clock.RealNow;
        var reading = intro.Read(default);
        if (clicks)
            game.Click((540, 960));
        game.RunUntil(() => reading.IsCompleted);

        Assert.InRange(Clock.RealNow - start, least, most);
    }
}
