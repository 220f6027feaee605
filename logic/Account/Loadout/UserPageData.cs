namespace MorvellanLogic;

/// <summary>
/// A loadout with several pages. The client owns what stands on the pages and the server owns how
/// many there are, so only the first delivery of the document fills them; later ones add pages.
/// </summary>
public abstract class UserPageData
{
    bool isFilled;

    public int currentPage;
    public int maxPage { get; private set; } = 1;
    public Dictionary<int, string> pageNames { get; private set; } = [];

    public abstract string pageAddProductId { get; }

    /// <summary>
    /// The kind of the document, as <see cref="ClientData.OnDocumentChanged"/> names it.
    /// </summary>
    public abstract string Kind { get; }

    public abstract Task Save();

    /// <summary>The page's own name, or else the default one, which follows the language.</summary>
    public string NameOf(int page) => pageNames.GetValueOrDefault(page) ?? DefaultNameOf(page);

    public static string DefaultNameOf(int page) => $"{Terms.Translate("Common/#Page")} {page + 1}";

    internal void Follow(Snapshot document)
    {
        maxPage = Math.Max(1, document["maxPage"].Int ?? 1);
        if (!isFilled)
        {
            currentPage = Math.Clamp(document["currentPage"].Int ?? 0, 0, maxPage - 1);
            pageNames = document["pageNames"]
                .Children.Where(name => int.TryParse(name.Key, out _))
                .ToDictionary(name => int.Parse(name.Key), name => name.Text ?? "");
        }
        Read(document, isFirst: !isFilled);
        isFilled = document.Exists;
    }

    /// <summary>The fields that the client may write.</summary>
    internal Dictionary<string, object> ToFields() =>
        OwnFields.Concat([("currentPage", currentPage), ("pageNames", pageNames)]).ToDictionary();

    protected abstract void Read(Snapshot document, bool isFirst);

    protected abstract IEnumerable<(string, object)> OwnFields { get; }

    /// <summary>Reads the pages that the list lacks; all of them at the first delivery.</summary>
    protected void ReadPages<T>(List<T> pages, bool isFirst, Func<int, T> read)
    {
        if (isFirst)
            pages.Clear();
        while (pages.Count < maxPage)
            pages.Add(read(pages.Count));
    }

    /// <summary>The stored slots, cut or filled up to the default ones.</summary>
    internal static List<int> Slots(Snapshot stored, IEnumerable<int> defaults)
    {
        var held = stored.Ints;
        return [.. defaults.Select((value, slot) => slot < held.Count ? held[slot] : value)];
    }
}

public sealed class UserRuneData : UserPageData
{
    /// <summary>The last versions of the document's earlier forms.</summary>
    const int RankFirst = 20230302,
        SixSlots = 20240218;

    public List<int> favorites = [];
    public readonly List<UserRunePageData> pages = [];

    public UserRuneData(Snapshot document) => Follow(document);

    public override string pageAddProductId => "morvellan_add_rune_page";
    public override string Kind => "Rune";

    public override Task Save() => MorvellanFirestore.SaveUserRune(this);

    protected override IEnumerable<(string, object)> OwnFields =>
        [
            ("runePageVersion", FirstPages.Version),
            ("favoriteRunes", favorites),
            .. pages.Select((page, i) => ($"runePage{i}", page.Runes)),
        ];

    protected override void Read(Snapshot document, bool isFirst)
    {
        int version = document["runePageVersion"].Int ?? 0;
        if (isFirst)
            favorites = document["favoriteRunes"]
                .Ints.ConvertAll(rune => version > RankFirst ? rune : rune % 1000);
        ReadPages(pages, isFirst, page => new(ReadSlots(document[$"runePage{page}"], version)));
    }

    /// <summary>
    /// Older documents put the rank first, as in 2003 for rank 2 of rune 3, and had six slots fewer.
    /// </summary>
    static List<int> ReadSlots(Snapshot page, int version)
    {
        if (!page.Exists)
            return [.. new int[UserRunePageData.SlotCount]];
        var slots = page.Ints;
        if (version <= RankFirst)
            slots = slots.ConvertAll(slot => slot % 1000 * 10 + slot / 1000);
        return version <= SixSlots ? [.. slots, .. new int[6]] : slots;
    }
}

/// <param name="Runes">For each slot, the rune's key × 10 + its rank, or 0.</param>
public sealed record UserRunePageData(List<int> Runes)
{
    public const int SlotCount = RuneSlots.Count;

