namespace MorvellanLogic;

/// <summary>The achievements of the account.</summary>
public static class AchievementManager
{
    static readonly int[] progress = new int[(int)EAchievement.End];

    public static int GetAchievement(EAchievement achievement) => progress[(int)achievement];

    /// <summary>Most achievements count; those for reaching an amount keep the largest.</summary>
    public static void SetAchievement(EAchievement achievement, int add)
    {
        ref int reached = ref progress[(int)achievement];
        reached = IsMaximum(achievement) ? Math.Max(reached, add) : reached + add;
    }

    static bool IsMaximum(EAchievement achievement) =>
        achievement is >= EAchievement.OverNRedPage and <= EAchievement.OverNFriend;
}
