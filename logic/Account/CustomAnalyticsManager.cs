/*
 * Keeps one nullable result in the current account's state; it reads null until SetEndGameState is
 * called, and each call overwrites the last.
 */
namespace MorvellanLogic;

/// <summary>Remembers how a new account's first game went.</summary>
public static class CustomAnalyticsManager
{
    sealed class State
    {
        public EGameEndType? EndGameState;
    }

    static State Current => AccountState.Current.Get<State>();

    public static EGameEndType? EndGameState => Current.EndGameState;

    public static void SetEndGameState(EGameEndType endType) => Current.EndGameState = endType;
}
