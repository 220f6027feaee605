using MorvellanServer;
using static MorvellanServer.ResultCode;
using static MorvellanServer.RuneSlotPayment;

namespace Morvellan.Tests;

public sealed class SlotUpgradeTests : ServerTest
{
    const int Purse = 1000;

    static string[] Currencies => [Goods.Key, "runePiece", Goods.BossAsh, Goods.EthericKey];

    Task Prepare(Action<Account> prepare) =>
        server.Edit(
            player.Id,
            account =>
            {
                foreach (string goods in Currencies)
                    account.Grant(goods, Purse - account.Balance(goods));
                prepare(account);
            }
        );

    [Theory]
    [InlineData(3, -1, 0, BossAsh, 0, Success, 75)]
    [InlineData(3, 2, 3, RunePiece, 0, Success, 500)]
    [InlineData(8, 0, 1, RuneSlotPayment.Key, 0, Success, 200)]
    [InlineData(8, -1, 0, EthericKey, 112, Success, 800)]
    [InlineData(8, -1, 0, Free, 120, Success, 0)]
    [InlineData(6, -1, 0, Free, 5, Success, 0)]
    [InlineData(8, -1, 0, Free, 119, InvalidArgument, 0)]
    [InlineData(8, -1, 0, RuneSlotPayment.Key, 119, InvalidArgument, 0)]
    [InlineData(3, -1, 0, Free, 150, InvalidArgument, 0)]
    [InlineData(8, 0, 1, Free, 150, InvalidArgument, 0)]
    [InlineData(3, 3, 4, RuneSlotPayment.Key, 0, NotEnough, 0)]
    [InlineData(3, 1, 1, RuneSlotPayment.Key, 0, NothingToDo, 0)]
    [InlineData(3, 0, 2, RuneSlotPayment.Key, 0, NothingToDo, 0)]
    [InlineData(3, 4, 5, RuneSlotPayment.Key, 0, InvalidArgument, 0)]
    [InlineData(12, -1, 0, Free, 150, InvalidArgument, 0)]
    public async Task A_rune_slot_rises_one_level_at_its_price(
        int slotId,
        int before,
        int level,
        RuneSlotPayment payment,
        int cleared,
        int result,
        int price
    )
    {
        await Prepare(account =>
        {
            account.Set($"RuneSlots/{slotId}/level", before < 0 ? null : before);
            account.SetField("Season", "/2/ClearData", "highestClearedDifficulty", cleared);
        });

        Assert.Equal(
            result,
            await player.Call(
                "UpgradeRuneSlot",
                new
                {
                    slotId,
                    level,
                    payType = (int)payment,
                }
            )
        );

        var stored = await player.Backend.Get($"{player.Me}/RuneSlots/{slotId}/level");
        Assert.Equal(result == Success ? level : before, stored.Int ?? -1);
        foreach (string goods in Currencies)
            Assert.Equal(
                Purse - (goods == RuneSlots.GoodsOf(payment) ? price : 0),
                await player.Balance(goods)
            );
    }

    [Theory]
    [InlineData("ChargeSnackSlot", 0, 30, Success, 30)]
    [InlineData("ChargeSnackSlot", 0, 31, NothingToDo, 0)]
    [InlineData("ChargeSnackSlot", 100, -50, InvalidArgument, 100)]
    [InlineData("ChargeSnackSlot", 10_700, 1, NothingToDo, 10_700)]
    [InlineData("UnlockSnackSlot", 40, 220, Success, 150)]
    [InlineData("UnlockSnackSlot", 40, 1, NothingToDo, 40)]
    [InlineData("UnlockSnackSlot", 700, 5000, NotEnough, 700)]
    public async Task Charge_is_bought_only_up_to_the_next_snack_slot(
        string function,
        int before,
        int amount,
        int result,
        int after
    )
    {
        await Prepare(it => it.SetField("Snack", "", "slotChargeAmount", before));

        Assert.Equal(
            result,
            await player.Call(function, new { chargeAmount = amount, keyAmount = amount })
        );

        var snacks = await player.Backend.GetDocument($"Users-Snack/{player.Key}");
        Assert.Equal(after, snacks["slotChargeAmount"].Int);
        string goods = function == "ChargeSnackSlot" ? Goods.BossAsh : Goods.Key;
        Assert.Equal(Purse - (result == Success ? amount : 0), await player.Balance(goods));
    }

    [Fact]
    public async Task The_daily_limit_of_charge_starts_anew_the_next_day()
    {
        await Prepare(it => it.SetField("Snack", "", "slotChargeAmount", 700));
        Task<long?> Charge(int chargeAmount) =>
            player.Call("ChargeSnackSlot", new { chargeAmount });

        Assert.Equal(
            [Success, NothingToDo, Success],
            [await Charge(480), await Charge(21), await Charge(20)]
        );
        clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal([Success, NothingToDo], [await Charge(400), await Charge(101)]);
    }
}
