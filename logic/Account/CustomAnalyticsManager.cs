namespace MorvellanLogic;

/// <summary>Remembers how a new account's first game went.</summary>
public static class CustomAnalyticsManager
{
    public static EGameEndType? EndGameState { get; private set; }

    public static void SetEndGameState(EGameEndType endType) => EndGameState = endType;
}
