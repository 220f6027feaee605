using MorvellanServer;
using static MorvellanServer.PurchaseState;

namespace Morvellan.Tests;

public sealed class ShopTests : ServerTest
{
    Task Grant(string goods, long amount) => server.Edit(player.Id, it => it.Grant(goods, amount));

    async Task<string> Everything() =>
        $"{(await player.Backend.Get(player.Me)).Value}"
        + (await player.Backend.GetDocument($"Users-Snack/{player.Key}")).Value;

    [Theory]
    [InlineData("stone_pack stone_pack stone_pack", "{}", error_not_paid)]
    [InlineData("stone_pack nothing", "{}", error_invalid_product_type)]
    [InlineData("runeT2_by_runeTicket", """{"runeId":1}""", error_not_paid)]
    [InlineData("runeT1_by_key", "{}", error_etc)]
    [InlineData("runeT1_by_key", """{"runeId":5}""", error_etc)]
    [InlineData("runeT2_by_key", """{"runeId":102}""", error_etc)]
    [InlineData("runeT2_by_key", """{"runeId":99}""", error_etc)]
    [InlineData("snackT1", """{"snackId":40}""", error_etc)]
    [InlineData("snackT2", """{"snackId":0}""", error_etc)]
    [InlineData("change_nickname_once", """{"nickName":" a "}""", Canceled)]
    [InlineData("change_nickname_once", """{"nickName":"<b>Moth"}""", Canceled)]
    [InlineData("change_nickname_once", """{"nickName":"Mo\nth"}""", Canceled)]
    [InlineData("change_nickname_once", """{"nickName":"seventeen_letters"}""", Canceled)]
    [InlineData("change_country", """{"country":"../x"}""", error_etc)]
    [InlineData("chicken", "{}", error_not_paid)]
    [InlineData("chicken stone_pack", "{}", error_invalid_product_type)]
    [InlineData("stone_pack", """{"paymentKey":"a/b"}""", error_etc)]
    [InlineData("random_rune_T5", "{}", error_not_paid)]
    [InlineData("daily_snack_epic", "{}", error_etc)]
    [InlineData("daily_snack_epic", """{"shownId":999}""", error_invalid_product_cost)]
    public async Task A_refused_purchase_changes_nothing(
        string names,
        string fields,
        PurchaseState refusal
    )
    {
        string before = await Everything();
        Assert.Equal(refusal, await player.Buy(names, fields));
        Assert.Equal(before, await Everything());
    }

    [Fact]
    public async Task No_product_succeeds_without_changing_the_account()
    {
        await server.Edit(player.Id, TestAccount.Rich);
        foreach (var product in Products.All.Values.Where(it => it.Kind != ProductKind.Page))
        {
            string before = await Everything();
            var state = product.IsForCash
                ? await player.BuyForCash(product.Name)
                : await player.Buy(product.Name, """{"runeId":1,"snackId":1,"country":"jp"}""");
            Assert.True(state == Purchased == (before != await Everything()), product.Id);
        }
    }

    [Fact]
    public async Task Chosen_runes_snacks_and_pages_arrive()
    {
        await Grant("key", 2 * 80 + 2 * 6 + 50 - 100);
        Assert.Equal(
            Purchased,
            await player.Buy("runeT2_by_key runeT2_by_key", """{"runeId":5}""")
        );
        Assert.Equal(
            Purchased,
            await player.Buy("snackT2 snackT2 add_ban_page", """{"snackId":40}""")
        );

        Assert.Equal(0, await player.Balance("key"));
        Assert.Equal(
            2,
            (await player.Backend.GetDocument($"Users-Ban/{player.Key}"))["maxPage"].Int
        );
        await server.Edit(
            player.Id,
            account =>
            {
                account.Runes.Remove(5, 1);
                account.Snacks.Remove(401);
                Assert.Equal((1, 1L), (account.Runes.Count(5, 1), account.Snacks.Count(401)));
            }
        );
    }

    [Fact]
    public async Task Graded_rune_boxes_are_paid_one_each_and_name_their_runes()
    {
        await Grant("runeBoxT4", 3);
        Assert.Equal(error_not_paid, await player.Buy("random_rune_T4", """{"amount":4}"""));
        Assert.Equal(error_etc, await player.Buy("random_rune_T4", """{"amount":0}"""));

        var answer = await player.Backend.Call(
            "PurchaseItems",
            new { productIds = (string[])["morvellan_random_rune_T4"], amount = 3 }
        );

        var drawn = answer["purchaseReqs"]![0]!["content"]![0]!["randomRuneResult"]!;
        var owned = await player.Backend.Get($"{player.Me}/runeList/3");
        Assert.Equal(3, owned.Ints.Count);
        Assert.Equal(owned.Ints, drawn.AsArray().Select(rune => (int)rune!["runeId"]!));
        Assert.Equal(0, await player.Balance("runeBoxT4"));
    }

