namespace MorvellanServer;

static class Quests
{
    [Function]
    static void AddDailyQuest(Account account)
    {
        var quests = new QuestLog(account);
        Refusal.Unless(quests.HasRoom, ResultCode.NothingToDo);
        account.Pay(Goods.EthericKey, Economy.Quests.ExtraPrice);
        quests.Add(1);
    }

    [Function]
    static void ClearQuest(Account account, Arguments arguments) =>
        account.Grant(new QuestLog(account).Claim(arguments.Int("type", 1, int.MaxValue)));
}
