namespace MorvellanLogic;

/// <summary>
/// The seven spells that a run begins with: three fixed ones and the four of the current page.
/// </summary>
public static class StartSpells
{
    public static readonly IReadOnlyList<int> Fixed = [1, 5, 331];

    public static UserSpellData userSpellData => ClientData.globalUserData.userSpellData;

    public static IReadOnlyList<int> Changeable => Page;

    public static IEnumerable<int> All => Fixed.Concat(Page);

    public static int MaxChangeCount =>
        (int)Math.Clamp(ClientData.GetLastClearedDifficultyLevel() - 1, 0, Page.Count);

    public static int CurrentChangeCount => Enumerable.Range(0, Page.Count).Count(IsChanged);

    public static List<PickItem> Candidates =>
        PickItem.Spells(spell => spell.dropType is EDropType.Start or EDropType.Low);

    static List<int> Page => userSpellData.pages[userSpellData.currentPage].spells;

    public static int GetMaxCount(int key) =>
        !SpellManager.TryGetInfo(key, out var spell) ? 0
        : spell.type == ESpellType.Passive ? 1
        : 3;

    public static int GetCountInSlots(int key) => All.Count(held => held == key);

    public static int CopiesLeft(int key) => Math.Max(0, GetMaxCount(key) - GetCountInSlots(key));

    /// <summary>Replacing a spell that was changed before uses none of the allowance.</summary>
    public static bool CanPut(int slot, int key) =>
        Page[slot] != key
        && CopiesLeft(key) > 0
        && CurrentChangeCount + (IsChanged(slot) ? 0 : 1) <= MaxChangeCount;

    /// <summary>Returns whether the page has changed.</summary>
    public static bool Put(int slot, int key)
    {
        if (!CanPut(slot, key))
            return false;
        Page[slot] = key;
        return true;
    }

    /// <summary>Returns whether the page has changed.</summary>
    public static bool Reset()
    {
        if (CurrentChangeCount == 0)
            return false;
        Page.Clear();
        Page.AddRange(UserSpellPageData.Defaults);
        return true;
    }

    static bool IsChanged(int slot) => Page[slot] != UserSpellPageData.Defaults[slot];
}
