namespace MorvellanLogic;

/// <summary>
/// The phases of a fight. TURN_PREROUND through TURN_POSTROUND make up one round.
/// </summary>
public enum ECombatTiming
{
    TURN_PRECOMBAT = 0,
    TURN_PREROUND = 100,
    TURN_PREPLAYER = 200,
    TURN_PLAYER = 300,
    TURN_POSTPLAYER = 400,
    TURN_PREENEMY = 500,
    TURN_ENEMY = 600,
    TURN_POSTENEMY = 700,
    TURN_POSTROUND = 800,
    TURN_POSTCOMBAT = 900,
    TURN_REWARD = 1000,
}
