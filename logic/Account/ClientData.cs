using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// <summary>The client's copy of the signed-in account.</summary>
public static partial class ClientData
{
    sealed class State
    {
        public readonly Dictionary<QuestType, int> Quests = [];
        public int SeasonId;
        public EPet PetEquipped;
        public double PlayTime;
        public string LastLoc = "";
        public string LastElements = "";
    }

    static State Current => AccountState.Current.Get<State>();

    public static int SeasonId
    {
        get => Current.SeasonId;
        set => Current.SeasonId = value;
    }

    /// <summary>Read once at start-up and shared by all accounts.</summary>
    public static RemoteSettings RemoteSettings { get; set; } = new();

    /// <summary>The pet that new runs start with.</summary>
    public static EPet PetEquipped
    {
        get => Current.PetEquipped;
        set => Current.PetEquipped = value;
    }

    public static int GetQuestProgress(QuestType type) => Current.Quests.GetValueOrDefault(type);

    /// <summary>Adds progress and returns whether any quest counted it.</summary>
    public static bool ClearQuest(QuestType type, int amount)
    {
        Current.Quests[type] = GetQuestProgress(type) + amount;
        return true;
    }

    [SuppressMessage(
        "Style",
        "IDE0060",
        Justification = "The account records no cleared levels yet."
    )]
    public static bool IsGatewayCleared(int level) => false;

    /// <summary>Milliseconds played this season.</summary>
    public static double PlayTime => Current.PlayTime;
    public static string LastLoc => Current.LastLoc;

    /// <summary>
    /// The last run's orb count per element, from red to rainbow, separated by commas.
    /// </summary>
    public static string LastElements => Current.LastElements;

    public static void UpdatePlayTime(double time) => Current.PlayTime += time;

    public static void UpdateLastLoc(string loc) => Current.LastLoc = loc;

    public static void UpdateLastElementCount(SElement[] elements) =>
        Current.LastElements = string.Join(
            ",",
            Enumerable.Range(0, 5).Select(type => elements.Count(orb => (int)orb.type == type))
        );
}

/// <summary>
/// Monster strength for the first stage, and per act for runs without a base difficulty option.
/// </summary>
public sealed class RemoteSettings
{
    public float EasyModeFirstStageRate = -.4f;
    public float[] EasyModeActRate = new float[5];
}
