/*
 * Keeps an account's progress: which items and monsters were met, which event selections are
 * unlocked, and the counters that decide which books are open. The data sits in a State fetched
 * from the current account at each use. Init must come first, because a set library is the test
 * for being loaded. Reports of a meeting add to a set and send the change without waiting. Unlock
 * instead awaits storage, then replaces the status and queues the newly opened books for
 * PopLastUnlockedBook.
 */
using static MorvellanLogic.EUnlockState;

namespace MorvellanLogic;

/// <summary>
/// What the player has met and unlocked over all runs. Before <see cref="Init"/> everything is
/// locked, and reports change nothing.
/// </summary>
public static partial class UnlockManager
{
    /// <summary>
    /// Each value equals its name. Renaming one changes the condition string that callers pass and
    /// After matches, and for the defeat counter also the name under which Unlock stores it.
    /// </summary>
    public const string WinDifficulty = nameof(WinDifficulty),
        WinGatewayLevel = nameof(WinGatewayLevel),
        DefeatCountInChallengeAfterFirstBoss = nameof(DefeatCountInChallengeAfterFirstBoss);

    sealed class State
    {
        public bool meetNewObject;

        /// <summary>Null before <see cref="Init"/>.</summary>
        public Library? Library;
        public IBCurrentStatus unlocked = new();
        public readonly Stack<(string?, int, IllustratedBook[]?)> newBooks = [];
    }

    /// <summary>The challenge runs lost after meeting a boss.</summary>
    public static int DefeatCount => Status.DefeatCountInChallengeAfterFirstBoss;

    /// <summary>
    /// May give another object after an await, so Unlock holds its own reference and compares.
    /// </summary>
    static State Current => AccountState.Current.Get<State>();
    static bool IsLoaded => Current.Library != null;
    static IBCurrentStatus Status => Current.unlocked;

    /// <summary>
    /// Takes the status that was read from the account, never a default for a failed read.
    /// </summary>
    public static void Init(IBCurrentStatus unlocked)
    {
        // Set before the loops below, since the methods they call do nothing while the library is
        // null.
        Current.Library = library.Value;
        // Also set before the loops, so that entries already in the status are recognised and not
        // sent again.
        Current.unlocked = unlocked;
        foreach (int id in ClientData.EventSels)
            UnlockEventSelection(id);
        // Ids that EnemyDef does not know are dropped before they are turned into keys.
        foreach (int id in ClientData.EnemyMeet.Where(EnemyDef.keys.Contains))
            MeetMonster(EnemyDef.GetKey(id));
        foreach (int id in ClientData.EnemyKill.Where(EnemyDef.keys.Contains))
            KillMonster(EnemyDef.GetKey(id));
    }

    public static bool IsUnlockedBook(int bookId) => GetBook(bookId) is { } book && IsOpen(book);

    public static EUnlockState IsUnlockedSpell(string spell) =>
        StateOf(SSpellInfo.BaseOf(spell), BookOfSpell(spell), Status.Spells);

    public static EUnlockState IsUnlockedRelic(string relic) =>
        StateOf(relic, BookOfRelic(relic), Status.Relics);

    public static EUnlockState IsUnlockedEvent(string name) =>
        StateOf(name, BookOfEvent(name), Status.Events);

    /// <summary>
    /// With NoRewardAds every selection shows, though none is added to the set.
    /// </summary>
    public static EUnlockState IsUnlockedEventSelection(int id) =>
        Status.EventSelections.Contains(id) || ClientData.NoRewardAds ? Show : EUnlockState.Lock;

    /// <summary>
    /// Not met gives Lock, met gives Hide, and killed gives Show.
    /// </summary>
    public static EUnlockState IsUnlockedMonster(string monster) =>
        !Status.Monsters.Contains(monster) ? EUnlockState.Lock
        : Status.MonsterKilled.Contains(monster) ? Show
        : Hide;

    /// <summary>
    /// Hide means that the book is open and the spell not yet met. A locked spell is not recorded,
    /// and one in no book already shows. The base name is stored, so meeting a reinforced form
    /// counts for both.
    /// </summary>
    public static void MeetSpell(string spell)
    {
        if (IsUnlockedSpell(spell) == Hide)
            Record(Status.Spells, "Spells", SSpellInfo.BaseOf(spell));
    }

    public static void MeetRelic(string relic)
    {
        if (IsUnlockedRelic(relic) == Hide)
            Record(Status.Relics, "Relics", relic);
    }

    public static void MeetEvent(string name)
    {
        if (IsUnlockedEvent(name) == Hide)
            Record(Status.Events, "Events", name);
    }

    public static void MeetMonster(string monster) => Record(Status.Monsters, "Monsters", monster);

    public static void KillMonster(string monster)
    {
        if (!IsLoaded)
            return;
        // A killed monster must also be in Monsters, because IsUnlockedMonster tests that set
        // first.
        Status.Monsters.Add(monster);
        Record(Status.MonsterKilled, "Monsters", monster, ("killed", true));
    }

