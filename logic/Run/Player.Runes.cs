namespace MorvellanLogic;

partial class Player
{
    const int NoRune = RuneDef.KEY_UNKNOWN;

    /// the filled slots and their places
    public static (int key, int rank, int pos)[] Runes =>
        [.. RunesWithEmpty.Where(slot => slot.key != NoRune)];

    public static (int key, int rank, int pos)[] RunesWithEmpty =>
        [.. (Instance?.runes ?? []).Select((slot, pos) => (slot.key, slot.rank, pos))];

    /// into this slot if it is free, below 0 into the first that is
    public static void AddRune(string runeId, int rank, int pos) =>
        AddRune(RuneDef.GetKey(runeId), rank, pos);

    public static void AddRune(int runeKey, int rank, int pos) =>
        Changing?.AddRune_Internal(runeKey, rank, pos);

    public static void DelRune(int runeKey, int rank)
    {
        if (Changing is { } player && player.runes.IndexOf((runeKey, rank)) is var pos and >= 0)
            player.SetRune(pos, NoRune, 0);
    }

    public static void ClearRunes()
    {
        if (Changing is not { } player)
            return;
        for (int pos = 0; pos < player.runes.Count; pos++)
            player.runes[pos] = (NoRune, 0);
        OnRuneChanged?.Invoke();
    }

    /// Calls the action for each place at which the run's runes have this option. An added option has rank 1.
    public static void OnCustomRune(
        string id,
        Action<SRune, CharacterPlayer, int>? action,
        Func<SRune, CharacterPlayer, int, bool>? condition = null
    )
    {
        if (
            Instance is not { runes.Count: > 0 } player
            || !RuneManager.infos.TryGetValue(id, out var rune)
        )
            return;
        var actor = CharacterPlayer.Instance!;
        foreach (var (key, rank) in player.runes)
        {
            var options = RuneManager.GetInfos(key);
            for (int i = 0; i < options.Length; i++)
            {
                int counted = i == 0 ? rank : 1;
                if (
                    ReferenceEquals(options[i], rune)
                    && condition?.Invoke(rune, actor, counted) != false
                )
                    action?.Invoke(rune, actor, counted);
            }
        }
    }

    protected virtual void AddRune_Internal(int runeKey, int rank, int pos)
    {
        if (pos < 0)
            pos = runes.FindIndex(slot => slot.key == NoRune);
        if (runeKey != NoRune && pos >= 0 && pos < runes.Count && runes[pos].key == NoRune)
            SetRune(pos, runeKey, rank);
    }

    void SetRune(int pos, int key, int rank)
    {
        runes[pos] = (key, rank);
        OnRuneChanged?.Invoke();
    }
}
