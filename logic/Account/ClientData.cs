namespace MorvellanLogic;

/// <summary>The account.</summary>
public static class ClientData
{
    /// <summary>what has been done for each kind of quest</summary>
    static readonly Dictionary<QuestType, int> quests = [];

    public static int SeasonId { get; set; }
    public static RemoteSettings RemoteSettings { get; set; } = new();

    /// <summary>the pet that comes along on new runs</summary>
    public static EPet PetEquipped { get; set; }

    public static int GetQuestProgress(QuestType type) => quests.GetValueOrDefault(type);

    /// <summary>Returns whether it counted for a quest.</summary>
    public static bool ClearQuest(QuestType type, int amount)
    {
        quests[type] = GetQuestProgress(type) + amount;
        return true;
    }

    public static bool IsGatewayCleared(int level) => false;

    /// <summary>milliseconds played this season</summary>
    public static double PlayTime { get; private set; }
    public static string LastLoc { get; private set; } = "";

    /// <summary>how many orbs of each element the last run had, from red to rainbow</summary>
    public static string LastElements { get; private set; } = "";

    public static void UpdatePlayTime(double time) => PlayTime += time;

    public static void UpdateLastLoc(string loc) => LastLoc = loc;

    public static void UpdateLastElementCount(SElement[] elements) =>
        LastElements = string.Join(
            ",",
            Enumerable.Range(0, 5).Select(type => elements.Count(orb => (int)orb.type == type))
        );
}

/// <summary>
/// How strong monsters are in runs without a base level of difficulty, and at the very first stage.
/// </summary>
public sealed class RemoteSettings
{
    public float EasyModeFirstStageRate = -.4f;
    public float[] EasyModeActRate = new float[5];
}
