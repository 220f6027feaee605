namespace MorvellanServer;

/// <summary>
/// Lends snacks to a run and takes back what is left. Both calls happen once for a "saveKey", and a
/// repeat gets the first answer.
/// </summary>
static class RunSnacks
{
    const int MaxId = 9999;

    /// <summary>
    /// Answers with the run's slots. A snack stays behind if its slot is locked, if it is not
    /// owned, or if an earlier slot holds its type.
    /// </summary>
    [Function]
    static object UpdateOwnedSnack(Account account, Arguments arguments)
    {
        var lent = Runs.RunOf(account, arguments)["snacks"];
        if (!lent.Exists)
            lent.Set(Take(account, arguments.Ints("equippedSnacks", 0, MaxId)));
        return new { slots = lent.Value.Members.Select(slot => slot.Value.Whole) };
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
            returnSnacks = run["returnedSnacks"].Value.Members.Select(id => id.Value.Whole),
        };
    }

    static int[] Take(Account account, int[] wanted)
    {
        int open = SnackSlots.Progress(account.Snacks.Charge).Open;
        int[] slots = new int[SnackSlots.Count];
        slots.AsSpan(open).Fill(SnackSlots.Locked);
        foreach (var (slot, id) in wanted.Take(open).Index())
            if (account.Snacks.Count(id) > 0 && !slots.Any(taken => taken / 10 == id / 10))
            {
                account.Snacks.Remove(id);
                slots[slot] = id;
            }
        return slots;
    }
}
