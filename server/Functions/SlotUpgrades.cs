namespace MorvellanServer;

/// <summary>Opens and raises rune slots, and opens snack slots.</summary>
static class SlotUpgrades
{
    /// <summary>
    /// The call names the "level" that it buys, so a repeat cannot buy the next one at a price that
    /// the player has not seen.
    /// </summary>
    [Function]
    static void UpgradeRuneSlot(Account account, Arguments arguments)
    {
        int slot = arguments.Int("slotId", 0, RuneSlots.Count - 1),
            level = arguments.Int("level", 0, RuneSlots.MaxLevel);
        var payment = (RuneSlotPayment)arguments.Int("payType", 0, int.MaxValue);
        var stored = account.Node[$"RuneSlots/{slot}/level"];
        long current = stored.Value.Whole ?? RuneSlots.Locked;
        Refusal.Unless(level == current + 1, ResultCode.NothingToDo);
        Refusal.Unless(
            RuneSlots
                .Prices(slot, level, account.BestClearLevel)
                .TryGetValue(payment, out int price),
            ResultCode.InvalidArgument
        );
        if (payment != RuneSlotPayment.Free)
            account.Pay(RuneSlots.GoodsOf(payment), price);
        stored.Set(level);
    }

    /// <summary>Turns boss ashes into charge, up to the next slot and the day's limit.</summary>
    [Function]
    static object ChargeSnackSlot(Account account, Arguments arguments)
    {
        int amount = arguments.Int("chargeAmount", 1, SnackSlots.DailyCharge);
        var snacks = account.Document("Snack");
        var dayStart = account.Calendar.DayStart(account.Calendar.Day(account.Now));
        long lastDay = snacks["lastStandardDayTime"].Whole ?? 0,
            day = Math.Max(lastDay, dayStart.ToUnixMilliseconds()),
            chargedToday = day == lastDay ? snacks["dailyChargedAmount"].Whole ?? 0 : 0;
        Refusal.Unless(
            amount <= SnackSlots.ChargeRoom(account.Snacks.Charge, (int)chargedToday),
            ResultCode.NothingToDo
        );
        account.Pay(Goods.BossAsh, amount);
        snacks.Merge("dailyChargedAmount", chargedToday + amount);
        snacks.Merge("lastStandardDayTime", day);
        return new { chargedAmount = account.Snacks.AddCharge(amount), chargedDate = day };
    }

    /// <summary>
    /// Buys the charge that the next slot lacks. "keyAmount" is the price that the player saw.
    /// </summary>
    [Function]
    static object UnlockSnackSlot(Account account, Arguments arguments)
    {
        int keys = arguments.Int("keyAmount", 1, int.MaxValue),
            charge = account.Snacks.Charge;
        Refusal.Unless(keys == SnackSlots.KeyPrice(charge), ResultCode.NothingToDo);
        account.Pay(Goods.Key, keys);
        return new { chargedAmount = account.Snacks.AddCharge(SnackSlots.Missing(charge)) };
    }
}
