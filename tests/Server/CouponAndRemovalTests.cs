using MorvellanServer;

namespace Morvellan.Tests;

public sealed class CouponAndRemovalTests()
    : ServerTest(TestAccount.WriteOperatorFile("""{ "coupons": { "MOTH42": { "key": 7 } } }"""))
{
    [Fact]
    public async Task A_coupon_pays_once_and_five_wrong_codes_pause_entry_for_an_hour()
    {
        long keys = await player.Balance("key");
        async Task<List<long?>> Redeem(params string[] codes)
        {
            List<long?> results = [];
            foreach (string couponCode in codes)
                results.Add(await player.Call("RedeemCoupon", new { couponCode }));
            return results;
        }

        Assert.Equal([-1, -1, -1, -1, -3, -3], await Redeem("a", "../b", "", "d", "e", "MOTH42"));
        clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal([-1, 0, -2], await Redeem("f", " moth42 ", "MOTH42"));
        Assert.Equal(keys + 7, await player.Balance("key"));
    }

    [Fact]
    public async Task A_faulty_entry_of_the_operator_is_named_and_left_out()
    {
        string operatorFile = TestAccount.WriteOperatorFile(
            """
            {
              "coupons": { "PET": { "pet": 2 }, "WORD": { "key": "many" }, "BARE": 5, "GOOD": { "key": 7 } },
              "presents": { "a/b": { "keyAmount": 1 }, "unknown": { "rewards": { "gold": 1 } }, "coupon": { "key": 1 }, "1": { "title": "For you", "rewards": { "key": 100 } } },
              "notices": { "none": null, "good": { "title": "Hello" } }
            }
            """
        );
        List<string> faults = [];
        using var faulty = new AccountServer(
            new() { OperatorFile = operatorFile, Failed = error => faults.Add(error.Message) }
        );
        using var guest = await RawClient.LogIn(faulty);

        Assert.Equal(
            ["none", "a/b", "unknown", "coupon", "PET", "WORD", "BARE"],
            faults.Select(fault => fault.Split('"')[1])
        );
        Assert.Equal(0, await guest.Call("RedeemCoupon", new { couponCode = "GOOD" }));
        Assert.Single((await guest.Backend.Get(guest.Me + "/notices")).Children, IsOperators);
        Assert.Single((await guest.Backend.GetDocument("Notices")).Children);

        static bool IsOperators(Snapshot present) => present["rewards/key"].Int == 100;
    }

    [Fact]
    public async Task A_maintenance_ends_when_the_operator_deletes_its_entry()
    {
        async Task<bool> IsAnnouncedBy(string file)
        {
            TestAccount.WriteOperatorFile(file);
            await server.ReloadOperatorFile();
            return (await player.Backend.Get("GlobalVariables/ServerMaintenance")).Exists;
        }
        const string closed =
            """{ "nodes": { "GlobalVariables/ServerMaintenance": { "IsUnderMaintenance": true } } }""";

        Assert.True(await IsAnnouncedBy(closed));
        Assert.False(await IsAnnouncedBy("{}"));
    }

    [Fact]
    public async Task A_deleted_sign_in_leaves_no_row_on_a_board()
    {
        using var staying = await RawClient.LogIn(server);
        await player.Rank(900);
        await player.Backend.DeleteUser();

        Assert.False(
            (await staying.Backend.Get("Leaderboard/GLOBAL_RANK_SEASON/SEASON_2/TOP100/1")).Exists
        );
    }

    [Fact]
    public async Task A_removed_account_leaves_nothing_behind_and_harms_no_other()
    {
        var leaving = player;
        using var staying = await RawClient.LogIn(server);
        await leaving.Rank(900);
        await staying.Rank(500);
        clock.Advance(TimeSpan.FromDays(8));

        Assert.Equal(0, await leaving.Call("RemoveUser"));
        Assert.Equal(0, await leaving.Call("RemoveUser"));

        Assert.False((await leaving.Backend.Get(leaving.Me)).Exists);
        Assert.False((await leaving.Backend.GetDocument($"Users-Rune/{leaving.Key}")).Exists);
        Assert.False(
            (await staying.Backend.GetDocument($"Users-Season/{leaving.Key}/2/ScoreData")).Exists
        );
        Assert.True((await staying.Backend.GetDocument($"Users-Rune/{staying.Key}")).Exists);
        foreach (
            string board in (string[])["GLOBAL_RANK_SEASON/SEASON_2", "LOCAL_RANK_WEEKLY/WEEK_1"]
        )
        {
            var row = Assert.Single(
                (await staying.Backend.Get($"Leaderboard/{board}/TOP100/1")).Children
            );
            Assert.Equal((staying.Id, 1), (row["id"].Text, row["rank"].Int));
        }
    }
}
