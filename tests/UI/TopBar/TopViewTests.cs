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
    public void The_lobby_bar_follows_the_account_and_shows_a_name_as_plain_text()
    {
        var account = new TestAccount(game);
        Open(new TopView());
        TopView.ShowLobby();
        game.RunUntil(() => Shows("100", "50", "150"));

        account.Edit(it => it.Grant("bossAsh", 77));
        account.Edit(it => it.Set("nickName", "<b>Ann"));
        game.RunUntil(() => Shows("77", Markup.Escape("<b>Ann")));
    }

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
