/*
 * Translates between the text ids of runes and the numbers that saves hold, and answers questions
 * about the options of a fused rune. The static constructor fills the two-way table keys, on which
 * the rest depends. GetKey packs an id with the rune itself in the highest digits, and GetOptions
 * and GetId unpack it: Attack is 1 and Draw is 5, so "Rune_Attack|Rune_Draw" is 105. The number 99
 * stands for unknown and the number 0 for no rune; both are in the table, but neither counts as a
 * live rune.
 */
namespace MorvellanLogic;

/// <summary>
/// The numeric keys of runes, as stored in saves. A fused rune carries other runes as options,
/// written as "Rune_Attack|Rune_Draw"; its key has two decimal digits per option.
/// </summary>
public static class RuneDef
{
    /// <summary>
    /// Each base is the weight of the rune itself when one, two or three options follow it.
    /// </summary>
    public const int KEY_UNKNOWN = 99,
        KEY_EMPTY = KEY_UNKNOWN,
        BASE_OPTION1 = 100,
        BASE_OPTION2 = 10000,
        BASE_OPTION3 = 1000000;

    public const int LEVEL_LOW = 0,
        LEVEL_MID = 1,
        LEVEL_TOP = 2,
        LEVEL_BEST = 3,
        LEVEL_LEGEND = 4;

    const string Unknown = "Rune_Unknown",
        None = "Rune_None";
    /// <summary>
    /// The rune and up to three additions, matching the three bases. Four pairs of digits reach
    /// 99,999,999 at most, which fits an int; a fifth pair could overflow.
    /// </summary>
    const int MaxOptions = 4;

    /// <summary>
    /// Must stay in ascending order: GetHeadOption relies on the last fitting weight being the
    /// largest, and GetOptions walks the array backwards.
    /// </summary>
    public static readonly int[] bases = [BASE_OPTION1, BASE_OPTION2, BASE_OPTION3];
    public static readonly BiDictionary<string, int> keys = [];

    /// <summary>
    /// Each call numbers its words consecutively from the given start. Saves hold these numbers, so
    /// inserting, removing or reordering a word would change the meaning of the keys after it. A
    /// new rune needs an unused number below 99.
    /// </summary>
    static RuneDef()
    {
        Add(99, "Unknown");
        Add(
            0,
            """
            None Attack Shield Light HP Draw HealByWin HealByRest HealByEnchant HealByOasis
            AutoEnchant Resist FogResist RandomAttackEveryCombat RandomAttackEveryTurn Spell
            RedSpell BlueSpell YellowSpell PurpleSpell Enchant MaxHpByEventCombatWin
            MaxHpByEliteWin MaxHpByBossWin
            """
        );
        Add(
            25,
            """
            Discount HealByMerchant HealByRelicBox PushFogByRelicBoxOrMerchant PushEveryMap
            HalfDiscountRandom
            """
        );
        Add(35, "RedPower BluePower");
        Add(
            38,
            """
            ArmorEveryCombat PenetrateEveryCombat LightSourceEveryCombat PushFogByEliteWin
            SaveRedElement
            """
        );
        Add(
            46,
            """
            Relic PushFogByOasis RedPowerByPurpleSpell BluePowerByPurpleSpell
            """
        );
        Add(
            51,
            """
            Regeneration Ether GoldFromBossElite DrawTurnHalf Bulletproof Golden Anger Persist
            Ignite Wounded Reflect
            """
        );
    }

    /// <summary>The ids of all runes that a player can own.</summary>
    public static string[] AllIds => [.. keys.Keys.Where(IsLive)];