    public (int Key, int Rank) GetRune(int index) =>
        index >= 0 && index < Runes.Count
            ? Math.DivRem(Runes[index], 10)
            : (RuneDef.KEY_UNKNOWN, -1);

    public bool SetRune(int index, int runeId, int runeRank)
    {
        if (index < 0 || index >= Runes.Count)
            return false;
        Runes[index] = runeId * 10 + runeRank;
        return true;
    }
}

public sealed class UserSpellData : UserPageData
{
    public List<int> favorites = [];
    public readonly List<UserSpellPageData> pages = [];

    public UserSpellData(Snapshot document) => Follow(document);

    public override string pageAddProductId => "morvellan_add_spell_page";
    public override string Kind => "Spell";

    public override Task Save() => MorvellanFirestore.SaveUserSpell(this);

    protected override IEnumerable<(string, object)> OwnFields =>
        [
            ("spellPageVersion", FirstPages.Version),
            ("favoriteSpells", favorites),
            .. pages.Select((page, i) => ($"spellPage{i}", page.spells)),
        ];

    protected override void Read(Snapshot document, bool isFirst)
    {
        if (isFirst)
            favorites = document["favoriteSpells"].Ints;
        ReadPages(
            pages,
            isFirst,
            page => new(Slots(document[$"spellPage{page}"], UserSpellPageData.Defaults))
        );
    }
}

/// <param name="spells">The keys of the start spells that the player may change.</param>
public sealed record UserSpellPageData(List<int> spells)
{
    public static IReadOnlyList<int> Defaults => FirstPages.Spells;
}

public sealed class UserBanData : UserPageData
{
    public const int SlotCount = FirstPages.BanSlots;

    public List<int> favoriteSpells = [],
        favoriteRelics = [];
    public readonly List<UserBanPageData> pages = [];

    public UserBanData(Snapshot document) => Follow(document);

    /// <summary>How many slots of each page are open.</summary>
    public int maxSpellSlot { get; private set; }
    public int maxRelicSlot { get; private set; }

    public override string pageAddProductId => "morvellan_add_ban_page";
    public override string Kind => "Ban";

    public override Task Save() => MorvellanFirestore.SaveUserBan(this);

    protected override IEnumerable<(string, object)> OwnFields =>
        [
            ("banPageVersion", FirstPages.Version),
            ("favoriteSpells", favoriteSpells),
            ("favoriteRelics", favoriteRelics),
            .. pages.Select(
                (page, i) =>
                    ($"banPage{i}-spells", page.spellSlots.ConvertAll(slot => slot.ToInt()))
            ),
            .. pages.Select(
                (page, i) =>
                    ($"banPage{i}-relics", page.relicSlots.ConvertAll(slot => slot.ToInt()))
            ),
        ];

    protected override void Read(Snapshot document, bool isFirst)
    {
        (maxSpellSlot, maxRelicSlot) = (
            document["maxSpellSlot"].Int ?? 0,
            document["maxRelicSlot"].Int ?? 0
        );
        if (isFirst)
            (favoriteSpells, favoriteRelics) = (
                document["favoriteSpells"].Ints,
                document["favoriteRelics"].Ints
            );
        ReadPages(pages, isFirst, page => ReadPage(document, $"banPage{page}"));
    }

    /// <summary>Half a page is none.</summary>
    static UserBanPageData ReadPage(Snapshot document, string page)
    {
        var (spells, relics) = (document[page + "-spells"], document[page + "-relics"]);
        return spells.Exists && relics.Exists
            ? new(BanSlots(spells), BanSlots(relics))
            : new(BanSlots(Snapshot.Missing), BanSlots(Snapshot.Missing));
    }

    static List<UserBanSlotData> BanSlots(Snapshot stored) =>
        Slots(stored, FirstPages.Bans).ConvertAll(UserBanSlotData.FromInt);
}

public sealed record UserBanPageData(
    List<UserBanSlotData> spellSlots,
    List<UserBanSlotData> relicSlots
);

public readonly record struct UserBanSlotData(int itemId, bool isBoss)
{
    public const int Empty = FirstPages.NoItem;

    public static UserBanSlotData FromInt(int value) => new(value / 10, (value & 1) == 1);

    public int ToInt() => itemId * 10 + (isBoss ? 1 : 0);
}
