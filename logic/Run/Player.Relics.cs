using static MorvellanLogic.RelicId;

namespace MorvellanLogic;

/// <summary>The run's relics. Every change is also applied to the live relics.</summary>
partial class Player
{
    /// <summary>Relics that only carry a bonus of the account or of a snack.</summary>
    static readonly string[] uncountedRelics =
    [
        BasicStatsPower,
        BasicStatsResist,
        BlackProtectiveMeringue,
        JumpingMarshmallow,
    ];

    public static (int key, int value)[] Relics => [.. Instance?.relics ?? []];

    public static int RelicCount => Relic.liveRelics.Count - uncountedRelics.Count(HasRelic);

    /// <summary>
    /// Whether the run holds the relic, also while it is disabled and its hooks do nothing.
    /// </summary>
    public static bool HasRelic(string relicId) => Relic.Find(relicId) != null;

    /// <inheritdoc cref="HasRelic(string)"/>
    public static bool HasRelic(int relicKey) => Relic.liveRelics.ContainsKey(relicKey);

    public static int GetRelicValue(string relicId) => Relic.Find(relicId)?.value ?? 0;

    public static int GetRelicValue(int relicKey) =>
        Relic.liveRelics.GetValueOrDefault(relicKey)?.value ?? 0;

    /// <summary>A negative value gives the relic its initial counter.</summary>
    public static void AddRelic(string relicId, int value) =>
        AddRelic(RelicDef.RequireKey(relicId), value);

    public static void AddRelic(int relicKey, int value) =>
        Writable?.AddRelic_Internal(relicKey, value);

    public static void AddRelicValue(string relicId, int value) =>
        AddRelicValue(RelicDef.RequireKey(relicId), value);

    public static void AddRelicValue(int relicKey, int value)
    {
        if (value != 0)
            SetRelicValue(relicKey, Math.Max(GetRelicValue(relicKey) + value, 0));
    }

    public static void SetRelicValue(string relicId, int value) =>
        SetRelicValue(RelicDef.RequireKey(relicId), value);

    public static void SetRelicValue(int relicKey, int value)
    {
        if (value < 0 || Writable is not { } player)
            return;
        int place = player.relics.FindIndex(relic => relic.key == relicKey);
        if (place >= 0)
        {
            player.relics[place] = (relicKey, value);
            Relic.liveRelics[relicKey].value = value;
        }
        OnRelicChanged?.Invoke();
    }

    public static bool DelRelic(string relicId) => DelRelic(RelicDef.RequireKey(relicId));

    public static bool DelRelic(int relicKey)
    {
        if (Writable is not { } player || player.relics.RemoveAll(r => r.key == relicKey) == 0)
            return false;
        Relic.Leave(relicKey);
        OnRelicChanged?.Invoke();
        return true;
    }

    /// <summary>The relic stays disabled if it is lost and gained again.</summary>
    public static bool DisableRelic(string relicId) => DisableRelic(RelicDef.RequireKey(relicId));

    public static bool DisableRelic(int relicKey) => HasRelic(relicKey) && Disable(relicKey, true);

    public static bool EnableRelic(string relicId) => EnableRelic(RelicDef.RequireKey(relicId));

    public static bool EnableRelic(int relicKey) =>
        HasRelic(relicKey) && IsDisabledRelic(relicKey) && Disable(relicKey, false);

    public static bool IsDisabledRelic(string relicId) =>
        IsDisabledRelic(RelicDef.RequireKey(relicId));

    public static bool IsDisabledRelic(int relicKey) => HasFlag(DisabledFlag(relicKey));

    public static void EnableAllRelics()
    {
        if (Relics.Count(relic => EnableRelic(relic.key)) > 0)
            OnRelicChanged?.Invoke();
    }

    /// <summary>
    /// Runs the callback if the relic is held, enabled and meets the condition. Returns whether it
    /// ran.
    /// </summary>
    public static bool OnCustomRelic(
        string relicId,
        Action<SRelic, CharacterPlayer>? callback = null,
        Func<SRelic, CharacterPlayer, bool>? condition = null,
        bool showEffect = false
    )
    {
        if (GetCustomRelic(relicId, condition, showEffect) is not { } relic)
            return false;
        callback?.Invoke(relic, CharacterPlayer.Instance!);
        return true;
    }

    /// <summary>
    /// The relic's entry if it is held, enabled and meets the condition, otherwise null.
    /// </summary>
    public static SRelic? GetCustomRelic(
        string relicId,
        Func<SRelic, CharacterPlayer, bool>? condition = null,
        bool showEffect = false
    )
    {
        if (Relic.Find(relicId) is not { isDisabled: false, Info.name.Length: > 0 } relic)
            return null;
        var actor = CharacterPlayer.Instance!;
        if (condition?.Invoke(relic.Info, actor) == false)
            return null;
        if (showEffect && !IsPreviewing)
            relic.ShowActivated(actor);
        return relic.Info;
    }

    protected virtual void AddRelic_Internal(int relicKey, int value)
    {
        if (relicKey == RelicDef.KEY_UNKNOWN || HasRelic(relicKey))
            return;
        if (value < 0)
            value = RelicManager.GetInfo(relicKey).initValue;
        relics.Add((relicKey, value));
        Relic.Enter(relicKey, value);
        UnlockManager.MeetRelic(RelicDef.GetKey(relicKey));
        OnRelicChanged?.Invoke();
    }

    static bool Disable(int relicKey, bool isDisabled)
    {
        if (Writable == null)
            return false;
        if (isDisabled)
            SetFlag(DisabledFlag(relicKey), 0);
        else
            DelFlag(DisabledFlag(relicKey));
        Relic.liveRelics[relicKey].isDisabled = isDisabled;
        OnRelicChanged?.Invoke();
        return true;
    }

    static string DisabledFlag(int relicKey) => $"DisableRelic{relicKey}";
}