    public static int GetKey(string? id)
    {
        // A null id, more than four parts or an unregistered first part gives KEY_UNKNOWN without
        // a log entry; an unregistered later part is logged.
        if (id?.Split('|') is not { Length: <= MaxOptions } parts || !keys.ContainsKey(parts[0]))
            return KEY_UNKNOWN;
        int key = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            if (!keys.TryGetValue(parts[i], out int option))
                return Invalid(parts[i], i, KEY_UNKNOWN);
            key = key * BASE_OPTION1 + option;
        }
        return key;
    }

    /// <summary>
    /// One unregistered added option makes the whole result Rune_Unknown and is logged. An
    /// unregistered first option gives the same result silently.
    /// </summary>
    public static string GetId(int key)
    {
        int[] options = GetOptions(key);
        if (!keys.TryGetValue(options[0], out string? id))
            return Unknown;
        for (int i = 1; i < options.Length; i++)
        {
            if (!keys.TryGetValue(options[i], out string? option))
                return Invalid(options[i], i, Unknown);
            id += "|" + option;
        }
        return id;
    }

    /// <summary>
    /// Rune_Unknown itself has the key 99 and so is not contained, while Rune_None is.
    /// </summary>
    public static bool Contains(string id) => GetKey(id) != KEY_UNKNOWN;

    /// <summary>Unlike <see cref="GetId"/>, logs nothing, since the key may be anybody's.</summary>
    public static bool Contains(int key) =>
        key != KEY_UNKNOWN && GetOptions(key).All(option => keys.TryGetValue(option, out _));

    /// <summary>Returns the known options of an id, starting with the rune itself.</summary>
    public static string[] GetOptions(string? id) =>
        [.. (id?.Split('|') ?? []).Where(keys.ContainsKey)];

    /// <summary>
    /// Dropping None and Unknown closes the gaps, so an index here matches the position in the id
    /// only if neither occurs before it.
    /// </summary>
    public static string[] GetLiveOptions(string? id) => [.. GetOptions(id).Where(IsLive)];

    public static int[] GetOptions(int key)
    {
        var options = new List<int>();
        for (int i = bases.Length - 1; i >= 0; i--)
        {
            // The test for 0 keeps empty slots at the end: 10000 gives 1, 0, 0. Without it the
            // middle slot would vanish once the remainder is 0. Bases above the key are skipped,
            // so 105 gives just 1 and 5.
            if (key >= bases[i] || key == 0)
                options.Add(key / bases[i]);
            key %= bases[i];
        }
        return [.. options, key];
    }

    /// <summary>
    /// Null for a null id or one that starts with None or Unknown. If the first part is not
    /// registered, the next registered one is returned.
    /// </summary>
    public static string? GetFirstOption(string? id) =>
        id?.Split('|')[0] is None or Unknown ? null : GetOptions(id).FirstOrDefault();

    /// <summary>
    /// Divides the untouched key by each weight that fits, and the last one wins: 10503 gives 105
    /// and then 1.
    /// </summary>
    public static int GetHeadOption(int key)
    {
        int head = key;
        foreach (int weight in bases)
            if (key >= weight)
                head = key / weight;
        return head;
    }

    public static string GetHeadOption(string id) => GetId(GetHeadOption(GetKey(id)));

    /// <summary>Counts the added options, up to the first empty or unknown one.</summary>
    public static int GetFusionCount(int key) =>
        GetOptions(key).Skip(1).TakeWhile(option => option is not (0 or KEY_UNKNOWN)).Count();

    /// <summary>
    /// An id that cannot be read has the key 99, which holds no added options, so its level is 0.
    /// </summary>
    public static int GetFusionLevel(string id) => GetFusionCount(GetKey(id));

    /// <summary>
    /// The rune itself is subtracted; Max keeps an id without live options at 0 instead of -1.
    /// </summary>
    public static int GetLiveAdditionalOptionsCount(string id) =>
        Math.Max(0, GetLiveOptions(id).Length - 1);

    public static int GetLiveAdditionalOptionsCount(int key) =>
        GetLiveAdditionalOptionsCount(GetId(key));

    /// <summary>From LEVEL_TOP on, every added option counts as one more rank.</summary>
    public static int GetLogicalRank(int rank, int addOptionCount) =>
        rank switch
        {
            < LEVEL_TOP => rank,
            LEVEL_TOP => addOptionCount + 2,
            LEVEL_BEST => addOptionCount + 4,
            LEVEL_LEGEND => addOptionCount + 7,
            _ => -1,
        };

    /// <summary>Sorts by descending rank, then by descending number of options.</summary>
    public static int CompareFusionedRank(string id1, int rank1, string id2, int rank2) =>
        rank1 != rank2
            ? rank2.CompareTo(rank1)
            : GetLiveAdditionalOptionsCount(id2).CompareTo(GetLiveAdditionalOptionsCount(id1));

    /// <summary>Returns the options that fusion can still add to a rune.</summary>
    public static string[] GetAddableOptions(string id) => [.. AllIds.Except(GetOptions(id))];

    /// <summary>
    /// A rune missing from RuneManager.infos yields an empty text, so the indices still match those
    /// of GetAddableOptions.
    /// </summary>
    public static string[] GetAddableOptionTexts(string id) =>
        Array.ConvertAll(
            GetAddableOptions(id),
            option =>
                RuneManager.infos.TryGetValue(option, out var rune) ? rune.GetDescription(1) : ""
        );

    static bool IsLive(string option) => option is not (None or Unknown);

    /// <summary>
    /// Logs the option with its position, 0 being the rune itself, and passes the fallback through
    /// so that callers can return it in one statement.
    /// </summary>
    static T Invalid<T>(object option, int index, T result)
    {
        MorvellanCoreUtil.LogError($"Invalid Rune Option Key!!! : {option}, Index_{index}");
        return result;
    }

    static void Add(int key, string runes)
    {
        foreach (string rune in Catalogue.Words(runes))
            keys.Add("Rune_" + rune, key++);
    }
}
