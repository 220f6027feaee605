namespace MorvellanServer;

/// <summary>
/// What each network address may use up in an hour, for every player who is expected there. It comes
/// back evenly, so whoever has used all of it can soon use a little again.
/// </summary>
sealed class Allowance(AccountServer server)
{
    const int SpendingsPerCleaning = 1000;

    static readonly TimeSpan period = TimeSpan.FromHours(1);

    /// <summary>When each address will have all of its allowance back.</summary>
    readonly Dictionary<string, TimeSpan> restoredAt = [];
    int spendings;

    /// <summary>Refuses the request if nothing is left.</summary>
    public void Spend(string? address, double amount = 1)
    {
        if (!TrySpend(address, amount))
            throw new ServerException(ServerError.ResourceExhausted, "too much from this address");
    }

    /// <summary>A player's own server has no address and no limits.</summary>
    public bool TrySpend(string? address, double amount)
    {
        if (address == null)
            return true;
        var now = server.Uptime;
        if (++spendings % SpendingsPerCleaning == 0)
            foreach (var (restored, _) in restoredAt.Where(entry => entry.Value <= now).ToArray())
                restoredAt.Remove(restored);
        var from = restoredAt.GetValueOrDefault(address);
        var until = (from > now ? from : now) + TimeFor(amount);
        if (until > now + period)
            return false;
        restoredAt[address] = until;
        return true;
    }

    public void GiveBack(string? address, double amount)
    {
        if (address != null)
            restoredAt[address] = restoredAt.GetValueOrDefault(address) - TimeFor(amount);
    }

    TimeSpan TimeFor(double amount) => period * (amount / server.Options.PlayersPerAddress);
}
