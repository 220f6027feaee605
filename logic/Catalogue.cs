namespace MorvellanLogic;

/// <summary>Helpers shared by the catalogues.</summary>
static class Catalogue
{
    /// <summary>Splits a list of names at its spaces and line ends.</summary>
    public static string[] Words(string text) =>
        text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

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