    [Fact]
    public async Task The_offer_of_the_day_is_sold_once_and_only_as_it_was_shown()
    {
        await Grant("key", 1000);
        string today = await Shown();
        Assert.Equal(Purchased, await player.Buy("daily_snack_epic", today));
        Assert.Equal(error_exceeded_purchase_limit, await player.Buy("daily_snack_epic", today));

        clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(error_invalid_product_cost, await player.Buy("daily_snack_epic", today));
        Assert.Equal(Purchased, await player.Buy("daily_snack_epic", await Shown()));

        async Task<string> Shown() =>
            $$"""{"shownId":{{(await player.Backend.Get($"{player.Me}/DailyRandomIDs"))["snackEpic"].Int}}}""";
    }

    [Fact]
    public async Task A_sale_opens_once_in_a_pass_and_honours_a_late_receipt()
    {
        Assert.Equal(error_invalid_product_cost, await player.BuyForCash("noads_1x_3000"));
        Assert.Equal(ResultCode.Success, await player.Call("OpenNoAdsSale"));
        Assert.Equal(ResultCode.Success, await player.Call("OpenPremiumPassSale"));

        clock.Advance(TimeSpan.FromDays(4));
        Assert.Equal(ResultCode.NothingToDo, await player.Call("OpenPremiumPassSale"));
        Assert.Equal(Purchased, await player.BuyForCash("noads_1x_3000"));
        Assert.Equal(error_exceeded_purchase_limit, await player.BuyForCash("noads_1x"));

        clock.Advance(TimeSpan.FromDays(42));
        Assert.Equal(ResultCode.Success, await player.Call("OpenPremiumPassSale"));
        Assert.Equal(ResultCode.NothingToDo, await player.Call("OpenNoAdsSale"));
    }

    [Fact]
    public async Task A_payment_key_pays_once_within_its_run_and_buys_nothing_else()
    {
        const string first = """{"saveKey":"a","paymentKey":"1"}""";
        Assert.Equal(Purchased, await player.Buy("restart_combat_challenge", first));
        Assert.Equal(Purchased, await player.Buy("restart_combat_challenge", first));
        Assert.Equal(error_used_key, await player.Buy("get_bossBox", first));
        Assert.Equal(145, await player.Balance("stone"));

        await player.Buy("restart_combat_challenge", """{"saveKey":"b","paymentKey":"1"}""");
        Assert.Equal(140, await player.Balance("stone"));
    }

    [Fact]
    public async Task A_new_seed_is_not_sold_when_none_is_left()
    {
        await player.Backend.Set($"{player.Me}/Restart/GatewaySeedReset", 0);
        Assert.Equal(
            error_exceeded_purchase_limit,
            await player.Buy("restart_combat_gateway_seedReset")
        );
        Assert.Equal(
            Purchased,
            await player.Buy("restart_combat_gateway restart_combat_challenge_seedReset")
        );
    }

    [Fact]
    public async Task A_receipt_holds_only_for_its_user_its_product_and_one_pass()
    {
        string receipt = player.ReceiptFor("premium_pass");
        Assert.Equal(error_not_paid, await player.Buy("etheric_pass", receipt));
        Assert.Equal(
            error_not_paid,
            await (await RawClient.LogIn(server)).Buy("premium_pass", receipt)
        );
        Assert.Equal(Purchased, await player.Buy("premium_pass", receipt));
        Assert.Equal(error_exceeded_purchase_limit, await player.BuyForCash("premium_pass"));

        clock.Advance(TimeSpan.FromDays(42));
        await player.Buy("premium_pass", receipt);
        Assert.Equal(Purchased, await player.BuyForCash("premium_pass"));
    }

    [Theory]
    [InlineData("playpass_gateway playpass_challenge", Purchased)]
    [InlineData("playpass_gateway playpass_gateway", error_exceeded_purchase_limit)]
    [InlineData("climbing_pass climbing_pass", error_exceeded_purchase_limit)]
    [InlineData("noads_1x noads_1x3x noads_3x5x", Purchased)]
    [InlineData("noads_1x noads_3x5x", error_invalid_product_type)]
    [InlineData("noads_1x noads_1x3x noads_1x", error_exceeded_purchase_limit)]
    [InlineData("noads_5x", error_invalid_product_type)]
    public async Task What_is_owned_decides_what_can_be_bought(string inTurn, PurchaseState last)
    {
        string[] names = inTurn.Split(' ');
        foreach (string name in names[..^1])
            Assert.Equal(Purchased, await player.BuyForCash(name));
        Assert.Equal(last, await player.BuyForCash(names[^1]));
    }

