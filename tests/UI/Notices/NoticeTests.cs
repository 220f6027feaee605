using MorvellanServer;

namespace Morvellan.Tests;

public sealed class NoticeTests : ScreenTest
{
    public static TheoryData<string, Action<PopupNoticeGet>> Gains =>
        new()
        {
            { "Gold for you, Goods/gold, 120", it => it.SetGold(120) },
            { "You feel better, Goods/hp, +31, Take", it => it.SetHealth(31) },
            { "Already well, Goods/hp, Close", it => it.SetHealth(0) },
            { "More maximum health, Goods/maxhp, +3", it => it.SetHealthMax(3) },
            { "A sharper pen, Goods/ATK, +2, Edge", it => it.SetStat(true, 2) },
            { "A thicker coat, Goods/DEF, +1", it => it.SetStat(false, 1) },
            { "A rune ticket, Goods/runeTicket4, Epic, x2", it => it.SetRuneTicket(3, 2) },
            { "A new level, Goods/level, 7", it => it.SetLevel(7) },
            { "A new friend, Relic/petPopo", it => it.SetPet("Popo") },
            { "A new rune, Epic", it => it.SetRune("Rune_HP", 3) },
            { "A present for today, Goods/daily, Close", it => it.SetDaily() },
            { "Nothing to take, Goods/nothing, Close", it => it.SetEmpty() },
            { "Luck is with you, Choice/Chance", it => it.SetLuck(true) },
            { "No luck this time, Choice/Chance", it => it.SetLuck(false) },
            {
                "Boss ash, Goods/bossAsh, x5, Candlelight, Act 1: x2, Act 3: x3",
                it => it.SetBossAshes(3, [2, 0, 3])
            },
            { "Candlelight", it => it.SetNewDifficulty(3, 0) },
            {
                "All this is yours, Goods/key, Keys x7, Goods/stone, Gems x1",
                it =>
                    it.SetSeveral(
                        ((Goods[])[new("key", 3), new("stone", 1), new("key", 4)]).Select(
                            AccountGain.Of
                        )
                    )
            },
        };

    [Theory]
    [MemberData(nameof(Gains))]
    public void A_notice_shows_what_was_gained_and_how_much(
        string seen,
        Action<PopupNoticeGet> announce
    )
    {
        Open();
        var notice = ViewManager.Show<PopupNoticeGet>();
        announce(notice);
        game.Run(.5f, frame: .1f);

        Assert.All(seen.Split(", "), part => Assert.Contains(part, SeenOn(notice)));
    }

    [Fact]
    public void What_was_gained_flies_to_its_counter()
    {
        var account = new TestAccount(game);
        account.OpenLobby();
        account.CloseBoxes();
        account.Edit(it => it.Grant("key", 5));
        game.RunUntil(Playing.OnScreen<UIAcquireEffect>().Any);
        var flying = Playing.OnScreen<UIAcquireEffect>().Single();
        Vec2 place = default;

        game.RunUntil(() => !flying.Exists(), step: () => place = Headless.Middle(flying));

        var counter = Playing.OnScreen<IconCounter>().Single(it => it.Icon.Path == flying.Path);
        Assert.InRange((Headless.Middle(counter) - place).Length, 0, counter.Width);
    }

    [Fact]
    public void Whatever_is_short_is_shown_and_gems_can_be_bought_at_once()
    {
        Open();
        string[] currencies =
        [
            "gold",
            "key",
            "ethericKey",
            "runePiece",
            "bossAsh",
            "stone",
            "expBoosterTicket",
            "runeFusionToken",
            "runeTicket1",
            "runeTicket5",
        ];
        foreach (string goods in currencies)
        {
            var notice = ViewManager.Show<PopupNoticeNo>();
            notice.SetResourceType(goods);
            game.Run(.5f, frame: .1f);

            Assert.Contains($"Goods/{goods}", SeenOn(notice));
            Assert.Equal(goods == "stone", SeenOn(notice).Contains("Get gems"));
            notice.Hide(instant: true);
            game.Step();
        }
    }
}
