namespace MorvellanLogic;

/// <summary>
/// The snack slots of the lobby and of the run. A snack id combines type and grade, and each use
/// lowers the grade.
/// </summary>
public static partial class SnackManager
{
    const int Grades = Snack.MAX_LVL;

    public static int TypeGradeToId(ESnack type, int grade) => (int)type * 10 + grade;

    /// <summary>
    /// Splits an id into its two parts. The second one is the grade, or is above all grades for a
    /// held snack; a locked slot has -1.
    /// </summary>
    public static (ESnack Type, int Grade) snackIdToTypeGrade(int id) =>
        ((ESnack)(id / 10), id % 10);

    /// <summary>The grade that the last digit of an id stands for. A held snack has grade 0.</summary>
    public static int GradeOf(int digit) => digit % Grades;

    /// <summary>
    /// Whether the snack is used up, and keeps its slot only while its effect lasts.
    /// </summary>
    public static bool IsHeld(int id) => id % 10 >= Grades;

    /// <summary>Returns 0 if the snack has no uses at this grade.</summary>
    public static int MakeSnackId(ESnack type, int grade) =>
        GetSnackUseCount(type, grade) > 0 ? TypeGradeToId(type, grade) : 0;

    public static SSnack GetSnackInfo(ESnack type) =>
        Snack.SnackInfos.ElementAtOrDefault((int)type) ?? Snack.SnackInfos[0];

    public static int GetSnackUseCount(ESnack type, int grade) =>
        grade >= 0 ? GetSnackInfo(type).UseCountByGrade[GradeOf(grade)] : 0;

    public static int GetSnackId(int slot, bool isLobby = false) => Slots(isLobby)[slot];

    public static ESnack GetSnackType(int slot, bool isLobby = false) =>
        snackIdToTypeGrade(GetSnackId(slot, isLobby)).Type;

    public static int GetSnackGrade(int slot, bool isLobby = false) =>
        GradeOf(GetSnackId(slot, isLobby) % 10);

    /// <summary>Returns -1 if the snack is not equipped.</summary>
    public static int GetSlotIndex(ESnack type, bool isLobby = false) =>
        type <= ESnack.None
            ? -1
            : Slots(isLobby).Select(id => snackIdToTypeGrade(id).Type).ToList().IndexOf(type);

    /// <summary>
    /// One entry for each slot. A slot without a snack, or in the lobby with one that is not owned,
    /// has the empty snack at grade -1.
    /// </summary>
    public static IEnumerable<SSnackData> GetEquippedSnack(bool isLobby = false) =>
        from id in Slots(isLobby)
        let snack = snackIdToTypeGrade(id)
        select snack.Type > ESnack.None && (!isLobby || ClientData.HasSnack(id))
            ? new SSnackData(GetSnackInfo(snack.Type), GradeOf(snack.Grade))
            : new SSnackData(GetSnackInfo(ESnack.None), -1);

    /// <summary>
    /// Fills or clears a slot. A negative slot stands for the one that holds the type, or else for
    /// the first empty one. The grades of one type add up. Only a lobby slot is saved here.
    /// </summary>
    public static void EquipSnack(int slot, bool isEquip, ESnack type, int grade, bool isLobby)
    {
        var slots = Slots(isLobby);
        bool isNamed = slot >= 0;
        if (!isNamed)
            slot = GetSlotIndex(type, isLobby);
        if (slot < 0 && isEquip)
            slot = slots.IndexOf(0);
        if (slot >= 0)
        {
            if (GetSnackType(slot, isLobby) == type)
                grade += !isNamed && IsHeld(slots[slot]) ? -1 : GetSnackGrade(slot, isLobby);
            slots[slot] = isEquip ? MakeSnackId(type, Math.Min(grade, Grades - 1)) : 0;
        }
        if (isLobby)
            Save(ESnackSaveType.SAVE_EQUIPPED_SNACKS);
    }

    /// <inheritdoc cref="EquipSnack"/>
    public static void AddSnackInGame(int slot, ESnack type, int grade) =>
        EquipSnack(slot, isEquip: true, type, grade, isLobby: false);

    static IList<int> Slots(bool isLobby) =>
        isLobby ? userSnackData.equippedSnacks : PlayerJourney.EquipSnacks;
}
