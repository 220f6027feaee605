/*
 * Holds the account's daily and weekly quests, whose counts run down to 0 as the game is played.
 * ClientData.ClearQuest lowers them here at once and ReportingQuests saves them later, so a local
 * count may be lower than the server's for a while. Follow therefore merges daily progress into
 * each new document. Types travel as integer codes, which GetTypeAsInt and TypeOf translate.
 */
namespace MorvellanLogic;

public sealed class UserQuestData(Snapshot document)
{
    public List<UserQuestItemData> dailyQuests { get; private set; } =
        ReadQuestItemList(document["daily"]);
    public List<UserQuestItemData> weeklyQuests { get; private set; } =
        ReadQuestItemList(document["weekly"]);

    /// <summary>
    /// Stays true after a save until Follow builds new items, because ConfirmedCount is fixed when
    /// an item is created.
    /// </summary>
    internal bool IsAheadOfServer =>
        dailyQuests.Exists(quest => quest.remainCount < quest.ConfirmedCount);

    /// <summary>Returns whether a count has changed.</summary>
    public bool Clear(QuestType type, int amount)
    {
        bool hasChanged = false;
        foreach (var quest in dailyQuests.Concat(weeklyQuests))
            if (quest.type == type)
                hasChanged |= quest.Clear(amount);
        return hasChanged;
    }

    /// <summary>
    /// Takes the server's lists, and keeps the progress that the server has yet to hear of.
    /// </summary>
    internal void Follow(Snapshot changed)
    {
        var earlier = dailyQuests;
        (dailyQuests, weeklyQuests) = (
            ReadQuestItemList(changed["daily"]),
            ReadQuestItemList(changed["weekly"])
        );
        // If the server says 5 and the old item 3, Clear(2) restores 3 while ConfirmedCount stays
        // 5. A lower count from the server gives a negative difference, which Clear ignores.
        foreach (var quest in dailyQuests)
            if (earlier.Find(old => old.type == quest.type) is { } old)
                quest.Clear(quest.remainCount - old.remainCount);
    }

    static List<UserQuestItemData> ReadQuestItemList(Snapshot list)
    {
        // The lists are parallel, so with unequal lengths no pairing can be relied on and the
        // result is empty.
        var (types, remains) = (list["itemTypes"].Ints, list["itemRemains"].Ints);
        return types.Count != remains.Count
            ? []
            :
            [
                .. types.Zip(
                    remains,
                    (code, remain) => new UserQuestItemData(UserQuestItemData.TypeOf(code), remain)
                ),
            ];
    }
}

public sealed class UserQuestItemData(QuestType type, int remainCount)
{
    const int FirstMilestoneCode = 500;

    /// <summary>The count that a quest of each type starts from.</summary>
    public static readonly IReadOnlyDictionary<QuestType, int> QuestInfo =
        Economy.Quests.Targets.ToDictionary(target => TypeOf(target.Key), target => target.Value);

    public QuestType type { get; } = type;
    public int remainCount { get; private set; } = remainCount;
    public bool IsCompleted => remainCount < 1;

    /// <summary>The count as the server last delivered it.</summary>
    internal int ConfirmedCount { get; } = remainCount;

    /// <summary>
    /// Milestones are numbered from 500: ClearQuests10 gives 500, the value after it 501.
    /// </summary>
    public static int GetTypeAsInt(QuestType type) =>
        type switch
        {
            <= QuestType.None or >= QuestType.End => -1,
            < QuestType.ClearQuests10 => (int)type,
            _ => FirstMilestoneCode + (type - QuestType.ClearQuests10),
        };

    /// <summary>
    /// A code that matches no type gives None.
    /// </summary>
    public static QuestType TypeOf(int code) =>
        Enum.GetValues<QuestType>().FirstOrDefault(type => GetTypeAsInt(type) == code);

    public int GetTypeAsInt() => GetTypeAsInt(type);

    /// <summary>Returns whether the count has changed.</summary>
    public bool Clear(int amount)
    {
        int before = remainCount;
        remainCount = Math.Max(0, remainCount - Math.Max(0, amount));
        return remainCount != before;
    }
}
