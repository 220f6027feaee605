namespace MorvellanLogic;

/// The record of the fight in progress.
public sealed class CombatData
{
    public static StageRuntime? CurrentStage => null;
    public static int RoundCounter => 0;
}
