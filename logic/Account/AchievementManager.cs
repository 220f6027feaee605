namespace MorvellanLogic;

/// The achievements of the account.
public static class AchievementManager
{
    public static void SetAchievement(EAchievement achievement, int value) { }
}
