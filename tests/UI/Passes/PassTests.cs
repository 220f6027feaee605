/*
 * Plays through the play pass and the climbing pass as a player would, and compares the page with
 * the account's data after each stage. A test opens a popup with a prepared account, clicks
 * offers, rewards or "Take all", closes the notices that follow, and then reads keys, levels, red
 * dots and received rewards. ConfirmPurchase, Win and Claim are the shared steps. Order matters
 * throughout, since purchases and wins change the same account that later assertions read, and key
 * totals are compared with a snapshot taken earlier in the test.
 */
using MorvellanServer;

namespace Morvellan.Tests;

public sealed class PassTests : LanternTest
{
    const string Invitation = "Get the climb pass to take these rewards";

    /// <summary>
    /// With 37 of 100 tokens, 63 are missing and cost one key each. Holding 62 keys is one too few,
    /// so nothing is paid and a notice appears, while 500 keys become 437 and the level rises to 1.
    /// That level is also the number of red dots expected.
    /// </summary>
    [Theory]
    [InlineData(62, 62, 0)]
    [InlineData(500, 437, 1)]
    public void Finishing_a_level_takes_a_key_for_each_missing_stamp_once(
        int held,
        int left,
        int level
    )
    {
        var popup = Open<PopupPass>(
            "PlayPass",
            it =>
            {
                it.Grant(Goods.PassToken, 37);
                it.Set(Goods.PathOf(Goods.EthericKey)!, held);
            }
        );
        Assert.True(Shows("37 / 100", "63"));
        game.Click(popup.Find<TimerLine>()!);
        game.Run(.3f, frame: .1f);
        Assert.True(Playing.Says($"ends on {ClientData.currentPassEnd.AddHours(9):yyyy-MM-dd}"));
        TooltipManager.ClearTooltips();

        game.Click(popup.Find<PriceButton>()!);
        game.Run(1, frame: .1f);

        Assert.Equal((left, level), (ClientData.EthericKeys, ClientData.GetPlayPassLevel()));
        Assert.Equal(level == 0, Playing.OnScreen<PopupNoticeNo>().Any());
        Assert.Equal(level, popup.All<RedDot>().Count());
    }

    [Fact]
    public void Who_clicks_on_until_a_level_is_finished_pays_for_no_other()
    {
        var popup = Open<PopupPass>("PlayPass", it => it.Set(Goods.PathOf(Goods.EthericKey)!, 500));
        // The point is fixed before the first click, so all four clicks land on the same spot
        // whatever the page shows by then. Only one level may be paid for: 500 - 100 = 400 keys.
        var place = Headless.Middle(popup.Find<PriceButton>()!);
        game.Move(place);
        game.Run(2);
        game.Hurry(place, clicks: 4);
        Assert.Equal((400, 1), (ClientData.EthericKeys, ClientData.GetPlayPassLevel()));
    }

    [Fact]
    public void A_track_bought_in_its_sale_pays_past_levels_and_opens_the_free_track()
    {
        var popup = Open<PopupPass>("PlayPass", it => it.Grant(Goods.PassToken, 200));
        Assert.True(ClientData.IsPremiumPassOnSale && ClientData.IsEthericPassOnSale);
        long keys = ClientData.KeysTotalAmount;

        game.Click(popup.All<RewardCell>().Last(cell => cell.State == RewardState.Ready));
        CloseNotices();
        Assert.Equal(40, ClientData.KeysTotalAmount - keys);

        game.Click(popup.Find<PassOffer>()!);
        Assert.Equal("morvellan_premium_pass_3000", WaitFor<PurchaseQuery>().newProduct!.productId);
        // The benefit must not show while the purchase is merely being asked about, only after it
        // is confirmed.
        Assert.False(Shows("Open to Lv 50"));
        ConfirmPurchase();
        Assert.True(Shows("Open to Lv 50"));
        Assert.Equal(
            ["In use", "Get pass | Offer ends in | 72:00:00"],
            popup.All<PassOffer>().Select(SeenOn)
        );
        game.Click("Take all");
        CloseNotices();

        // 200 tokens make level 2. The basic track is nevertheless paid up to level 50, because
        // the purchase opened it, while the premium track pays level 2 and stops before 3.
        Assert.True(ClientData.IsPlayPassRewardReceived(PlayPassRewardType.basic, 50));
        Assert.True(ClientData.IsPlayPassRewardReceived(PlayPassRewardType.premium, 2));
        Assert.False(ClientData.IsPlayPassRewardReceived(PlayPassRewardType.premium, 3));
        Assert.Single(ClientData.pets);
        Assert.Empty(popup.All<RedDot>());
        Assert.False(IsLit("PlayPass") || CanPress("Pages/#TakeAll"));
    }

