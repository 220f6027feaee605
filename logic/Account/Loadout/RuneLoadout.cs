namespace MorvellanLogic;

/// <summary>
/// The rules of the rune pages, above all of the current one. A change lasts only once the caller has saved the pages.
/// </summary>
public static class RuneLoadout
{
    static UserRuneData Pages => ClientData.globalUserData.userRuneData;
    static IEnumerable<int> Slots => Enumerable.Range(0, RuneSlots.Count);

    /// <summary>
    /// The rune in a slot. An entry whose rune is no longer owned reads as (null, -1), like an
    /// empty slot, but stays on the page until the player fills that slot.
    /// </summary>
    public static (string? Id, int Rank) RuneIn(int slot) =>
        Entry(slot) is var (id, rank) && Fits(slot, id, rank) ? (id, rank) : (null, -1);

    public static bool IsEquipped(string? id, int rank) => SlotOf(id, rank) >= 0;

    /// <summary>The first slot that holds the rune, or -1.</summary>
    public static int SlotOf(string? id, int rank) =>
        id == null ? -1 : Slots.FirstOrDefault(slot => RuneIn(slot) == (id, rank), -1);

    /// <summary>
    /// The names of the pages that would have an empty slot without these copies of the rune, or
    /// "" if there is none. The open page is left out if another rune fills the slot there.
    /// </summary>
    public static string PagesEmptiedBy(
        string id,
        int rank,
        int copies,
        bool isOpenPageKept = false
    ) =>
        copies < ClientData.GetRuneCount(id, rank)
            ? ""
            : string.Join(
                ", ",
                from page in Pages.pages.Index()
                where
                    !(isOpenPageKept && page.Index == Pages.currentPage)
                    && Slots.Any(slot =>
                        page.Item.GetRune(slot) == (RuneDef.GetKey(id), rank)
                        && Fits(slot, id, rank)
                    )
                select Markup.Escape(Pages.NameOf(page.Index))
            );

    public static Rune.EState GetRuneState(string? id, int rank) =>
        id == null || rank < 0 ? Rune.EState.Invalid
        : !ClientData.HasRune(id, rank) ? Rune.EState.Locked
        : IsEquipped(id, rank) ? Rune.EState.Equipped
        : Rune.EState.Normal;

    /// <summary>
    /// Whether the slot offers to take the rune. A filled slot offers this only for a rune of its
    /// own group and rank that has another number of options.
    /// </summary>
    public static bool IsRuneEquipable(int slot, string? id, int rank) =>
        Fits(slot, id, rank)
        && (
            RuneIn(slot) is not ({ } held, var heldRank)
            || AreRivals((held, heldRank), (id!, rank))
                && RuneDef.CompareFusionedRank(held, heldRank, id!, rank) != 0
        );

    /// <summary>
    /// Puts the rune into the slot, and takes every other rune of its group and rank off the page.
    /// Changes nothing and returns false if the slot refuses the rune.
    /// </summary>
    public static bool Equip(int slot, string? id, int rank)
    {
        if (id == null || !Fits(slot, id, rank))
            return false;
        if (RuneIn(slot).Id != null && !AreRivals(Entry(slot), (id, rank)))
            return false;
        foreach (int other in Slots.Where(other => AreRivals(Entry(other), (id, rank))))
            Clear(other);
        return ClientData.EquipRune(slot, RuneDef.GetKey(id), rank);
    }

    public static void Clear(int slot) => ClientData.EquipRune(slot, key: 0, rank: 0);

    /// <summary>
    /// Orders rune groups by the copies that the account owns, from the highest logical rank down.
    /// The order reflects the account at the time of this call.
    /// </summary>
    public static Comparison<SRune> ByRankProfile()
    {
        var profiles = (
            from rune in ClientData.GetRuneList()
            let options = RuneDef.GetLiveAdditionalOptionsCount(rune.Key)
            from held in rune.Value
            from copy in Enumerable.Repeat(RuneDef.GetLogicalRank(held.Key, options), held.Value)
            orderby copy descending
            group copy by RuneDef.GetHeadOption(rune.Key)
        ).ToDictionary(group => group.Key, group => group.ToArray());
        return (a, b) => Profile(a).SequenceCompareTo(Profile(b));

        ReadOnlySpan<int> Profile(SRune rune) => profiles.GetValueOrDefault(rune.name);
    }

    static (string Id, int Rank) Entry(int slot) =>
        ClientData.GetEquippedRune(slot) is (> 0 and var key, var rank)
            ? (RuneDef.GetId(key), rank)
            : ("", -1);

    static bool Fits(int slot, string? id, int rank) =>
        ClientData.HasRune(id, rank) && rank <= ClientData.GetRuneSlotRank(slot);

    /// <summary>A page holds only one rune of each group and rank.</summary>
    static bool AreRivals((string Id, int Rank) a, (string Id, int Rank) b) =>
        a.Rank == b.Rank && RuneDef.GetHeadOption(a.Id) == RuneDef.GetHeadOption(b.Id);
}
