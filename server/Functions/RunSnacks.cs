namespace MorvellanServer;

/// <summary>
/// Lends snacks to a run and takes back what is left. Both calls happen once for a "saveKey", and a
/// repeat gets the first answer.
/// </summary>
static class RunSnacks
{
    const int MaxId = 9999;

    /// <summary>
    /// Takes the snacks whose ids are named with -1. One stays behind if it is not owned, if the run
    /// has another of its type, or if there are more than open slots. Nothing is given for a 1: what
    /// is left of an earlier run comes back by "ReturnSnack".
    /// </summary>
    [Function]
    static object UpdateOwnedSnack(Account account, Arguments arguments)
    {
        var lent = Runs.RunOf(account, arguments)["snacks"];
        if (!lent.Exists)
            lent.Set(
                Take(
                    account,
                    from change in arguments.Data
                    where change.Value.Whole == -1 && int.TryParse(change.Key, out _)
                    select int.Parse(change.Key)
                )
            );
        return new
        {
            resultCode = true,
            decreaseSnacks = lent
                .Value.Members.Select(slot => slot.Value.Whole)
                .Where(id => id > 0),
        };
    }

    /// <summary>
    /// Only a type that the run was lent comes back, once, and at no higher grade than it had.
    /// </summary>
    [Function]
    static object ReturnSnack(Account account, Arguments arguments)
    {
        var run = Runs.RunOf(account, arguments);
        Refusal.Unless(run["isEnded"].Flag, ResultCode.NothingToDo);
        if (run["areSnacksReturned"].MarkOnce())
        {
            long[] lent = [.. run["snacks"].Value.Members.Select(slot => slot.Value.Whole ?? 0)];
            int[] left =
            [
                .. arguments
                    .Ints("returnSnackList", 0, MaxId)
                    .Where(id =>
                        SnackHoldings.Exists(id)
                        && lent.Any(had => had / 10 == id / 10 && had >= id)
                    )
                    .DistinctBy(id => id / 10),
            ];
            foreach (int id in left)
                account.Snacks.Add(id);
            run["returnedSnacks"].Set(left);
        }
        return new
        {
            resultCode = true,
            returnSnacks = run["returnedSnacks"].Value.Members.Select(id => id.Value.Whole),
        };
    }

    /// <summary>Fills the slots that are left with 0, so that the answer is kept without a snack.</summary>
    static int[] Take(Account account, IEnumerable<int> wanted)
    {
        int[] slots = new int[SnackSlots.Count],
            taken =

            [
                .. wanted
                    .Where(id => account.Snacks.Count(id) > 0)
                    .DistinctBy(id => id / 10)
                    .Take(SnackSlots.Progress(account.Snacks.Charge).Open),
            ];
        foreach (int id in taken)
            account.Snacks.Remove(id);
        taken.CopyTo(slots, 0);
        return slots;
    }
}
