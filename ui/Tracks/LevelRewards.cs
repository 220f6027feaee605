namespace MorvellanUI;

/// <summary>What the account's levels pay, as the strip and the pass show it.</summary>
static class LevelRewards
{
    public static readonly LevelUpRewardType[] Tracks = Enum.GetValues<LevelUpRewardType>();

    /// <summary>
    /// The goods of a level and, on the free track, its stat. The first level has none.
    /// </summary>
    public static RewardLook[] Of(LevelUpRewardType track, int level)
    {
        if (level < 2)
            return [];
        RewardLook[] goods = [.. TrackTable.LevelReward((int)track).Select(RewardLook.Of)];
        return track == LevelUpRewardType.Base && MorvellanGameUtil.StatOfLevel(level) is { } stat
            ? [.. goods, LookOf(stat, stat == LUPRewardType.Health ? ClientData.HealthPerLevel : 1)]
            : goods;
    }

    public static RewardLook LookOf(LUPRewardType stat, int amount)
    {
        string picture = stat switch
        {
            LUPRewardType.Power => "ATK",
            LUPRewardType.Resist => "DEF",
            _ => "maxhp",
        };
        return new($"Goods/{picture}", $"PopupLUP/#{stat}", $"+{amount}");
    }

    public static RewardState StateOf(LevelUpRewardType track, int level) =>
        !ClientData.OwnsLUP(track) ? RewardState.Locked
        : ClientData.IsReceivedLUP(track, level) ? RewardState.Taken
        : level <= ClientData.Level ? RewardState.Ready
        : RewardState.Ahead;
}

/// <summary>
/// Calls an action once in each frame in which <see cref="LevelRewards.StateOf"/> may have changed.
/// </summary>
sealed class LevelRewardsWatcher(Action refresh) : Component
{
    static readonly string[] changes =
    [
        nameof(ClientData.OnUpdateExp),
        nameof(ClientData.OnLUPReceived),
        nameof(ClientData.OnLUPReceived2),
        nameof(ClientData.OnUpdatePlaypass),
        nameof(ClientData.OnUpdatePlaypass2),
    ];

    bool isStale;

    protected override void OnEnable()
    {
        foreach (string change in changes)
            Watch(typeof(ClientData), change, MarkStale);
    }

    protected override void OnUpdate()
    {
        if (!isStale)
            return;
        isStale = false;
        refresh();
    }

    void MarkStale() => isStale = true;
}
