namespace MorvellanServer;

/// <summary>The first snack slot is always open, and charge opens the others.</summary>
public static class SnackSlots
{
    public const int Locked = -1;

    sealed record Table(int[] Charges, int DailyCharge, int KeysPerPoint);

    static readonly Table table = Tables.Load<Table>("economy/snack-slots");

    /// <summary>The charge that each further slot takes.</summary>
    public static int[] unlockSlotChargeAmount => table.Charges;

    /// <summary>How many boss ashes can be turned into charge in one day.</summary>
    public static int DailyCharge => table.DailyCharge;

    public static int Count => unlockSlotChargeAmount.Length + 1;

    /// <summary>
    /// The open slots and the progress towards the next one, which is 0 of 0 once all are open.
    /// </summary>
    public static (int Open, int Current, int Max) Progress(int charge)
    {
        foreach (var (i, needed) in unlockSlotChargeAmount.Index())
        {
            if (charge < needed)
                return (i + 1, charge, needed);
            charge -= needed;
        }
        return (Count, 0, 0);
    }

    /// <summary>The charge that the next slot lacks.</summary>
    public static int Missing(int charge) => Progress(charge).Max - Progress(charge).Current;

    /// <summary>What it costs to open the next slot at once.</summary>
    public static int KeyPrice(int charge) => Missing(charge) * table.KeysPerPoint;

    /// <summary>The most boss ashes that one more charge can take today.</summary>
    public static int ChargeRoom(int charge, int chargedToday) =>
        Math.Clamp(DailyCharge - chargedToday, 0, Missing(charge));
}
