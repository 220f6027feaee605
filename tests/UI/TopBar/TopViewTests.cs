namespace Morvellan.Tests;

public sealed class TopViewTests()
    : ScreenTest(
        new PlayerJourney
        {
            health = 62,
            healthMax = 80,
            gold = 214,
        }
    )
{
    [Fact]
    public void The_bar_follows_health_and_gold()
    {
        Open(new TopView());
        game.RunUntil(() => Shows("62", "/80", "214"));

        Player.Health = 41;
        game.RunUntil(() => Shows("41", "/80", "214"));

        PlayerJourney.Gold = 37;
        game.RunUntil(() => Shows("41", "/80", "37"));
    }
}
