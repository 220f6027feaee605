namespace MorvellanServer;

static class Bans
{
    /// <summary>
    /// Opens the next exclusion slot of one kind. Keys are taken only with the player's consent,
    /// and a repeated call takes nothing because its slot is no longer the next one.
    /// </summary>
    [Function]
    static void UnlockBanSlot(Account account, Arguments arguments)
    {
        string count = arguments["slotType"].Text switch
        {
            "spellSlot" => "maxSpellSlot",
            "relicSlot" => "maxRelicSlot",
            _ => throw Arguments.Invalid,
        };
        var table = BanSlotTable.Shipped;
        var bans = account.Document("Ban");
        int slot = arguments.Int("slotId", 0, table.Gateways.Length - 1),
            price = table.Price(slot, account.BestClearLevel);
        Refusal.Unless(slot == (bans[count].Whole ?? 0), ResultCode.NothingToDo);
        Refusal.Unless(arguments.Flag("paidUnlock") || price == 0, ResultCode.NotEnough);
        account.Pay(Goods.EthericKey, price);
        bans.Merge(count, slot + 1);
    }
}
