using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>What an account cannot grow beyond, and what is kept when it gets there.</summary>
public sealed class BoundTests : ServerTest
{
    async Task<int> CountBelow(string path) =>
        (await player.Backend.Get($"{player.Me}/{path}")).Children.Count();

    [Fact]
    public async Task Ever_new_devices_open_a_box_once_and_leave_few_traces()
    {
        await player.Call("KillBossProcess", Run("first"));
        await player.Call("GetRandomBossBox", Run("first"));
        var before = await player.Backend.Get(player.Me);
        for (int i = 0; i < 100; i++)
            Assert.Equal(0, await player.Call("GetRandomBossBox", Run($"device{i}")));

        Assert.InRange(await CountBelow("BossBox"), 1, 20);
        Assert.True((await player.Backend.Get($"{player.Me}/BossBox/device99")).Exists);
        Assert.Equal(
            before["Keys"].Value?.ToJsonString(),
            (await player.Backend.Get($"{player.Me}/Keys")).Value?.ToJsonString()
        );

        static object Run(string deviceId) => RawClient.FirstBoss("run", deviceId);
    }

    [Fact]
    public async Task A_full_account_refuses_more_runes_and_keeps_what_would_pay_for_them()
    {
        int rune = Kinds.Runes.At(2)[0],
            other = Kinds.Runes.At(2)[1];
        await server.Edit(
            player.Id,
            account =>
            {
                account.Grant("runeTicket3", 5);
                account.Grant(Goods.Key, 1000);
                account.Grant("runeFusionToken", 1);
                account.Runes.Add(other, 2);
                while (Record.Exception(() => account.Runes.Add(rune, 2)) == null) { }
            }
        );
        int runes = await CountBelow("runeList/2");
        string choice = $$"""{"runeId":{{rune}}}""";

        var error = await Assert.ThrowsAsync<ServerException>(() =>
            player.Buy("runeT3_by_runeTicket", choice)
        );

        Assert.Equal(ServerError.ResourceExhausted, error.Code);
        Assert.InRange(runes, 9000, 10_000);
        Assert.Equal(
            (5, runes),
            (await player.Balance("runeTicket3"), await CountBelow("runeList/2"))
        );
        // Nothing else waits for room.
        await player.EndRun("run");
        await player.Backend.Set($"{player.Me}/tutorials/a", true);
        Assert.Equal(
            PurchaseState.Purchased,
            await player.Buy(
                "rune_fusion_T3_Level1",
                $$"""{"runeId":{{rune}},"costRuneId":{{other}},"rank":2,"optionIndex":1}"""
            )
        );
        Assert.Equal(
            PurchaseState.Purchased,
            await player.Buy(string.Join(' ', Enumerable.Repeat("rune_decompose_T3", 5)), choice)
        );
        Assert.Equal(PurchaseState.Purchased, await player.Buy("runeT3_by_runeTicket", choice));
    }

    [Fact]
    public async Task Invented_runs_and_payments_end_somewhere()
    {
        for (int run = 0; run < 900; run++)
            await player.EndRun($"{run}", exp: 500_000);
        long? exp = (await player.Backend.Get($"{player.Me}/exp")).Whole;
        await server.Edit(player.Id, account => account.Grant(Goods.Stone, 10_000));
        async Task<long> Pay(int from, int to)
        {
            for (int payment = from; payment < to; payment++)
                await player.Call(
                    "ConsumeStones",
                    new
                    {
                        type = 122,
                        saveKey = "run",
                        payment,
                    }
                );
            return (await server.Measure())["Tree: private/runs"];
        }
        long size = await Pay(1, 100);

        Assert.InRange(await Pay(100, 300), size, size + 200);
        Assert.Equal(400_000_000, exp);
        Assert.Equal(exp, (await player.EndRun("last"))["exp"].Whole);
    }
}
