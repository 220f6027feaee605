namespace MorvellanLogic;

/// <summary>What the catalogues of spells, buffs and relics have in common.</summary>
static class Catalogue
{
    /// <summary>the entries of both maps; the own ones win</summary>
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
