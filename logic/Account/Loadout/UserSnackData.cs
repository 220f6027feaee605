namespace MorvellanLogic;

/// <summary>
/// The account's snacks. The client owns the three lists; the server owns the counts and the
/// charge.
/// </summary>
public sealed class UserSnackData
{
    bool isFilled;

    /// <summary>Snack types.</summary>
    public List<int> favoriteSnacks = [],
        lockedSnacks = [];

    /// <summary>A snack id, or 0, for each slot.</summary>
    public List<int> equippedSnacks = [];

    public UserSnackData(Snapshot document) => Follow(document);

    /// <summary>How many are held of each snack id.</summary>
    public Dictionary<int, int> snackList { get; private set; } = [];
    public int slotChargeAmount { get; private set; }
    public int dailyChargedAmount { get; private set; }

    /// <summary>When the daily charge last began from 0, in UTC.</summary>
    public DateTime lastStandardDayTime { get; private set; }

    internal void Follow(Snapshot document)
    {
        snackList = document["snackList"]
            .Children.Where(snack => snack.Int > 0)
            .ToDictionary(snack => int.Parse(snack.Key), snack => snack.Int!.Value);
        slotChargeAmount = document["slotChargeAmount"].Int ?? 0;
        dailyChargedAmount = document["dailyChargedAmount"].Int ?? 0;
        lastStandardDayTime = DateTime.UnixEpoch.AddMilliseconds(
            document["lastStandardDayTime"].Whole ?? 0
        );
        if (isFilled)
            return;
        (favoriteSnacks, lockedSnacks) = (
            document["favoriteSnacks"].Ints,
            document["lockedSnacks"].Ints
        );
        equippedSnacks = UserPageData.Slots(
            document["equippedSnacks"],
            new int[FirstPages.SnackSlots]
        );
        isFilled = document.Exists;
    }
}
