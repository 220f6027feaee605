namespace MorvellanLogic;

/// What a kind of snack is.
public sealed class SSnack
{
    public ESnack Type { get; init; }

    /// first the name of the spell that the snack brings into a fight
    public string[]? paramString { get; init; }
}

/// a snack that the player carries
public sealed record SSnackData(SSnack? snackInfo, int snackGrade);