    [Theory]
    [InlineData(false, "Goods/pet")]
    [InlineData(true, "Goods/key")]
    public void The_pet_of_a_pass_is_shown_as_what_it_was_paid_in(bool isOwned, string picture)
    {
        var popup = Open<PopupPass>(
            "PlayPass",
            it =>
            {
                it.Grant(Goods.PassToken, Economy.LastPassLevel * Economy.TokensPerLevel);
                foreach (string pet in isOwned ? Goods.Pets : [])
                    it.Grant(Goods.PetPrefix + pet, 1);
            }
        );
        Assert.Equal(picture, PictureOfPet());

        game.Click("Take all");
        CloseNotices();

        // Asked again after the claim, because the player now owns a pet in both cases and the
        // picture must still tell what was paid.
        Assert.Equal(picture, PictureOfPet());

        string PictureOfPet()
        {
            // Levels count from 1 and list items from 0. The list is scrolled and stepped first so
            // that the cell of the last level exists when it is looked up.
            var levels = popup.Find<RewardTrack>()!.Levels;
            levels.ScrollTo(Economy.LastPassLevel - 1);
            game.Step();
            string path = levels
                .CellOf(Economy.LastPassLevel - 1)!
                .Find<RewardCell>()!
                .All<Picture>()
                .First()
                .Path;
            // The picture may be that of a particular pet, so such paths are reduced to the
            // general one that the cases name.
            return path.StartsWith("Relic/pet") ? "Goods/pet" : path;
        }
    }

    [Fact]
    public void Past_the_last_level_the_list_grows_and_shows_the_level_being_worked_on()
    {
        var levels = Open<PopupPass>("PlayPass", it => it.Grant(Goods.PassToken, 5200))
            .Find<RewardTrack>()!
            .Levels;

        // At 100 tokens a level, 5200 complete 52 levels. The list therefore has a 53rd item, at
        // index 52, for the level in progress.
        Assert.Equal((53, 0), (levels.Items.Count, levels.Visibility(52)));
    }

    [Fact]
    public void Every_reward_of_the_pass_is_described()
    {
        var track = Open<PopupPass>("PlayPass", null).Find<RewardTrack>()!;

        foreach (int level in (int[])[1, 2, 5, 10, 25, 50, 51])
        foreach (var cell in Row(level))
        {
            game.Click(cell);
            game.Run(.3f, frame: .1f);
            var tooltip = Assert.Single(Playing.OnScreen<NoteTooltip>());
            string described = tooltip.All<Label>().Last().Text;
            // A goods path or an opening "{[" in the text would mean that a name was left
            // unresolved.
            Assert.DoesNotMatch(@"Goods/|\{\[", described);
            // An amount such as "x20" is looked for as "20", since the description need not write
            // the "x".
            Assert.All(
                cell.All<Label>().Select(label => label.Text.TrimStart('x')),
                amount => Assert.Contains(amount, described)
            );
            // The old tooltip has to be gone before the next click, or Assert.Single would find
            // two.
            TooltipManager.ClearTooltips();
            game.Run(.3f, frame: .1f);
        }

        RewardCell[] Row(int level)
        {
            track.Levels.ScrollTo(level - 1);
            game.Step();
            return [.. track.Levels.CellOf(level - 1)!.All<RewardCell>()];
        }
    }

