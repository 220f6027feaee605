namespace MorvellanLogic;

/// What the player has met and won in all runs.
public static class UnlockManager
{
    public static void MeetMonster(string monster) { }

    public static void KillMonster(string monster) { }
}
