namespace MorvellanLogic;

/// <summary>
/// The run's snacks. A snack id combines type and grade, and each use lowers the grade.
/// </summary>
public static class SnackManager
{
    const int Grades = 5;

    public static int TypeGradeToId(ESnack type, int grade) => (int)type * 10 + grade;

    /// <summary>
    /// A used-up snack whose effect still lasts has a last digit above the highest grade.
    /// </summary>
    public static (ESnack Type, int Grade) snackIdToTypeGrade(int id) =>
        ((ESnack)(id / 10), id % 10 % Grades);

    /// <summary>Returns 0 if the snack has no uses at this grade.</summary>
    public static int MakeSnackId(ESnack type, int grade) =>
        GetSnackUseCount(type, grade) > 0 ? TypeGradeToId(type, grade) : 0;

    public static int GetSnackUseCount(ESnack type, int grade) =>
        type > ESnack.None && grade >= 0
            ? Snack.SnackInfos[(int)type].UseCountByGrade[grade % Grades]
            : 0;

    /// <summary>Returns -1 if the snack is not equipped.</summary>
    public static int GetSlotIndex(ESnack type) =>
        type == ESnack.None
            ? -1
            : Array.FindIndex(PlayerJourney.EquipSnacks, id => snackIdToTypeGrade(id).Type == type);

    public static IEnumerable<SSnackData> GetEquippedSnack() =>
        PlayerJourney
            .EquipSnacks.Where(id => id > 0)
            .Select(snackIdToTypeGrade)
            .Select(snack => new SSnackData(Snack.SnackInfos[(int)snack.Type], snack.Grade));

    public static bool IsUseConditionSnackSpell(ESnack snack) =>
        !CombatData.HasCurrentCombat
        || snack switch
        {
            ESnack.RunawayJelly => !CombatData.IsAtBoss,
            ESnack.RandomStarCandy => FreeSlot() >= 0,
            _ => true,
        };

    /// <summary>
    /// Lowers the grade after a successful use. With canNotZero, a used-up snack stays in its slot
    /// while its effect lasts.
    /// </summary>
    public static void OnResultAction(
        bool isSucceeded,
        ESnack snack,
        int decreaseGrade,
        bool canNotZero
    )
    {
        if (!isSucceeded)
            return;
        int slot = GetSlotIndex(snack),
            left = 0;
        if (slot >= 0)
        {
            int[] slots = PlayerJourney.EquipSnacks;
            left = MakeSnackId(snack, snackIdToTypeGrade(slots[slot]).Grade - decreaseGrade);
            if (left == 0 && !canNotZero)
                PlayerJourney.RemoveCreatedSnackInGame((int)snack);
            slots[slot] = left == 0 && canNotZero ? TypeGradeToId(snack, Grades) : left;
        }
        if (Combat.Current is { } combat && !canNotZero)
        {
            if (left == 0)
                combat.Book.RemoveSnack(snack);
            else if (combat.Book.GetSnackData(snack) is { } carried)
            {
                carried.snackGrade = snackIdToTypeGrade(left).Grade;
                combat.Book.GetSnackSpell(snack)?.ForceUpdateUI(true);
            }
        }
        else if (slot >= 0)
            Player.OnCustomRelic(
                "petHarley",
                (relic, _) => PlayerJourney.Gain(new() { Health = relic.Func("Amount") }),
                showEffect: true
            );
    }

    /// <summary>Gives up the fight, unless it is a boss fight.</summary>
    public static void RunawayCombat()
    {
        if (!CombatData.IsAtBoss)
            CombatData.IsGiveup = true;
    }

    /// <summary>
    /// Puts a random unequipped snack into a free slot, without using the run's generator.
    /// </summary>
    public static bool CreateRandomSnack()
    {
        int slot = FreeSlot();
        if (slot < 0)
        {
            IRunScreen.Current.ShowNoSnackSlot();
            return false;
        }
        var snack = MorvellanCoreUtil.Random(
            Snack.SnackInfos.FindAll(info =>
                MakeSnackId(info.Type, 0) > 0 && GetSlotIndex(info.Type) < 0
            )
        );
        PlayerJourney.EquipSnacks[slot] = MakeSnackId(snack.Type, 0);
        PlayerJourney.AddCreatedSnackInGame((int)snack.Type);
        IRunScreen.Current.ShowNewSnack(snack.Type);
        if (snack.IsUseSpell)
            Combat.Current?.Book.AddSnack(new(snack, 0));
        return true;
    }

    /// <summary>On its last use, "RandomStarCandy" frees its own slot for the new snack.</summary>
    static int FreeSlot()
    {
        int candy = GetSlotIndex(ESnack.RandomStarCandy);
        return candy >= 0 && snackIdToTypeGrade(PlayerJourney.EquipSnacks[candy]).Grade == 0
            ? candy
            : PlayerJourney.JInstance?.GetEmptySnackSlot() ?? -1;
    }
}
