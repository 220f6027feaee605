namespace MorvellanServer;

/// <summary>The client reports the progress; the server pays each reached tier once.</summary>
static class Achievements
{
    sealed record Claim(int achievementId, int achievementLevel);

    [Function]
    static void RequestAchievement(Account account, Arguments arguments) =>
        NodeOf(account, Find(arguments, "aid"))["value"]
            .Raise(arguments.Int("value", 0, int.MaxValue));

    [Function]
    static object RequestAchievementReward(Account account, Arguments arguments) =>
        Pay(account, [Find(arguments, "aid")]);

    [Function]
    static object GetAchievementRewards(Account account, Arguments arguments) =>
        arguments.Flag("isAllReward")
            ? Pay(account, Economy.Achievements)
            : Pay(
                account,
                [Find(arguments, "achievementId")],
                arguments.Int("achievementLevel", 0, int.MaxValue)
            );

    /// <summary>
    /// Pays the reached tiers in order. With a level, only that one and only if it is next.
    /// </summary>
    static object Pay(Account account, Economy.AchievementRow[] rows, int? onlyLevel = null)
    {
        List<Claim> receivedList = [];
        foreach (var row in rows)
        {
            var node = NodeOf(account, row);
            foreach (var (level, tier) in row.Tiers.Index())
            {
                var received = node["cleared"][level]["received"];
                if (received.Flag)
                    continue;
                if (node["value"].Whole < tier.Threshold || level != (onlyLevel ?? level))
                    break;
                received.Set(true);
                account.Grant(Goods.Key, tier.Keys);
                receivedList.Add(new(row.Id, level));
            }
        }
        Refusal.Unless(receivedList.Count > 0, ResultCode.NothingToDo);
        return new { receivedList };
    }

    static TreeNode NodeOf(Account account, Economy.AchievementRow row) =>
        account.Node["achieves"][row.Id];

    static Economy.AchievementRow Find(Arguments arguments, string name) =>
        Array.Find(Economy.Achievements, row => row.Id == arguments[name].Whole)
        ?? throw Arguments.Invalid;
}
