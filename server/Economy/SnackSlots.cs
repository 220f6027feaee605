namespace MorvellanServer;

/// <summary>The first snack slot is always open, and charge opens the others.</summary>
public static class SnackSlots
{
    public const int Locked = -1;

    /// <summary>The charge that each further slot takes.</summary>
    public static readonly int[] unlockSlotChargeAmount = Tables.Load<int[]>("economy/snack-slots");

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
}
