namespace MorvellanUI;

/// <summary>The screen that a snack list stands on, which decides how its cells look.</summary>
public interface ISnackListOwner
{
    /// <summary>(None, -1) while nothing is selected.</summary>
    (ESnack Type, int Grade) Selected { get; }

    Snack.EState GetSnackState(ESnack type, int grade) => SnackManager.GetSnackState(type, grade);

    /// <summary>The copies that wait to be mixed, which the list does not count.</summary>
    int CountInSlots(ESnack type, int grade) => 0;

    void OnSnackClicked(SnackIcon snack);

    /// <summary>The player has changed the type's favourite or lock mark.</summary>
    void OnMarksChanged(ESnack type) { }
}

/// <summary>
/// The list of all snacks, with one row for each type and one cell for each grade.
/// </summary>
public sealed class SnackScrollView : HoldingsList<SSnack>
{
    public SnackScrollView(ISnackListOwner owner, float top)
        : base(
            "Snack_UI",
            top,
            Snack.SnackInfos.Where(snack => snack.Type != ESnack.None),
            () => new LobbySnackScrollItem(owner),
            EListOrder.Name
        )
    {
        AddFilter("Holdings/#AllKinds", snack => snack.SnackCategory, KindTerm);
        AddFilter(
            "Snack_UI/#AllPlaces",
            snack => snack.LocationOfUseSnack,
            snack => SSnack.GetLocalizedLocationTerm(snack.LocationOfUseSnack)
        );
    }

    protected override string NameTerm(SSnack snack) => snack.GetLocalizedNameTerm();

    protected override string KindTerm(SSnack snack) => snack.GetLocalizedTypeTerm();

    protected override string Description(SSnack snack) =>
        Terms.Translate(snack.GetLocalizedSummaryTerm());

    protected override bool IsOwned(SSnack snack) => Score(snack) > 0;

    protected override bool IsFavorite(SSnack snack) => SnackManager.IsFavoriteSnack(snack.Type);

    protected override Comparison<SSnack> ByOwnedGrades() => (a, b) => Score(a).CompareTo(Score(b));

    static int Score(SSnack snack) => SnackManager.GetSnackRankHaveScore(snack.Type);
}