    [Fact]
    public void The_climbing_pass_pays_only_its_owner_for_earlier_and_later_clears_once()
    {
        var popup = Open<PopupClimbingPass>("ClimbingPass", TestAccount.Cleared(1));
        Win(difficulty: 2);
        long keys = ClientData.KeysTotalAmount;
        Assert.False(IsLit("ClimbingPass") || Shows("Take all"));
        // Asks for the reward without going through the page, so the refusal does not depend on
        // what the page lets a player click.
        Assert.Equal(PurchaseState.error_not_paid, Claim("1"));
        game.Click(Headless.Middle(popup.Find<RewardCell>()!));
        game.Run(1, frame: .1f);
        Assert.Equal(keys, ClientData.KeysTotalAmount);

        game.Click(popup.Find<CashshopProductButton>()!);
        ConfirmPurchase();
        Assert.Equal(2, popup.All<RedDot>().Count());
        Assert.Equal(PurchaseState.error_not_paid, Claim("3"));
        game.Click(popup.All<RewardCell>().ElementAt(1));
        CloseNotices();
        Assert.Equal(200, ClientData.KeysTotalAmount - keys);
        Assert.Equal(PurchaseState.error_not_paid, Claim("2"));

        Win(difficulty: 6, gatewayLevel: 9);
        Assert.True(IsLit("ClimbingPass"));
        game.Click("Take all");
        CloseNotices();
        Win(difficulty: 6, gatewayLevel: 9);

        // The difference is counted from before the purchase, so it includes the 200 keys already
        // taken from the second cell. The repeated win just before must leave nothing new to
        // claim.
        Assert.Equal(1500 + 300, ClientData.KeysTotalAmount - keys);
        Assert.False(IsLit("ClimbingPass") || popup.All<RedDot>().Any());
        Assert.False(CanPress("Pages/#TakeAll"));
    }

    [Fact]
    public void A_height_of_the_climbing_pass_is_won_or_not_and_its_reward_taken_ready_or_ahead()
    {
        var popup = Open<PopupClimbingPass>("ClimbingPass", TestAccount.Cleared(3));
        Assert.Equal(["won, ready", "won, ready", "won, ready", "ahead"], Rows());
        Assert.True(Shows(Invitation));

        game.Click(popup.Find<CashshopProductButton>()!);
        ConfirmPurchase();
        Assert.False(Shows(Invitation));
        AssertExplained(3, "Win such a climb or a harder one this season to take it.");
        game.Click(popup.Find<RewardCell>()!);
        CloseNotices();

        // Taking the first reward moves the list on by one, so the four rows now start at height
        // 1. Scrolling up brings height 0 back, marked as taken.
        Assert.Equal(["won, ready", "won, ready", "ahead", "ahead"], Rows());
        game.Wheel(Headless.Middle(popup.Find<ClimbingPassItem>()!), up: 10);
        game.Run(.5f, frame: .1f);
        Assert.Equal(["won, taken", "won, ready", "won, ready", "ahead"], Rows());
        AssertExplained(0, "You have taken this.");

        void AssertExplained(int height, string state)
        {
            var row = popup.All<ClimbingPassItem>().Single(row => row.Index == height);
            game.Click(row.Find<ListRow>()!);
            game.Run(.3f, frame: .1f);
            string note = SeenOn(Assert.Single(Playing.OnScreen<NoteTooltip>()));
            Assert.Contains(state, note);
            Assert.StartsWith(row.Find<Label>()!.Text, note);
            TooltipManager.ClearTooltips();
        }

        // Describes the first four rows that exist at the moment, by index, so the result depends
        // on where the list is scrolled.
        IEnumerable<string> Rows() =>
            from row in popup.All<ClimbingPassItem>().OrderBy(row => row.Index).Take(4)
            let seen = SeenOn(row)
            select (seen.Contains("Won this season") ? "won" : "ahead")
                + (
                    row.Find<RedDot>() != null ? ", ready"
                    : row.Find<TakenTick>() != null ? ", taken"
                    : ""
                );
    }

    void ConfirmPurchase()
    {
        game.Click(WaitFor<PurchaseQuery>().Find<MorvellanButton>()!);
        CloseNotices();
    }

    /// <summary>
    /// A fresh id for each call makes two wins count as two separate games, even with equal
    /// difficulty and level.
    /// </summary>
    void Win(int difficulty, int gatewayLevel = -1) =>
        account.Await(
            ClientData.EndGameProcess(
                $"{Guid.NewGuid():N}",
                EGameEndType.Win,
                0,
                difficulty,
                gatewayLevel,
                isZeroExp: true
            )
        );

    PurchaseState Claim(string reward) =>
        (PurchaseState)
            account.Await(
                FirebaseDatabase.CallForCode(
                    "PurchaseItems",
                    new { productIds = (string[])["morvellan_climbing_reward_" + reward] }
                )
            );
}
