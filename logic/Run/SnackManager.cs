namespace MorvellanLogic;

/// The snacks of the run.
public static class SnackManager
{
    public static bool IsUseConditionSnackSpell(ESnack snack) =>
        snack != ESnack.RunawayJelly || !CombatData.IsAtBoss;

    public static void OnResultAction(
        bool isSucceeded,
        ESnack snack,
        int decreaseGrade,
        bool canNotZero
    ) { }

    /// gives the fight up, where that can be done
    public static void RunawayCombat()
    {
        if (!CombatData.IsAtBoss)
            CombatData.IsGiveup = true;
    }

    public static void CreateRandomSnack() { }
}
