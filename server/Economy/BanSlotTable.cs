namespace MorvellanServer;

/// <summary>What opens the exclusion slots. Spells and relics have the same ladder.</summary>
/// <param name="KeysPerMissingLevel">The etheric keys for each level not yet won.</param>
/// <param name="Gateways">For each slot, the gateway level whose win opens it for free.</param>
public sealed record BanSlotTable(int KeysPerMissingLevel, int[] Gateways)
{
    public static readonly BanSlotTable Shipped = Tables.Load<BanSlotTable>("economy/ban-slots");

    /// <summary>
    /// The price in etheric keys. The clear level counts the difficulties 0 to 5, and then 5 + the
    /// gateway level.
    /// </summary>
    public int Price(int slot, long clearLevel) =>
        KeysPerMissingLevel * (int)Math.Max(0, Gateways[slot] + 5 - clearLevel);
}
