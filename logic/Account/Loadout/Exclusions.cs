namespace MorvellanLogic;

/// <summary>The spell side or the relic side of the account's current exclusion page.</summary>
public readonly record struct Exclusions(PickKind Kind)
{
    public static UserBanData userBanData => ClientData.globalUserData.userBanData;

    public IReadOnlyList<UserBanSlotData> Slots => Page;

    /// <summary>The slots below this index are open.</summary>
    public int OpenCount => IsSpells ? userBanData.maxSpellSlot : userBanData.maxRelicSlot;

    public string GoodsId => IsSpells ? "spellBanSlot" : "relicBanSlot";

    public List<int> Favorites =>
        IsSpells ? userBanData.favoriteSpells : userBanData.favoriteRelics;

    /// <summary>The keys in the slots, without the empty ones.</summary>
    public List<int> Keys =>
        [
            .. Page.Select(slot => slot.itemId)
                .Where(key => key is > 0 and not UserBanSlotData.Empty),
        ];

    public List<PickItem> Candidates =>
        IsSpells
            ? PickItem.Spells(spell =>
                spell.dropType is not (EDropType.Special or EDropType.Deprecated)
                && UnlockManager.GetAppearenceSpell(spell.name).Kind == EUnlockAppearence.Always
                && UnlockManager.IsUnlockedSpell(spell.name) != EUnlockState.Lock
            )
            : PickItem.Relics(relic =>
                relic.dropType is EDropType.Low or EDropType.Mid or EDropType.Top
                && UnlockManager.GetAppearenceRelic(relic.name).Kind == EUnlockAppearence.Always
                && UnlockManager.IsUnlockedRelic(relic.name) != EUnlockState.Lock
            );

    bool IsSpells => Kind == PickKind.Spells;

    List<UserBanSlotData> Page =>
        userBanData.pages[userBanData.currentPage] is var page && IsSpells
            ? page.spellSlots
            : page.relicSlots;

    public static bool isBossSlot(int slot) => FirstPages.IsBossSlot(slot);

    public static int requiredGateway(int slot) => BanSlotTable.Shipped.Gateways[slot];

    /// <summary>
    /// What opening the slot costs this account in etheric keys; 0 once it is earned.
    /// </summary>
    public static int Price(int slot) =>
        BanSlotTable.Shipped.Price(
            slot,
            ClientData.GetLastClearedLevelSinceSeason2(allSeason: true)
        );

    /// <summary>Only boss slots take items of the top tier.</summary>
    public bool CanPut(int slot, PickItem item) =>
        slot < OpenCount && Page[slot].itemId != item.key && (!item.isTop || isBossSlot(slot));

    /// <summary>Moves the item here if it stands in another slot.</summary>
    public void Put(int slot, PickItem item)
    {
        if (!CanPut(slot, item))
            return;
        while (Page.FindIndex(held => held.itemId == item.key) is >= 0 and var other)
            Clear(other);
        Page[slot] = Page[slot] with { itemId = item.key };
    }

    public void Clear(int slot) => Page[slot] = Page[slot] with { itemId = UserBanSlotData.Empty };

    /// <summary>Returns the server's result code.</summary>
    public Task<int> Unlock(int slot, bool paidUnlock) =>
        FirebaseFunc.UnlockBanSlot(IsSpells ? "spellSlot" : "relicSlot", slot, paidUnlock);
}
