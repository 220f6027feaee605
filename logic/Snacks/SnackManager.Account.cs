namespace MorvellanLogic;

/// <summary>The account's snacks, and their way into a run and back.</summary>
partial class SnackManager
{
    /// <summary>Set while the server may have taken snacks that the run has not received.</summary>
    const string DueFlag = "SnacksDue";

    public static UserSnackData userSnackData => ClientData.globalUserData.userSnackData;

    public static bool AreSnacksDue => Player.HasFlag(DueFlag);

    public static int GetUnlockedSlotCount() =>
        SnackSlots.Progress(userSnackData.slotChargeAmount).Open;

    /// <summary>The progress towards the next slot; both are 0 once all slots are open.</summary>
    public static void GetSnackSlotChargeAmount(out int current, out int max) =>
        (_, current, max) = SnackSlots.Progress(userSnackData.slotChargeAmount);

    /// <summary>Whether the day of the daily charge limit is over.</summary>
    public static bool IsYesterday() =>
        WallClock.UtcNow >= userSnackData.lastStandardDayTime.AddDays(1);

    public static int ChargedToday => IsYesterday() ? 0 : userSnackData.dailyChargedAmount;

    /// <summary>
    /// The snack in a lobby slot: (None, -1) if the slot is locked, or if the account does not hold
    /// the snack, as while a saved run has it. The run that a new one is about to replace first
    /// gives back what is left of its snacks, so these count.
    /// </summary>
    public static (ESnack Type, int Grade) GetPackedSnack(int slot) =>
        GetSnackId(slot, isLobby: true) is var id
        && slot < GetUnlockedSlotCount()
        && (
            ClientData.HasSnack(id)
            || PlayerJourney.JInstance != null && SaveSlot.Current?.Lends(id) == true
        )
            ? snackIdToTypeGrade(id)
            : (ESnack.None, -1);

    public static Snack.EState GetSnackState(ESnack type, int grade) =>
        !ClientData.HasSnack(type, grade) ? Snack.EState.Locked
        : userSnackData
            .equippedSnacks.Take(GetUnlockedSlotCount())
            .Contains(MakeSnackId(type, grade))
            ? Snack.EState.Equipped
        : Snack.EState.Normal;

    /// <summary>
    /// Fills a lobby slot, and empties any other that holds the type in any grade.
    /// </summary>
    public static void PackSnack(int slot, ESnack type, int grade)
    {
        while (GetSlotIndex(type, isLobby: true) is var other and >= 0)
            userSnackData.equippedSnacks[other] = 0;
        EquipSnack(slot, isEquip: true, type, grade, isLobby: true);
    }

    /// <summary>Orders types by their highest owned grade, then by the next lower one.</summary>
    public static int GetSnackRankHaveScore(ESnack type) =>
        Enumerable
            .Range(0, Grades)
            .Where(grade => ClientData.HasSnack(type, grade))
            .Sum(grade => (int)Math.Pow(10, grade));

    public static bool IsFavoriteSnack(ESnack type) =>
        userSnackData.favoriteSnacks.Contains((int)type);

    public static bool IsLockedSnack(ESnack type) => userSnackData.lockedSnacks.Contains((int)type);

    public static void SetFavoriteSnackTypes(ESnack type, bool add) =>
        Mark(userSnackData.favoriteSnacks, type, add, ESnackSaveType.SAVE_FAVORITE_SNACKS);

    public static void SetLockedSnackIds(ESnack type, bool isLocked) =>
        Mark(userSnackData.lockedSnacks, type, isLocked, ESnackSaveType.SAVE_LOCKED_SNACKS);

    /// <summary>
    /// Takes the lobby's snacks into the run of the current slot. The run is on disk before the
    /// server is asked, so after a failure or a killed game the same call fetches the same snacks.
    /// </summary>
    public static async Task ResetEquippedSnacksInGame()
    {
        if (!ClientData.IsInitalized || SaveSlot.Current is not { } slot)
            return;
        if (!AreSnacksDue && !userSnackData.equippedSnacks.Exists(ClientData.HasSnack))
        {
            Receive([]);
            return;
        }
        Player.SetFlag(DueFlag, 1);
        await slot.Save(isValid: true, isCheckPoint: false, fullSave: true);
        if (await FetchSnacks(slot.SaveKey))
            SaveSlot.SaveCurrent();
    }

    /// <summary>
    /// The snacks that the run would give back: what is left of those it was lent.
    /// </summary>
    public static List<int> GetReutrnSnacks() =>
        [
            .. from id in PlayerJourney.EquipSnacks
            let type = snackIdToTypeGrade(id).Type
            where PlayerJourney.GetCreatedSnacksInGame()?.Contains((int)type) != true
            let grade = IsHeld(id)
                ? Player.GetRelicValue($"{type}") - 1
                : snackIdToTypeGrade(id).Grade
            let left = MakeSnackId(type, Math.Min(grade, Grades - 1))
            where left > 0
            select left,
        ];

    /// <summary>Call this once the run's end is reported. It is safe to repeat.</summary>
    public static async Task ReturnSnacksEndGame(string saveKey)
    {
        if (AreSnacksDue)
            await FetchSnacks(saveKey);
        if (GetReutrnSnacks() is { Count: > 0 } left)
            await FirebaseFunc.ReturnSnack(saveKey, left);
    }

    /// <summary>Returns false if the run was left meanwhile.</summary>
    static async Task<bool> FetchSnacks(string saveKey)
    {
        var run = RunState.Current;
        var wanted = userSnackData.equippedSnacks.Take(GetUnlockedSlotCount()).Where(id => id > 0);
        var changes = await FirebaseFunc.UpdateOwnedSnack(
            saveKey,
            wanted.Distinct().ToDictionary(id => id, _ => -1)
        );
        if (run == RunState.Current)
            Receive([.. changes.Keys]);
        return run == RunState.Current;
    }

    /// <summary>
    /// Puts the snacks into the run, in the order of the lobby. A run without any has no slots either.
    /// </summary>
    static void Receive(List<int> lent)
    {
        int[] slots = new int[SnackSlots.Count];
        slots.AsSpan(lent.Count == 0 ? 0 : GetUnlockedSlotCount()).Fill(SnackSlots.Locked);
        foreach (var (slot, id) in userSnackData.equippedSnacks.Take(SnackSlots.Count).Index())
            if (slots[slot] == 0 && lent.Remove(id))
                slots[slot] = id;
        // The lobby may have changed since the server was first asked.
        foreach (int id in lent)
            if (slots.IndexOf(0) is >= 0 and var free)
                slots[free] = id;
        (PlayerJourney.EquipSnacks, PlayerJourney.FirstEquippedSnacks) = ([.. slots], [.. slots]);
        PlayerJourney.InitCreatedSnacksInGame();
        Player.DelFlag(DueFlag);
    }

    static void Mark(List<int> types, ESnack type, bool isMarked, ESnackSaveType list)
    {
        types.Remove((int)type);
        if (isMarked)
            types.Add((int)type);
        Save(list);
    }

    static void Save(ESnackSaveType list) =>
        FirebaseDatabase.Send(() => MorvellanFirestore.UpdateUserSnacks(userSnackData, list));
}
