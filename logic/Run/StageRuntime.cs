/*
 * Carries the fighters of one stage visit and names the goal types that AchieveGoal takes.
 */
namespace MorvellanLogic;

/// One visit to a stage.
public sealed class StageRuntime
{
    public PlayerCombat? playerCombat;
    public List<MonsterCombat> Enemies = [];

    public void AchieveGoal(StageGoal.EType type, int amount) { }
}

public sealed class StageGoal
{
    public enum EType
    {
        UseWound,
    }
}
