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

    [Theory]
    [InlineData(EStartType.Low, "Once upon a time")]
    [InlineData(EStartType.Load, "Where were we?")]
    [InlineData(EStartType.CheckPoint, "Where were we?")]
    public void A_climb_that_goes_on_is_not_told_from_its_beginning(EStartType start, string title)
    {
        SaveSlot.LoadSlots();
        SaveSlot.Current!.NewSave(isFirst: false);
        SaveSlot.Current.SetStartType(start);
        Open(new GameIntroView());
        Assert.True(Shows(title));
        Assert.Equal(
            title.StartsWith("Once"),
            Texts.Any(text => text.Contains("stood at the foot of the first page"))
        );
    }
}
