namespace MorvellanServer;

/// <summary>
/// The stones paid within a run, by the payment's number. The saved run counts the payments whose
/// goods it holds; any later one was cut off by a lost answer or a killed game, and is refunded.
/// </summary>
static class RunLedger
{
    const int MaxPayments = 100_000;

    /// <summary>
    /// Books stones that have just been taken, if the call numbers its payment. A payment that
    /// repeats a number replaces the earlier one.
    /// </summary>
    public static void Record(Account account, Arguments arguments, long stones)
    {
        if (arguments["payment"] == null)
            return;
        int number = arguments.Int("payment", 1, MaxPayments);
        var run = Runs.RunOf(account, arguments);
        RefundAfter(account, run, number - 1);
        var payments = run["payments"];
        foreach (var (earlier, _) in payments.Value.Members.ToArray())
            if (int.Parse(earlier) <= number - Limits.RecognisedPayments)
                payments[earlier].Set(null);
        payments[number].Set(stones);
    }

    [Function]
    static void SettleRunPayments(Account account, Arguments arguments) =>
        RefundAfter(
            account,
            Runs.RunOf(account, arguments),
            arguments.Int("delivered", 0, MaxPayments)
        );

    static void RefundAfter(Account account, TreeNode run, int delivered)
    {
        var payments = run["payments"];
        foreach (var (number, stones) in payments.Value.Members.ToArray())
            if (int.Parse(number) > delivered)
            {
                account.Grant(Goods.Stone, stones.Whole ?? 0);
                payments[number].Set(null);
            }
    }
}
