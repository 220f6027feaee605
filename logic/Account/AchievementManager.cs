namespace MorvellanLogic;

public static class AchievementManager
{
    sealed class State
    {
        public readonly int[] Progress = new int[(int)EAchievement.End];
        public Dictionary<int, int> ReceivedTiers = [];
    }

    static State Current => AccountState.Current.Get<State>();

    /// <summary>
    /// Takes the stored progress and the number of claimed tiers, by achievement id.
    /// </summary>
    public static void SetData(Dictionary<int, int> values, Dictionary<int, int> rewards)
    {
        for (int id = 0; id < Current.Progress.Length; id++)
            Current.Progress[id] = values.GetValueOrDefault(id);
        Current.ReceivedTiers = rewards;
    }

    public static int GetAchievement(EAchievement achievement) =>
        Current.Progress[(int)achievement];

    /// <summary>
    /// Adds to the progress, or keeps the maximum if the goal is to reach an amount.
    /// </summary>
    public static void SetAchievement(EAchievement achievement, int add)
    {
        ref int reached = ref Current.Progress[(int)achievement];
        reached = IsMaximum(achievement) ? Math.Max(reached, add) : reached + add;
    }

    static bool IsMaximum(EAchievement achievement) =>
        achievement is >= EAchievement.OverNRedPage and <= EAchievement.OverNFriend;
}
