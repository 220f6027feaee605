/*
 * Turns the account's stored nodes into rune counts, snack counts and the equipped pet, and
 * answers questions about them. Rune counts and the equipped pet are cached in the state and
 * replaced when their data changes, while snacks, favourites and rune pages are read through
 * globalUserData. The handlers at the end compare old with new and raise events for the
 * difference. Rune page edits change the page data in memory, so the caller has to save them.
 */
namespace MorvellanLogic;

/// <summary>The account's runes, snacks and pets.</summary>
partial class ClientData
{
    partial class State
    {
        public Dictionary<int, Dictionary<int, int>> Runes = [];
        public EPet PetEquipped;
    }

    /// <summary>How many copies are held, by a rune's key and then by its rank.</summary>
    public static IReadOnlyDictionary<int, Dictionary<int, int>> runes => Current.Runes;
    public static IReadOnlyDictionary<int, int> snacks => globalUserData.userSnackData.snackList;
    public static IEnumerable<EPet> pets =>
        Node("Pet").Children.Select(pet => PetNamed(pet.Key)).Where(pet => pet != EPet.None);

    /// <summary>The pet that new runs start with.</summary>
    public static EPet PetEquipped => Current.PetEquipped;

    static UserRuneData RuneData => globalUserData.userRuneData;

    /// <summary>
    /// FollowPet reads the written name back instead of taking the argument, so choosing the pet
    /// that is already equipped raises no event.
    /// </summary>
    public static void SetPet(EPet pet)
    {
        Write("PetEquipped", $"{pet}");
        FollowPet();
    }

    /// <summary>
    /// The inner dictionaries are the cached ones, not copies, so callers must not change them.
    /// </summary>
    public static Dictionary<string, Dictionary<int, int>> GetRuneList() =>
        runes.ToDictionary(rune => RuneDef.GetId(rune.Key), rune => rune.Value);

    /// <summary>
    /// A rune or rank that isn't held counts as 0.
    /// </summary>
    public static int GetRuneCount(string? id, int rank) =>
        runes.GetValueOrDefault(RuneDef.GetKey(id))?.GetValueOrDefault(rank) ?? 0;

    public static bool HasRune(string? id, int rank) => GetRuneCount(id, rank) > 0;

    /// <summary>The fused runes whose first option is this rune.</summary>
    public static IEnumerable<(string Id, int Rank, int Count)> GetSuperRunes(string? id) =>
        from rune in runes
        where
            rune.Key != RuneDef.GetKey(id) && RuneDef.GetHeadOption(rune.Key) == RuneDef.GetKey(id)
        from held in rune.Value
        select (RuneDef.GetId(rune.Key), held.Key, held.Value);

    public static bool IsFavoriteRune(string id) => RuneData.favorites.Contains(RuneDef.GetKey(id));

    /// <summary>
    /// Like all changes to a page, this lasts only once the caller has saved the document.
    /// </summary>
    public static bool AddFavoriteRune(string id)
    {
        // Keeps a key from standing in the list twice, because Remove takes out just the first
        // match.
        if (IsFavoriteRune(id))
            return false;
        Log.Info($"Add Favorite : {id} ({RuneDef.GetKey(id)})");
        RuneData.favorites.Add(RuneDef.GetKey(id));
        return true;
    }

    public static bool RemoveFavoriteRune(string id)
    {
        if (!IsFavoriteRune(id))
            return false;
        Log.Info($"Remove Favorite : {id} ({RuneDef.GetKey(id)})");
        return RuneData.favorites.Remove(RuneDef.GetKey(id));
    }

    /// <summary>
    /// The highest rank that the slot takes, or -1 if it is closed. The first slot is always open.
    /// </summary>
    public static int GetRuneSlotRank(int slot) =>
        Node($"RuneSlots/{slot}/level").Int ?? (slot == 0 && !Node("RuneSlots").Exists ? 4 : -1);

    /// <summary>
    /// maxPage is at least 1, so the upper bound is never below 0. With three pages, page 5 becomes
    /// 2.
    /// </summary>
    public static void ChangeRunePage(int page) =>
        RuneData.currentPage = Math.Clamp(page, 0, RuneData.maxPage - 1);

