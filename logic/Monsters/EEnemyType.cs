/*
 * Ranks monsters; None comes first, so it is the default value.
 */
namespace MorvellanLogic;

public enum EEnemyType
{
    None,
    Normal,
    Elite,
    Boss,
}
