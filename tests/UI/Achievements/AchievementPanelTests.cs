namespace Morvellan.Tests;

public sealed class AchievementPanelTests : ScreenTest
{
    readonly TestAccount player;
    readonly PaperLantern lantern;
    readonly AchievementPanel panel;
    readonly long keysBefore;

    /// <summary>Two tiers of 3 and 5 keys have been reached.</summary>
    public AchievementPanelTests()
    {
        player = new(
            game,
            account => account.Set($"achieves/{(int)EAchievement.VisitShop}/value", 12)
        );
        player.OpenLobby();
        lantern = Lantern("Achievement");
        keysBefore = ClientData.KeysTotalAmount;
        game.Click(lantern);
        panel = WaitFor<AchievementPanel>();
    }

    (long Keys, int Dots) State
    {
        get
        {
            game.Run(1.5f, frame: .1f);
            return (ClientData.KeysTotalAmount - keysBefore, panel.All<RedDot>().Count());
        }
    }

    void TakeFirstRow() => panel.Find<PriceButton>()!.Click();

    [Fact]
    public void A_row_pays_one_tier_after_another_and_the_lights_go_with_the_last()
    {
        Assert.Equal((0, 1), State);
        Assert.Equal(EAchievement.VisitShop, panel.Shown[0]);

        TakeFirstRow();
        Assert.Equal((3, 1), State);
        Assert.True(lantern.IsLit);
        TakeFirstRow();

        Assert.Equal((8, 0), State);
        Assert.False(lantern.IsLit);
        Assert.Equal(EAchievement.Battle, panel.Shown[0]);
        Assert.True(Shows("2/151", "1%", "12/100"));
    }

    [Fact]
    public void Taking_all_includes_progress_that_has_not_been_written_yet()
    {
        AchievementManager.SetAchievement(EAchievement.KillEnemy, 1);
        Assert.Equal([EAchievement.VisitShop, EAchievement.KillEnemy], panel.Shown.Take(2));

        game.Click("Take all");

        Assert.Equal((11, 0), State);
        Assert.False(CanPress("Pages/#TakeAll"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [MayLog("A server call failed")]
    public void A_claim_that_fails_on_the_way_can_be_repeated_and_pays_once(bool isAnswerLost)
    {
        if (isAnswerLost)
            player.Link.LosesAnswer = request => request.Contains("GetAchievementRewards");
        else
            player.Link.LosesRequest = request => request.Contains("GetAchievementRewards");
        player.Await(panel.ReceiveAll());
        player.Link.LosesAnswer = player.Link.LosesRequest = _ => false;

        player.Await(panel.ReceiveAll());

        Assert.Equal((8, 0), State);
    }

    [Fact]
    public void A_feat_is_open_ready_or_reached_and_has_the_picture_of_its_place()
    {
        AchievementManager.SetAchievement(EAchievement.ClearBronze, 1);
        player.Await(AchievementManager.RewardReceived(EAchievement.ClearBronze));
        var filter = panel.Find<FilterChoice>()!;
        filter.Value = 2;
        Assert.Equal(
            [(EAchievement.VisitShop, "ready"), (EAchievement.ClearBronze, "reached")],
            Rows()
        );
        filter.Value = 1;
        var open = Rows();
        Assert.All(open, row => Assert.Equal("open", row.State));
        filter.Value = 0;
        Assert.Equal(open.Count + 2, panel.Shown.Count);

        List<(EAchievement Feat, string State)> Rows() =>
            [
                .. panel.Shown.Select(
                    (feat, i) =>
                    {
                        var list = panel.Find<ListView<EAchievement>>()!;
                        list.ScrollTo(i, 0, 0);
                        game.Step();
                        return (feat, StateOf(list.CellOf(i)!));
                    }
                ),
            ];
    }

    static string StateOf(Node row)
    {
        string seen = SeenOn(row),
            state = row.Find<TakenTick>() != null ? "reached"
            : row.Find<PriceButton>() != null ? "ready"
            : "open";
        Assert.Equal(state == "ready", row.Find<RedDot>() != null);
        Assert.Equal(state != "reached", seen.Contains("Goods/key"));
        (string Name, string Picture)[] places =
        [
            ("boss", "Feat/Boss"),
            ("elite", "Map/Elite"),
            ("event", "Map/Event"),
            ("lake", "Map/Lotus"),
            ("merchant", "Map/Shop"),
            ("treasure", "Map/Chest"),
        ];
        Assert.All(
            places,
            place => Assert.Equal(seen.Contains(place.Name), seen.StartsWith(place.Picture))
        );
        return state;
    }

    [Fact]
    public void The_filters_combine()
    {
        var choices = panel.All<FilterChoice>().ToArray();

        choices[0].Value = 2;
        Assert.Equal([EAchievement.VisitShop], panel.Shown);
        choices[1].Value = 1;

        Assert.True(Shows("No feat here"));
    }
}
