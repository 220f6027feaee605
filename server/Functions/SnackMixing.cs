namespace MorvellanServer;

/// <summary>
/// Mixes the adjacent pairs of "composeSnackList", all or none. A call with the "paymentKey" of the
/// last one gets the same answer and changes nothing.
/// </summary>
static class SnackMixing
{
    [Function]
    static object ComposeSnack(Account account, Arguments arguments) =>
        Compose(account, arguments, isReinforced: false);

    [Function]
    static object ReinforcedComposeSnack(Account account, Arguments arguments) =>
        Compose(account, arguments, isReinforced: true);

    static object Compose(Account account, Arguments arguments, bool isReinforced)
    {
        var last = account.Private["lastMixing"];
        string key = arguments.Key("paymentKey");
        if (last["key"].Text != key)
        {
            var pairs = arguments.Ints("composeSnackList", 0, int.MaxValue).Chunk(2);
            int[] snacks = [.. pairs.Select(pair => Mix(account, pair, isReinforced))];
            // Added only now, so that no result can serve as material in the same call.
            foreach (int snack in snacks)
                account.Snacks.Add(snack);
            last.Set(new { key, snacks });
        }
        return new
        {
            resultCode = true,
            updatedSnack = last["snacks"].Value.Members.Select(id => id.Value.Whole),
        };
    }

    static int Mix(Account account, int[] pair, bool isReinforced)
    {
        int grade = pair[0] % 10;
        bool canRise = grade < MixingTable.MaxGrade;
        if (pair.Length != 2 || pair[1] % 10 != grade || isReinforced && !canRise)
            throw Arguments.Invalid;
        foreach (int snack in pair)
            account.Snacks.Remove(snack);
        var table = MixingTable.Shipped;
        if (isReinforced)
            account.Pay(Goods.BossAsh, table.AshesPerPair);
        if (isReinforced || canRise && account.Random.Next(100) < table.GradeUpPercent)
            grade++;
        return SnackHoldings.IdOf(account.Random.GetItems(Kinds.Snacks.At(grade), 1)[0], grade);
    }
}
