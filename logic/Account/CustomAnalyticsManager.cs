namespace MorvellanLogic;

/// Remembers how a new account's first game went.
public static class CustomAnalyticsManager
{
    public static EGameEndType? EndGameState { get; private set; }

    public static void SetEndGameState(EGameEndType endType) => EndGameState = endType;
}
