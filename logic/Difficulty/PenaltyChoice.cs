using static MorvellanLogic.DifficultyManager;

namespace MorvellanLogic;

/// <summary>One family of options in a list, with the level that is set for it.</summary>
public sealed class PenaltyRow(EOption[] options, PenaltyRow.EState state)
{
    /// <summary>What the player may change.</summary>
    public enum EState
    {
        ShowOnly,
        SelectableAndEnhancable,
        ForceSelectAndEnhancable,
        ForceSelectAndForceEnhance,
    }

    public EState State => state;

    /// <summary>The levels that can be set.</summary>
    public EOption[] Options { get; } =
        state == EState.ForceSelectAndForceEnhance ? [options[^1]] : options;

    /// <summary>An index into <see cref="Options"/>.</summary>
    public int Level { get; set; }

    public bool IsSelected
    {
        get => field || !IsOptional;
        set;
    }

    public bool IsOptional => state == EState.SelectableAndEnhancable;
    public EOption Option => Options[Level];
    public bool IsGateway => Option >= EOption.GatewayBase;
    public int Points => IsSelected ? GetScore(Option) : 0;

    /// <summary>The gateway level that the family belongs to, or 0.</summary>
    public int GatewayLevel =>
        gatewayOptions.TryGetValue(DifficultyManager.GetType(Option), out int level) ? level : 0;

    /// <summary>The options of the current run, those of the gateway first.</summary>
    public static PenaltyRow[] OfRun() =>
        [
            .. Player
                .GetAllOptions()
                .Select(option => new PenaltyRow([option], EState.ShowOnly))
                .OrderBy(row => !row.IsGateway),
        ];
}

/// <summary>
/// The options that the player picks before a gateway run. Their points must reach a score that
/// grows with the level.
/// </summary>
public sealed class PenaltyChoice(int gatewayLevel)
{
    /// <summary>This many points above the required score are not yet too difficult.</summary>
    public const int OVER_POINT = 10;

    /// <summary>Belongs to the player who chooses, also if that one has signed out meanwhile.</summary>
    readonly string file = SaveManager.GetPersonalSettingFileName();

    public PenaltyRow[] Rows { get; } =
    [
        .. GetOptionList(gatewayLevel)
            .Append(EOptionType.GatewayBase)
            .Where(type => type is < EOptionType.RemoveFireball or > EOptionType.RemoveShield)
            .Select(type => new PenaltyRow(GetOptions(type, onlyEssential: true), StateOf(type))),
    ];

    public int requiredScore { get; } = RequiredScore(gatewayLevel);
    public int totalScore => Rows.Sum(row => row.Points);
    public int gatewayScore => Rows.Where(row => row.IsGateway).Sum(row => row.Points);
    public int challengeScore => totalScore - gatewayScore;
    public bool IsEnough => totalScore >= requiredScore;
    public bool IsTooDifficult => totalScore > requiredScore + OVER_POINT;

    /// <summary>What is selected now.</summary>
    public EOption[] Selected => [.. Rows.Where(row => row.IsSelected).Select(row => row.Option)];

    public static int RequiredScore(int level)
    {
        int beyond = Math.Max(level - 50, 0);
        return 40 + 4 * level + 16 * (Math.Min(level, 50) / 10) + 12 * (beyond - beyond / 5);
    }

    /// <summary>Selects exactly these options, as far as the rows allow.</summary>
    public void ApplyOptions(ICollection<EOption> targets)
    {
        foreach (var row in Rows)
        {
            int level = Array.FindIndex(row.Options, targets.Contains);
            row.IsSelected = level >= 0;
            if (level >= 0)
                row.Level = level;
        }
    }

    /// <summary>
    /// Draws challenge options, takes every gateway family, and strengthens as many of these at
    /// random as the score needs.
    /// </summary>
    public void AutoSelect()
    {
        var free = Rows.Where(row => row is { IsGateway: true, Options.Length: > 1 }).ToList();
        ApplyOptions([.. DrawOptions(6), .. free.Select(row => row.Options[0])]);
        while (!IsEnough && free.Count > 0)
        {
            var row = MorvellanCoreUtil.Random(free);
            free.Remove(row);
            row.Level = 1;
        }
    }

    /// <summary>Applies the user's last choice. Returns false if there is none to read.</summary>
    public bool Load()
    {
        if (StoredOptions.Read(file) is not { } options)
            return false;
        ApplyOptions(options);
        return true;
    }

    /// <summary>Makes the choice the run's options.</summary>
    public void Commit() => Player.ReplaceAllOptions(Selected);

    /// <summary>Keeps the choice for the next start.</summary>
    public void Store() => StoredOptions.Write(file, Selected);

    static PenaltyRow.EState StateOf(EOptionType type) =>
        type is EOptionType.Base or EOptionType.GatewayBase
            ? PenaltyRow.EState.ForceSelectAndForceEnhance
            : PenaltyRow.EState.SelectableAndEnhancable + IsEssentialState(type);
}
