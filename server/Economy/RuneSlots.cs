namespace MorvellanServer;

/// <summary>The ways to pay for a rune slot.</summary>
public enum RuneSlotPayment
{
    Key,
    RunePiece,
    BossAsh,
    Free,
    EthericKey,
}

/// <summary>
/// What rune slots cost. A slot's level is the highest rank that it takes, or -1 while it is
/// locked. Cleared levels count the difficulties 0 to 5, and then 5 + the gateway level.
/// </summary>
public static class RuneSlots
{
    public const int Count = 12,
        Locked = -1;

    sealed record Table(
        Dictionary<string, int>[] Upgrades,
        int[] FreeAfterClearing,
        int EthericKeysPerLevel
    );

    static readonly Table table = Tables.Load<Table>("economy/rune-slots");

    public static int MaxLevel => table.Upgrades.Length - 1;

    /// <summary>
    /// The cleared level that opens the slot for free, or null for a slot that is always bought.
    /// </summary>
    public static int? RequiredClear(int slot) =>
        slot - (Count - table.FreeAfterClearing.Length) is var index and >= 0
            ? table.FreeAfterClearing[index]
            : null;

    /// <summary>
    /// Each way to pay for raising the slot to this level, with its price. The best clear is that
    /// of any season.
    /// </summary>
    public static Dictionary<RuneSlotPayment, int> Prices(int slot, int level, long bestClear)
    {
        if (level == 0 && RequiredClear(slot) is { } required)
            return required - (int)bestClear is var missing and > 0
                ? new() { [RuneSlotPayment.EthericKey] = missing * table.EthericKeysPerLevel }
                : new() { [RuneSlotPayment.Free] = 0 };
        return Enum.GetValues<RuneSlotPayment>()
            .Where(payment => table.Upgrades[level].ContainsKey(GoodsOf(payment)))
            .ToDictionary(payment => payment, payment => table.Upgrades[level][GoodsOf(payment)]);
    }

    public static string GoodsOf(RuneSlotPayment payment) =>
        Json.Options.PropertyNamingPolicy!.ConvertName($"{payment}");
}
