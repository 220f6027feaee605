namespace MorvellanLogic;

/// The account.
public static class ClientData
{
    public static bool ClearQuest(QuestType type, int amount) => false;
}
