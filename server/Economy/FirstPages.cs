namespace MorvellanServer;

/// <summary>
/// What the first loadout pages of an account hold. The game also reads a missing page as this.
/// </summary>
public static class FirstPages
{
    /// <summary>The form of the documents that hold the pages.</summary>
    public const int Version = 20240219;

    public const int BanSlots = 21,
        SnackSlots = 12;

    /// <summary>The item of an exclusion slot that is empty.</summary>
    public const int NoItem = 9999;

    /// <summary>The keys of the start spells that the player may change.</summary>
    public static readonly IReadOnlyList<int> Spells = [1, 1, 5, 5];

    /// <summary>Each exclusion slot as its item × 10, and 1 more if it is a boss slot.</summary>
    public static readonly IReadOnlyList<int> Bans =
    [
        .. Enumerable.Range(0, BanSlots).Select(slot => NoItem * 10 + (IsBossSlot(slot) ? 1 : 0)),
    ];

    public static bool IsBossSlot(int slot) => slot % 7 == 6;
}
