namespace MorvellanLogic;

partial class ClientData
{
    const int QuestReportDelay = 10;

    partial class State
    {
        /// <summary>
        /// Counts are gathered for some frames, so that a burst of them is one write.
        /// </summary>
        public int FramesUntilQuestReport;
    }

    public static bool HasQuestRewardToReceive =>
        globalUserData.userQuestData is var quests
        && quests.dailyQuests.Concat(quests.weeklyQuests).Any(quest => quest.IsCompleted);

    /// <summary>Counts an event of the game, and returns whether any quest wanted it.</summary>
    public static bool ClearQuest(QuestType type, int amount)
    {
        if (!globalUserData.userQuestData.Clear(type, amount))
            return false;
        if (Current.FramesUntilQuestReport == 0)
            Current.FramesUntilQuestReport = QuestReportDelay;
        OnClearQuest?.Invoke(type, amount);
        return true;
    }

    /// <summary>
    /// Sends whatever progress the server lacks, ahead of any request made after this call.
    /// </summary>
    public static void ReportingQuests()
    {
        if (IsInitalized && globalUserData.userQuestData.IsAheadOfServer)
            FirebaseDatabase.Send(() =>
                MorvellanFirestore.SaveUserQuest(globalUserData.userQuestData)
            );
    }

    /// <summary>
    /// What was counted in the last frames is sent first, because a new week can have replaced a quest
    /// that was finished just before.
    /// </summary>
    static void QuestsChanged(Snapshot document)
    {
        if (Current.FramesUntilQuestReport > 0)
            ReportingQuests();
        globalUserData.userQuestData.Follow(document);
    }

    /// <summary>Buys one more daily quest. Returns the result code.</summary>
    public static Task<int> RequestAddQuest() => FirebaseDatabase.CallForCode("AddDailyQuest");

    /// <summary>
    /// Claims a finished quest or milestone, if the account has it. Returns the result code.
    /// </summary>
    public static Task<int> RequestQuestReward(QuestType type)
    {
        var quests = globalUserData.userQuestData;
        if (!quests.dailyQuests.Concat(quests.weeklyQuests).Any(quest => quest.type == type))
            return Task.FromResult(ResultCode.Success);
        ReportingQuests();
        return FirebaseDatabase.CallForCode(
            "ClearQuest",
            new { type = UserQuestItemData.GetTypeAsInt(type) }
        );
    }
}
