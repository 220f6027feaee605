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

/// <summary>where a snack can be eaten</summary>
public enum ELocationOfUseSnack
{
    None,
    AnyWhere,
    Map,
    Event,
    Combat,
}

/// <summary>What a kind of snack is.</summary>
public sealed class SSnack(ESnack type, ESnackCategory category, ELocationOfUseSnack locationOfUse)
{
    /// <summary>no snack</summary>
    public SSnack()
        : this(ESnack.None, ESnackCategory.None, ELocationOfUseSnack.None) =>
        UseCountByGrade = new int[5];

    public ESnack Type => type;
    public ESnackCategory SnackCategory => category;
    public ELocationOfUseSnack LocationOfUseSnack => locationOfUse;

    /// <summary>
    /// How often a snack of each grade can be eaten. There is none of a grade that has 0.
    /// </summary>
    public int[] UseCountByGrade { get; init; } = [1, 2, 3, 4, 5];

    /// <summary>first the name of the spell that the snack brings into a fight</summary>
    public string[]? paramString { get; } =
        Array.Find(SnackSpells.All, spell => spell.SnackId == type) is { } spell
            ? [spell.name]
            : null;

    /// <summary>first how much it gives outside a fight</summary>
    public int[]? paramNumber { get; init; }

    public bool IsUseSpell => paramString != null;

    public string GetLocalizedNameTerm() => $"Snack/#Snack_{type}";

    public string GetLocalizedDescTerm() => $"Snack/#Snack_{type}_Desc";

    /// <summary>without numbers, for all grades</summary>
    public string GetLocalizedSummaryTerm() => $"Snack/#Snack_{type}_Summary";

    public string GetLocalizedTypeTerm() => $"Snack/#Snack_{category}_Type";

    public static string GetLocalizedLocationTerm(ELocationOfUseSnack loc) =>
        $"Snack/#Snack_{loc}_Loc";

    public static string GetLocalizedRankTerm(int rank) => $"Snack/#SnackRank_{rank}";

    public static string GetLocalizedRankAndQuantityTerm(int rank) =>
        $"Snack/#SnackRankAndQuantity_{rank}";
}

/// <summary>a snack that the player carries</summary>
public sealed record SSnackData(SSnack? snackInfo, int snackGrade)
{
    public int snackGrade { get; set; } = snackGrade;
}
