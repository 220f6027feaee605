namespace MorvellanLogic;

/// The account.
public static class ClientData
{
    /// what has been done for each kind of quest
    static readonly Dictionary<QuestType, int> quests = [];

    public static int SeasonId { get; set; }
    public static RemoteSettings RemoteSettings { get; set; } = new();

    /// the pet that comes along on new runs
    public static EPet PetEquipped { get; set; }

    public static int GetQuestProgress(QuestType type) => quests.GetValueOrDefault(type);

    /// Returns whether it counted for a quest.
    public static bool ClearQuest(QuestType type, int amount)
    {
        quests[type] = GetQuestProgress(type) + amount;
        return true;
    }

    public static bool IsGatewayCleared(int level) => false;

    // ---- how far the player has come, and for how long

    /// milliseconds played this season
    public static double PlayTime { get; private set; }
    public static string LastLoc { get; private set; } = "";

    /// how many orbs of each element the last run had, from red to rainbow
    public static string LastElements { get; private set; } = "";

    public static void UpdatePlayTime(double time) => PlayTime += time;

    public static void UpdateLastLoc(string loc) => LastLoc = loc;

    public static void UpdateLastElementCount(SElement[] elements) =>
        LastElements = string.Join(
            ",",
            Enumerable.Range(0, 5).Select(type => elements.Count(orb => (int)orb.type == type))
        );
}

/// How strong monsters are in runs without a base level of difficulty, and at the very first stage.
public sealed class RemoteSettings
{
    public float EasyModeFirstStageRate = -.4f;
    public float[] EasyModeActRate = new float[5];
}
