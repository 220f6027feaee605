/*
 * Names the ways a game ends; Win is the zero value, so "no result" needs a nullable.
 */
namespace MorvellanLogic;

public enum EGameEndType
{
    Win,
    Defeat,
    Withdraw,
}
