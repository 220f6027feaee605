using static MorvellanLogic.EOption;

namespace MorvellanLogic;

partial class Player
{
    static readonly EOption[] baseOptions = [Base_Lv4, Base_Lv3, Base_Lv2, Base_Lv1, Base_Lv0];

    public static void SetDifficulty(int difficulty, int gatewayLevel)
    {
        if (Writable is { } player)
            player.difficulty = DifficultyManager.Init(difficulty, gatewayLevel);
    }

    public static int GetDifficulty() => Instance?.difficulty?.Difficulty ?? 0;

    public static int GetGatewayLevel() => Instance?.difficulty?.Gateway ?? 0;

    public static void AddOption(EOption option) => Writable?.difficulty?.AddOption(option);

    public static void DelOption(EOption option) => Writable?.difficulty?.DelOption(option);

    public static bool HasOption(EOption option) => Instance?.difficulty?.HasOption(option) == true;

    /// <summary>
    /// Adds up the values of an option's levels, from the first on, counting those that are active.
    /// </summary>
    internal static int SumOptions(EOption first, params ReadOnlySpan<int> values)
    {
        int sum = 0;
        for (int level = 0; level < values.Length; level++)
            if (HasOption(first + level))
                sum += values[level];
        return sum;
    }

    /// <summary>The value of an option's highest active level, or 0.</summary>
    internal static int HighestOption(EOption first, params ReadOnlySpan<int> values)
    {
        for (int level = values.Length - 1; level >= 0; level--)
            if (HasOption(first + level))
                return values[level];
        return 0;
    }

    public static EOption[] GetAllOptions() => Instance?.difficulty?.GetAllOptions() ?? [];

    /// <summary>The highest active option that sets monster strength.</summary>
    public static EOption GetBaseOption()
    {
        foreach (var option in baseOptions)
            if (HasOption(option))
                return option;
        return None;
    }

    public static void ReplaceAllOptions(IEnumerable<EOption> options)
    {
        if (Writable?.difficulty is not { } difficulty)
            return;
        var replacing = options.ToArray();
        difficulty.ClearOptions();
        foreach (var option in replacing)
            difficulty.AddOption(option);
    }

    public static bool IsAppearableSpell(string spell) =>
        IsAppearable(UnlockManager.GetAppearenceSpell(spell), UnlockManager.IsUnlockedSpell(spell));

    public static bool IsAppearableRelic(string relic) =>
        IsAppearable(UnlockManager.GetAppearenceRelic(relic), UnlockManager.IsUnlockedRelic(relic));

    public static bool IsAppearableEvent(string name) =>
        IsAppearable(UnlockManager.GetAppearenceEvent(name), UnlockManager.IsUnlockedEvent(name));

    static bool IsAppearable((EUnlockAppearence Kind, int Level) item, EUnlockState state) =>
        (item.Kind == EUnlockAppearence.Gateway || state != EUnlockState.Lock)
        && IsAppearable(item.Kind, item.Level);

    /// <summary>
    /// An item of a gateway level appears only in runs that have that level's penalty.
    /// </summary>
    public static bool IsAppearable(EUnlockAppearence appearence, int level) =>
        Instance?.difficulty != null
        && appearence switch
        {
            EUnlockAppearence.Always => true,
            EUnlockAppearence.Challenge => GetDifficulty() < 6,
            EUnlockAppearence.Gateway => level == 0
                || DifficultyManager.gatewayOptions.TryGetValue(level, out var type)
                    && Array.Exists(DifficultyManager.GetOptions(type, false), HasOption),
            _ => false,
        };

    public static bool IsGatewayRun => GetGatewayLevel() > 0;
}
