namespace MorvellanServer;

static class BossBoxes
{
    /// <summary>
    /// Opens the box of a boss that the run has beaten, and takes the ticket in the same call. A
    /// repeat pays nothing and gets the stored prize. Acts count from 0 here.
    /// </summary>
    [Function]
    static object GetRandomBossBox(Account account, Arguments arguments)
    {
        var run = Runs.RunOf(account, arguments);
        int act = arguments.Int("act", 0, Runs.Acts - 1);
        var (difficulty, gatewayLevel) = Runs.LevelOf(arguments);
        Refusal.Unless(run["bosses"][act + 1].Exists, ResultCode.NothingToDo);
        var box = run["boxes"][act];
        if (!box.Exists)
        {
            int multiplier = Math.Max(
                Shop.NoAdsLevel(account),
                Shop.SkipsRewardAdverts(account) ? 3 : 0
            );
            if (multiplier == 0 && !arguments.Flag("adsWatched"))
                foreach (var (goods, price) in Products.Get("get_bossBox").Cost)
                    account.Pay(goods, price);
            var table = BossBoxTable.Shipped;
            int index = table.Draw(account.Random),
                step = run["boxes"].Value.Members.Count();
            var prize = table.Prizes[index];
            int amount =
                table.Amount(prize, step, difficulty, gatewayLevel) * Math.Max(1, multiplier);
            account.Grant(prize.Goods, amount);
            box.Set(new { pulledIndex = index, amount });
        }
        string mode = gatewayLevel > 0 ? "Gateway" : "Challenge",
            device = arguments.Key("deviceId");
        var devices = account.Node["BossBox"];
        // The others show their boxes as closed again, and get the stored prizes.
        if (!devices[device].Exists && devices.Value.Members.Count() >= Limits.Devices)
            devices.Set(null);
        devices[device][mode][act].Set(box["pulledIndex"].Whole);
        return box.Value!;
    }
}