    [Theory]
    [InlineData(null, null, false)]
    [InlineData(null, true, true)]
    [InlineData(true, null, true)]
    [InlineData(false, true, false)]
    public async Task A_profile_shows_a_supporter(bool? full, bool? discounted, bool isShown)
    {
        const string path = $"FixedTermProducts/OncenessProducts/Products/{Products.Supporter}";
        await server.Edit(player.Id, account => account.Set(path, full));
        await server.Edit(player.Id, account => account.Set($"{path}_discount", discounted));

        var profile = await player.Backend.Call("UserInfoGlobal", new { tid = player.Id });

        Assert.Equal(isShown, profile["isSupporter"].Flag);
    }

    [Fact]
    public async Task A_new_name_and_country_reach_the_top_lists()
    {
        var rival = await RawClient.LogIn(server);
        await rival.Rank(900);
        await player.Rank(500);
        clock.Advance(TimeSpan.FromDays(7));

        Assert.Equal(
            Purchased,
            await player.Buy("change_nickname_once", """{"nickName":"나방 2"}""")
        );
        Assert.Equal(Purchased, await player.Buy("change_country", """{"country":"jp"}"""));
        Assert.Equal(
            error_exceeded_purchase_limit,
            await player.Buy("change_country", """{"country":"kr"}""")
        );

        foreach (
            string board in (string[])["GLOBAL_RANK_SEASON/SEASON_2", "LOCAL_RANK_WEEKLY/WEEK_1"]
        )
        {
            var rows = await rival.Backend.Get($"Leaderboard/{board}/TOP100/1");
            Assert.StartsWith("Wizard", rows["0/nickName"].Text);
            Assert.Equal(("나방 2", "jp"), (rows["1/nickName"].Text, rows["1/country"].Text));
        }
    }

    [Theory]
    [InlineData("rune_fusion_discount_2_fixed_T5_Level3", "12 runeFusionToken, 2 runeFusionCoupon")]
    [InlineData(
        "rune_fusion_discount_1_T5_Level2",
        "2500 key, 5 runeFusionToken, 1 runeFusionCoupon"
    )]
    [InlineData("rune_fusion_fixed_change_T4_Level2", "400 key, 6 runeFusionToken")]
    [InlineData("runeBox_legendary_3", "2400 key")]
    public void Prices_follow_from_the_rules(string name, string cost) =>
        Assert.Equal(
            cost,
            string.Join(", ", Products.Get(name).Cost.Select(part => $"{part.Amount} {part.Id}"))
        );

    [Fact]
    public void The_servers_kinds_are_those_of_the_catalogues()
    {
        for (int grade = 0; grade < Kinds.Grades; grade++)
        {
            Assert.Equal(
                RuneDef
                    .AllIds.Where(id => RuneManager.infos[id].GetValue(grade) > 0)
                    .Select(RuneDef.GetKey)
                    .Order(),
                Kinds.Runes.At(grade)
            );
            Assert.Equal(
                Enum.GetValues<ESnack>()
                    .Select(type => SnackManager.MakeSnackId(type, grade))
                    .Where(id => id > 0),
                Kinds.Snacks.At(grade).Select(type => SnackHoldings.IdOf(type, grade))
            );
        }
    }

    [Fact]
    public void Every_box_has_odds_that_add_up()
    {
        foreach (string box in Goods.Ids.Where(id => Goods.PathOf(id)!.StartsWith("AutoConsume")))
            Assert.Equal(100, BoxTable.Shipped[box].Sum(reward => reward.rate));
    }

    [Theory]
    [InlineData("BoxA", true, "X Z Z Y")]
    [InlineData("BoxA", false, "X BoxB NoBox Y")]
    [InlineData("Missing", true, "")]
    public void Boxes_within_boxes_are_unpacked_but_not_in_a_circle(
        string box,
        bool unpack,
        string types
    )
    {
        var table = new BoxTable
        {
            ["BoxA"] = Holding("X BoxB NoBox Y"),
            ["BoxB"] = Holding("Z BoxA Z"),
        };
        Assert.Equal(types, string.Join(' ', table.TypesIn(box, unpack)));

        static RandomBoxReward[] Holding(string types) =>
            [.. types.Split(' ').Select(type => new RandomBoxReward(type, 1, 0))];
    }
}
