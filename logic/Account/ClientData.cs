namespace MorvellanLogic;

/// The account.
public static class ClientData
{
    /// what has been done for each kind of quest
    static readonly Dictionary<QuestType, int> quests = [];

    public static int SeasonId { get; set; }
    public static RemoteSettings RemoteSettings { get; set; } = new();

    public static int GetQuestProgress(QuestType type) => quests.GetValueOrDefault(type);

    /// Returns whether it counted for a quest.
    public static bool ClearQuest(QuestType type, int amount)
    {
        quests[type] = GetQuestProgress(type) + amount;
        return true;
    }

    public static bool IsGatewayCleared(int level) => false;
}

/// How strong monsters are in runs without a base level of difficulty, and at the very first stage.
public sealed class RemoteSettings
{
    public float EasyModeFirstStageRate = -.4f;
    public float[] EasyModeActRate = new float[5];
}
