using MorvellanServer;
using static MorvellanServer.PurchaseState;

namespace Morvellan.Tests;

public sealed class RandomBoxTests : ServerTest
{
    [Fact]
    public void Every_box_draws_with_the_odds_of_its_table()
    {
        const int draws = 40_000;
        Random random = new(1);
        foreach (var (box, rewards) in BoxTable.Shipped)
        {
            var drawn = Enumerable
                .Range(0, draws)
                .ToLookup(_ => BoxTable.Shipped.Draw(box, random));
            foreach (var reward in rewards)
            {
                double expected = draws * reward.rate / 100;
                Assert.Equal(expected, drawn[reward].Count(), tolerance: 4 * Math.Sqrt(expected));
            }
        }
    }

    [Fact]
    public async Task Only_waiting_boxes_open_and_owned_low_runes_are_dissolved()
    {
        await server.Edit(player.Id, it => it.Grant("runeBoxT1234", 300));
        var request = new { boxType = "T1234", count = 500 };

        var answer = await player.Backend.Call("GetRuneRandomBox", request);

        var prizes = RuneBoxReturnData.Parse((string)answer["rewards"]!);
        var kept = prizes
            .Where(it => it.runePiece == 0)
            .CountBy(it => (it.rune, it.runeRank))
            .ToArray();
        Assert.Equal(300, prizes.Count);
        Assert.Equal(300 + prizes.Sum(it => it.runePiece), await player.Balance("runePiece"));
        Assert.Equal(
            [(0, 2), (1, 10)],
            prizes
                .Where(it => it.runePiece > 0)
                .Select(it => (it.runeRank, it.runePiece))
                .Distinct()
                .Order()
        );
        Assert.Equal([2], kept.Where(it => it.Value > 1).Select(it => it.Key.runeRank).Distinct());
        Assert.Equal(ResultCode.NotEnough, await player.Call("GetRuneRandomBox", request));
    }

    [Theory]
    [InlineData("GetRandomBox", "key", 1)]
    [InlineData("GetRandomBox", "snackBoxT1234", 1)]
    [InlineData("GetRandomBox", "dailyBox", -1)]
    [InlineData("GetSnackRandomBox", "Etheric", 1)]
    public async Task A_wrong_box_or_count_is_refused(string function, string boxType, int count)
    {
        Assert.Equal(
            ResultCode.InvalidArgument,
            await player.Call(function, new { boxType, count })
        );
    }

    [Fact]
    public async Task The_daily_boxes_run_out_grow_with_an_advert_removal_and_return_next_day()
    {
        Task<PurchaseState> TakeFree(int amount) =>
            player.Buy("daily_freebox_all", $$"""{"amount":{{amount}}}""");

        Assert.Equal(error_exceeded_purchase_limit, await TakeFree(6));
        Assert.Equal(Purchased, await TakeFree(5));
        Assert.Equal(error_exceeded_purchase_limit, await TakeFree(1));
        for (int advert = 0; advert < 5; advert++)
            Assert.Equal(Purchased, await player.Buy("daily_freebox"));
        Assert.Equal(error_exceeded_purchase_limit, await player.Buy("daily_freebox"));

        foreach (string removal in (string[])["noads_1x", "noads_1x3x"])
            await player.BuyForCash(removal);
        Assert.Equal(error_exceeded_purchase_limit, await TakeFree(21));
        Assert.Equal(Purchased, await TakeFree(20));

        clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(Purchased, await TakeFree(30));
        Assert.Equal(60, await player.Balance("dailyBox"));
    }

    [Fact]
    public async Task An_owner_of_the_retired_daily_advert_removal_gets_fifty_boxes()
    {
        await server.Edit(player.Id, it => it.Own("morvellan_noads_daily"));

        for (int box = 0; box < 51; box++)
            await player.Buy("daily_freebox");

        Assert.Equal(50, await player.Balance("dailyBox"));
    }
}
