/*
 * Checks on a test server which ban slot can be opened, at what price and with what result code.
 * Each case writes the account's keys, clear record and open slots directly, moves the clock on,
 * makes one call and then reads back the stored slots and the balance.
 */
using MorvellanServer;
using static MorvellanServer.ResultCode;

namespace Morvellan.Tests;

public sealed class BanSlotTests : ServerTest
{
    /// <summary>
    /// Slots count from 0, so the next one to open has the number of those already open. With a
    /// record of 102, slot 0 is free and slot 1 costs 100.
    /// </summary>
    [Theory]
    [InlineData(5, 0, "spellSlot", 0, true, Success, 100)]
    [InlineData(5, 0, "spellSlot", 0, false, NotEnough, 0)]
    [InlineData(102, 0, "spellSlot", 0, true, Success, 0)]
    [InlineData(102, 1, "spellSlot", 1, true, Success, 100)]
    [InlineData(130, 14, "spellSlot", 14, true, Success, 50)]
    [InlineData(149, 20, "spellSlot", 20, false, Success, 0)]
    [InlineData(5, 3, "spellSlot", 3, true, NotEnough, 0)]
    [InlineData(5, 1, "spellSlot", 0, true, NothingToDo, 0)]
    [InlineData(150, 1, "relicSlot", 1, false, NothingToDo, 0)]
    [InlineData(150, 21, "spellSlot", 21, false, InvalidArgument, 0)]
    [InlineData(150, 0, "runeSlot", 0, false, InvalidArgument, 0)]
    public async Task Only_the_next_slot_opens_at_the_price_of_the_best_season(
        int cleared,
        int open,
        string slotType,
        int slotId,
        bool paidUnlock,
        int result,
        int price
    )
    {
        await server.Edit(
            player.Id,
            account =>
            {
                // Granting the difference makes the balance exactly 399, whatever the account
                // started with.
                account.Grant(Goods.EthericKey, 399 - account.Balance(Goods.EthericKey));
                account.SetField("Season", "/2/ClearData", "highestClearedDifficulty", cleared);
                account.SetField("Ban", "", "maxSpellSlot", open);
            }
        );
        clock.Advance(TimeSpan.FromDays(200));

        Assert.Equal(
            result,
            await player.Call(
                "UnlockBanSlot",
                new
                {
                    slotType,
                    slotId,
                    paidUnlock,
                }
            )
        );

        var bans = await player.Backend.GetDocument($"Users-Ban/{player.Key}");
        // A refused call must leave both the slots and the keys as they were.
        Assert.Equal(result == Success ? open + 1 : open, bans["maxSpellSlot"].Int);
        Assert.Equal(399 - price, await player.Balance(Goods.EthericKey));
    }
}
