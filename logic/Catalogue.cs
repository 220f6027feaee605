namespace MorvellanLogic;

/// <summary>Helpers shared by the catalogues of spells, buffs and relics.</summary>
static class Catalogue
{
    /// <summary>Merges two maps. Entries of <paramref name="own"/> win.</summary>
    public static Dictionary<string, T>? Join<T>(
        Dictionary<string, T>? own,
        Dictionary<string, T>? basis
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
