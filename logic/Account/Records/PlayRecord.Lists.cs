namespace MorvellanLogic;

/// <summary>
/// Reads the record's lists. A record may be old, damaged or another player's, so a list may be
/// missing, and what cannot be read or no longer exists is passed over.
/// </summary>
partial class PlayRecord
{
    /// <summary>
    /// Several times what any run holds. A record made by hand could list a million, and each takes time
    /// to show.
    /// </summary>
    const int MaxEntries = 200;

    public static IEnumerable<string> SpellsOf(IEnumerable<int>? ids) =>
        (ids ?? [])
            .Take(MaxEntries)
            .Where(SpellDef.Contains)
            .Select(SpellDef.GetKey)
            .Where(name => name != SSpellInfo.NoName && SpellManager.TryGetInfo(name, out _));

    public static IEnumerable<string> RelicsOf(IEnumerable<int>? keys) =>
        (keys ?? [])
            .Take(MaxEntries)
            .Select(RelicDef.GetKey)
            .Where(name => name != "None" && RelicManager.TryGetInfo(name, out _));

    public IEnumerable<(string Id, int? Value)> GetRelics() =>
        Elements(relics)
            .SelectMany(element => RelicsOf([element.Key]).Select(id => (id, element.Value)));

    public IEnumerable<string> GetSpells() =>
        SpellsOf(Elements(pages).Select(element => element.Key));

    public IEnumerable<(string Id, int Rank)> GetRunes() =>
        from element in Elements(runes)
        where element is { Key: >= 0, Value: >= RuneDef.LEVEL_LOW and <= RuneDef.LEVEL_LEGEND }
        where RuneDef.Contains(element.Key)
        let id = RuneDef.GetId(element.Key)
        where RuneManager.GetHeadInfo(id) != null
        select (id, element.Value!.Value);

    public IEnumerable<(ESnack Type, int Grade)> GetSnacks() =>
        Elements(snacks)
            .Select(element => (Type: (ESnack)(element.Key / 10), Grade: element.Key % 10))
            .Where(snack =>
                snack.Type > ESnack.None
                && SnackManager
                    .GetSnackInfo(snack.Type)
                    .UseCountByGrade.ElementAtOrDefault(snack.Grade) > 0
            );

    /// <summary>Gives each kind once, since "1" and "01" are names for the same one.</summary>
    public IEnumerable<(EScore Kind, int Times)> GetScores()
    {
        HashSet<EScore> kinds = [];
        foreach (var (name, times) in scoreDetail ?? [])
            if (
                Enum.TryParse(name, out EScore kind)
                && ScoreDef.ScoreValue.ContainsKey(kind)
                && kinds.Add(kind)
            )
                yield return (kind, times);
    }

    static IEnumerable<(int Key, int? Value)> Elements(string? list)
    {
        var elements = (list ?? "").Split('/').Take(MaxEntries);
        foreach (string[] parts in elements.Select(element => element.Split(':')))
            if (int.TryParse(parts[0], out int key))
                yield return (
                    key,
                    int.TryParse(parts.ElementAtOrDefault(1), out int value) ? value : null
                );
    }
}