    public static void UnlockEventSelection(int id)
    {
        // While NoRewardAds is on this returns early, so the selection is not stored.
        if (!IsLoaded || IsUnlockedEventSelection(id) == Show)
            return;
        Status.EventSelections.Add(id);
        UpdateUnlockItem("EventSelections", $"{id}");
    }

    /// <summary>
    /// Applies a run's result and queues the books that it opens. If it cannot be stored, this
    /// throws with nothing changed, and can be repeated.
    /// </summary>
    public static async Task Unlock(string condition, int value)
    {
        if (!IsLoaded)
            return;
        var account = Current;
        // Serves to find the counters that change; the status itself stays as it is until they are
        // stored.
        var (status, next) = (account.unlocked, After(account.unlocked, condition, value));
        (string Name, int Before, int After)[] counters =
        [
            (nameof(status.MaxWinDifficulty), status.MaxWinDifficulty, next.MaxWinDifficulty),
            (nameof(status.MinWinDifficulty), status.MinWinDifficulty, next.MinWinDifficulty),
            (nameof(status.MaxWinGatewayLevel), status.MaxWinGatewayLevel, next.MaxWinGatewayLevel),
            (
                DefeatCountInChallengeAfterFirstBoss,
                DefeatCount,
                next.DefeatCountInChallengeAfterFirstBoss
            ),
        ];
        // Writes totals, not increments, so a repeat after a failure does not count a defeat
        // twice. A change of account stops the remaining writes.
        foreach (var (name, before, after) in counters)
            if (after != before && account == Current)
                await ClientData.UpdateUnlock(name, after);
        // Applies the result to the status as it is now, not as it was before the awaits.
        if (account == Current)
            UnlockDebug(condition, value);
    }

    /// <summary>Like <see cref="Unlock"/>, but stores nothing.</summary>
    public static void UnlockDebug(string condition, int value)
    {
        if (!IsLoaded)
            return;
        // ToArray is needed: a lazy query would run after the status is replaced and miss the
        // books that just opened.
        var closed = Books.Where(book => !IsOpen(book)).ToArray();
        Current.unlocked = After(Status, condition, value);
        // IsOpen now reads the new status, which leaves the books that this result opened. The
        // entry is pushed even if there are none.
        Current.newBooks.Push((condition, value, [.. closed.Where(IsOpen)]));
    }

    /// <summary>
    /// The latest result with the books it opened, or (null, 0, null) if none is queued.
    /// </summary>
    public static (string? Condition, int Value, IllustratedBook[]? Books) PopLastUnlockedBook() =>
        Current.newBooks.TryPop(out var record) ? record : default;

    public static void SetNeedRefreshLibrary() => Current.meetNewObject = true;

    /// <summary>Reading the flag clears it.</summary>
    public static bool NeedRefreshLibrary() =>
        Interlocked.Exchange(ref Current.meetNewObject, false);

    /// <summary>
    /// With a maximum of 4 and a minimum of 2, winning at 3 changes neither and winning at 5 raises
    /// the maximum. An unknown condition returns the status unchanged.
    /// </summary>
    static IBCurrentStatus After(IBCurrentStatus status, string condition, int value) =>
        condition switch
        {
            WinDifficulty => status with
            {
                MaxWinDifficulty = Math.Max(status.MaxWinDifficulty, value),
                MinWinDifficulty = Math.Min(status.MinWinDifficulty, value),
            },
            WinGatewayLevel => status with
            {
                MaxWinGatewayLevel = Math.Max(status.MaxWinGatewayLevel, value),
            },
            DefeatCountInChallengeAfterFirstBoss => status with
            {
                DefeatCountInChallengeAfterFirstBoss =
                    status.DefeatCountInChallengeAfterFirstBoss + value,
            },
            _ => status,
        };

    static bool IsOpen(IllustratedBook book) => book.UnlockConditions.AreMetBy(Status);

    /// <summary>
    /// Null, meaning no library, must come out as locked, so it is kept apart from the blank book,
    /// which shows.
    /// </summary>
    static EUnlockState StateOf(string name, IllustratedBook? book, HashSet<string> met) =>
        book == unlisted ? Show
        : book == null || !IsOpen(book) ? EUnlockState.Lock
        : met.Contains(name) ? Show
        : Hide;

    static void Record(
        HashSet<string> list,
        string itemType,
        string name,
        params (string, object)[] parameters
    )
    {
        // Add returns false for a known name, so a repeat neither sends an update nor sets the
        // refresh flag.
        if (!IsLoaded || !list.Add(name))
            return;
        UpdateUnlockItem(itemType, name, parameters);
        SetNeedRefreshLibrary();
    }

    static void UpdateUnlockItem(
        string itemType,
        string id,
        params (string, object)[] parameters
    ) => FirebaseDatabase.Send(() => ClientData.UpdateUnlockItem(itemType, id, parameters));
}