    /// <summary>
    /// Checks the slot's rank but neither ownership nor rival runes, which RuneLoadout.Equip does
    /// first. A closed slot has rank -1 and so refuses even the rank 0 that clears a slot.
    /// </summary>
    public static bool EquipRune(int slot, int key, int rank) =>
        rank <= GetRuneSlotRank(slot)
        && RuneData.pages[RuneData.currentPage].SetRune(slot, key, rank);

    /// <summary>
    /// This is the raw entry, which may name a rune that is no longer owned; RuneLoadout.RuneIn
    /// filters those.
    /// </summary>
    public static (int Key, int Rank) GetEquippedRune(int slot) =>
        RuneData.pages[RuneData.currentPage].GetRune(slot);

    public static int GetSnackCount(int snackId) => snacks.GetValueOrDefault(snackId);

    public static int GetSnackCount(ESnack type, int grade) =>
        GetSnackCount(SnackManager.TypeGradeToId(type, grade));

    public static bool HasSnack(int snackId) => GetSnackCount(snackId) > 0;

    /// <summary>
    /// A negative grade is answered before it can reach TypeGradeToId.
    /// </summary>
    public static bool HasSnack(ESnack type, int grade) =>
        grade >= 0 && GetSnackCount(type, grade) > 0;

    /// <summary>
    /// TryParse also accepts numbers, so IsDefined is needed to turn "99" into None; "3" still
    /// gives Churuk.
    /// </summary>
    internal static EPet PetNamed(string? name) =>
        Enum.TryParse(name, out EPet pet) && Enum.IsDefined(pet) ? pet : EPet.None;

    /// <summary>Each child of "runeList/" + rank is one copy, and holds the rune's key.</summary>
    static (int Rank, string Node, int Rune)[] RuneCopies(Snapshot list) =>
        [
            .. from rank in list.Children
            from copy in rank.Children
            select (int.Parse(rank.Key), copy.Key, copy.Int ?? 0),
        ];

    /// <summary>A text that names no pet changes nothing.</summary>
    static void FollowPet()
    {
        // A missing node reads as None and so takes the pet off, unlike an unknown name, which
        // keeps the current one.
        string name = Node("PetEquipped").Text ?? $"{EPet.None}";
        var pet = PetNamed(name);
        if (pet == Current.PetEquipped || pet == EPet.None && name != $"{EPet.None}")
            return;
        // Set before the event, so that handlers reading PetEquipped see the new pet.
        Current.PetEquipped = pet;
        OnChangedPet?.Invoke();
    }

    /// <summary>
    /// Counts copies by rune and then by rank: rune 7 held at ranks 2, 2 and 3 becomes 7: {2: 2, 3:
    /// 1}. Keys that RuneDef lacks are dropped.
    /// </summary>
    static void RunesChanged(Snapshot _, Snapshot now) =>
        Current.Runes = RuneCopies(now)
            .Where(copy => RuneDef.Contains(copy.Rune))
            .GroupBy(copy => copy.Rune)
            .ToDictionary(
                copies => copies.Key,
                copies => copies.CountBy(copy => copy.Rank).ToDictionary()
            );

    static void AnnounceRunes(Snapshot before, Snapshot now)
    {
        // Copies are compared by rank, node and rune together, so a node whose rune is replaced
        // counts as one removal and one addition.
        var (old, held) = (RuneCopies(before), RuneCopies(now));
        if (old.Except(held).Any(copy => RuneDef.Contains(copy.Rune)))
            OnRemovedRune?.Invoke();
        // Raised once per added copy, whereas a removal is raised once however many copies went.
        foreach (var copy in held.Except(old))
            OnChangedRune?.Invoke(copy.Rank, copy.Rune);
    }

    static void SnacksChanged(Snapshot document)
    {
        // Taken before Follow, to have the old counts for the comparison.
        var before = snacks;
        globalUserData.userSnackData.Follow(document);
        var changed = snacks
            .Keys.Where(id => before.GetValueOrDefault(id) != GetSnackCount(id))
            .ToDictionary(id => id, GetSnackCount);
        // Until initialization is done the counts are updated without an event.
        if (IsInitalized && changed.Count > 0)
            OnChangedSnackList?.Invoke(changed);
    }
}
