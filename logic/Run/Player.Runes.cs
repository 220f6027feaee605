namespace MorvellanLogic;

partial class Player
{
    (SRune, int)[]? equipped;

    /// <summary>The filled slots with their positions.</summary>
    public static (int Key, int Rank, int Pos)[] Runes =>
        [.. RunesWithEmpty.Where(slot => slot.Key != RuneDef.KEY_EMPTY)];

    public static (int Key, int Rank, int Pos)[] RunesWithEmpty =>
        [.. (Instance?.runes ?? []).Select((slot, pos) => (slot.key, slot.rank, pos))];

    /// <summary>
    /// The options of all equipped runes. A main option has its rune's rank; an added option has
    /// rank 1.
    /// </summary>
    internal static (SRune Rune, int Rank)[] EquippedRunes =>
        Instance is { } player
            ? player.equipped ??= [
                .. player.runes.SelectMany(slot =>
                    RuneManager
                        .GetInfos(slot.key)
                        .Select((rune, place) => (rune, place == 0 ? slot.rank : 1))
                ),
            ]
            : [];

    /// <summary>
    /// Does nothing if the slot is taken. A negative position picks the first free slot.
    /// </summary>
    public static void AddRune(string runeId, int rank, int pos) =>
        AddRune(RuneDef.GetKey(runeId), rank, pos);

    public static void AddRune(int runeKey, int rank, int pos) =>
        Writable?.AddRune_Internal(runeKey, rank, pos);

    public static void DelRune(int runeKey, int rank)
    {
        if (Writable is { } player && player.runes.IndexOf((runeKey, rank)) is var pos and >= 0)
            player.SetRune(pos, RuneDef.KEY_EMPTY, 0);
    }

    public static void ClearRunes()
    {
        if (Writable is not { } player)
            return;
        for (int pos = 0; pos < player.runes.Count; pos++)
            player.runes[pos] = (RuneDef.KEY_EMPTY, 0);
        player.equipped = null;
        OnRuneChanged?.Invoke();
    }

    /// <summary>
    /// Calls the action for each occurrence of the option among the equipped runes.
    /// </summary>
    public static void OnCustomRune(
        string id,
        Action<SRune, CharacterPlayer, int>? action,
        Func<SRune, CharacterPlayer, int, bool>? condition = null
    )
    {
        if (!RuneManager.infos.TryGetValue(id, out var rune))
        {
            MorvellanCoreUtil.LogError($"There is no rune \"{id}\".");
            return;
        }
        var actor = CharacterPlayer.Instance!;
        foreach (var (held, rank) in EquippedRunes)
            if (ReferenceEquals(held, rune) && condition?.Invoke(rune, actor, rank) != false)
                action?.Invoke(rune, actor, rank);
    }

    /// <summary>The sum of the option's values over all equipped runes.</summary>
    public static int GetRuneValue(string id)
    {
        int sum = 0;
        OnCustomRune(id, (rune, _, rank) => sum += rune.GetValue(rank));
        return sum;
    }

    /// <summary>Adds the option's percentage to a scale, for each equipped rune that has it.</summary>
    internal static void AddRunes(string id, ref float scale)
    {
        foreach (var (rune, rank) in EquippedRunes)
            if (rune.name == id)
                scale += rune.GetValue(rank) / 100f;
    }

    protected virtual void AddRune_Internal(int runeKey, int rank, int pos)
    {
        if (pos < 0)
            pos = runes.FindIndex(slot => slot.key == RuneDef.KEY_EMPTY);
        if (
            runeKey != RuneDef.KEY_EMPTY
            && pos >= 0
            && pos < runes.Count
            && runes[pos].key == RuneDef.KEY_EMPTY
        )
            SetRune(pos, runeKey, rank);
    }

    void SetRune(int pos, int key, int rank)
    {
        runes[pos] = (key, rank);
        equipped = null;
        OnRuneChanged?.Invoke();
    }
}
