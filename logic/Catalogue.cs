namespace MorvellanLogic;

/// What the catalogues of spells, buffs and relics have in common.
static class Catalogue
{
    /// the entries of both maps; the own ones win
    public static IReadOnlyDictionary<string, T>? Join<T>(
        IReadOnlyDictionary<string, T>? own,
        IReadOnlyDictionary<string, T>? basis
    )
    {
        if (own == null || basis == null)
            return own ?? basis;
        var joined = new Dictionary<string, T>(basis);
        foreach (var (key, value) in own)
            joined[key] = value;
        return joined;
    }
}
