namespace MorvellanLogic;

public enum ESnackCategory
{
    None,
    Special,
    Attack,
    Defence,
    Buff,
    Debuff,
    Element,
    Spell,
}

/// <summary>Where a snack can be eaten.</summary>
public enum ELocationOfUseSnack
{
    None,
    AnyWhere,
    Map,
    Event,
    Combat,
}

/// <summary>The catalogue entry of a snack.</summary>
public sealed class SSnack(ESnack type, ESnackCategory category, ELocationOfUseSnack locationOfUse)
{
    /// <summary>Creates the entry for <see cref="ESnack.None"/>.</summary>
    public SSnack()
        : this(ESnack.None, ESnackCategory.None, ELocationOfUseSnack.None) =>
        UseCountByGrade = new int[5];

    public ESnack Type => type;
    public ESnackCategory SnackCategory => category;
    public ELocationOfUseSnack LocationOfUseSnack => locationOfUse;

    /// <summary>
    /// The number of uses for each grade. A 0 means that the snack does not exist in that grade.
    /// </summary>
    public int[] UseCountByGrade { get; init; } = [1, 2, 3, 4, 5];

    /// <summary>
    /// Element 0 is the spell that the snack casts in a fight. Null if there is no such spell.
    /// </summary>
    public string[]? paramString { get; } =
        Array.Find(SnackSpells.All, spell => spell.SnackId == type) is { } spell
            ? [spell.name]
            : null;

    /// <summary>Element 0 is the amount of the snack's effect outside a fight.</summary>
    public int[]? paramNumber { get; init; }

    public bool IsUseSpell => paramString != null;

    public string GetLocalizedNameTerm() => $"Snack/#Snack_{type}";

    public string GetLocalizedDescTerm() => $"Snack/#Snack_{type}_Desc";

    /// <summary>The term of a description that has no numbers and so fits every grade.</summary>
    public string GetLocalizedSummaryTerm() => $"Snack/#Snack_{type}_Summary";

    public string GetLocalizedTypeTerm() => $"Snack/#Snack_{category}_Type";

    public static string GetLocalizedLocationTerm(ELocationOfUseSnack loc) =>
        $"Snack/#Snack_{loc}_Loc";

    public static string GetLocalizedRankTerm(int rank) => $"Snack/#SnackRank_{rank}";

    public static string GetLocalizedRankAndQuantityTerm(int rank) =>
        $"Snack/#SnackRankAndQuantity_{rank}";
}

/// <summary>A snack that the player carries.</summary>
public sealed record SSnackData(SSnack? snackInfo, int snackGrade)
{
    public int snackGrade { get; set; } = snackGrade;
}
