namespace MorvellanServer;

/// <summary>Keeps the best result of each prologue stage and pays each star once.</summary>
static class Prologues
{
    [Function]
    static object ReportPrologue(Account account, Arguments arguments)
    {
        var table = Economy.Prologue;
        int group = arguments.Int("groupId", 1, table.FightsOfGroups.Length),
            fights = table.FightsOfGroups[group - 1],
            stage = arguments.Int("stageId", 1, fights + 1),
            stars = arguments.Int("starCount", 0, stage <= fights ? table.StarsPerFight : 0);
        Refusal.Unless(arguments.Flag("isCleared"), ResultCode.NothingToDo);
        var record = account.Node["Prologues"][group][stage];
        long before = record["starCount"].Whole,
            newStarCount = Math.Max(before, stars),
            gainExp = (newStarCount - before) * table.ExpPerStar;
        record.Set(new { isCleared = true, starCount = newStarCount });
        account.AddExp(gainExp);
        return new { newStarCount, gainExp };
    }

    [Function]
    static void RequestPrologueReward(Account account)
    {
        var records = account.Node["Prologues"];
        var received = records["StarCounts/Received20240830"];
        long required = account.Database.Tree["GlobalVariables/Prologue/StarCountForReward"].Whole,
            achieved = (
                from chapter in Economy.Prologue.FightsOfGroups.Index()
                from stage in Enumerable.Range(1, chapter.Item)
                select records[chapter.Index + 1][stage]["starCount"].Whole
            ).Sum();
        Refusal.Unless(required > 0 && achieved - received.Whole >= required, ResultCode.NotEnough);
        received.Add(required);
        account.Grant(Goods.From(Economy.Prologue.StarReward));
    }
}
