namespace MorvellanLogic;

/// <summary>
/// The progress of the account's achievements and their claimed tiers. The account stores an
/// achievement under its enumeration value.
/// </summary>
public static class AchievementManager
{
    public enum EType
    {
        /// <summary>The progress is the best value reported.</summary>
        Max,

        /// <summary>Reports add up.</summary>
        Acc,
    }

    public enum ECategory
    {
        Combat,
        Map,
        Item,
        Rank,
        Friends,
    }

    public sealed record SAchievement(
        EType type,
        ECategory category,
        int order,
        Economy.AchievementTier[] values
    );

    sealed class State
    {
        public Dictionary<EAchievement, int> values = [],
            reward = [];
        public readonly HashSet<EAchievement> Unwritten = [];
    }

    const int UnlistedOrder = 999;

    /// <summary>
    /// The scores of a climb add up to 12,640 points at the most, and rank W starts at 13,000.
    /// </summary>
    static readonly EAchievement[] outOfReach =
    [
        EAchievement.RankW,
        EAchievement.RankWS,
        EAchievement.RankWSS,
    ];

    /// <summary>Those that can be earned, in the order in which they are listed.</summary>
    public static readonly IReadOnlyDictionary<EAchievement, SAchievement> achievements =
        new OrderedDictionary<EAchievement, SAchievement>(
            Economy
                .Achievements.Where(row => !outOfReach.Contains((EAchievement)row.Id))
                .Select(row =>
                    KeyValuePair.Create(
                        (EAchievement)row.Id,
                        new SAchievement(
                            Enum.Parse<EType>(row.Type),
                            Enum.Parse<ECategory>(row.Category),
                            row.Order,
                            row.Tiers
                        )
                    )
                )
        );

    public static event Action<EAchievement>? OnProgressChanged;

    public static int TotalCount => achievements.Values.Sum(row => row.values.Length);
    public static int ClearCount => achievements.Keys.Sum(Claimed);
    public static int MaxID => (int)achievements.Keys.Max();
    public static IEnumerable<EAchievement> Receivable => achievements.Keys.Where(IsRewardReady);
    public static bool CanReceive => Receivable.Any();

    static State Current => AccountState.Current.Get<State>();

    /// <summary>
    /// Takes the stored progress and the number of claimed tiers, by achievement id.
    /// </summary>
    public static void SetData(Dictionary<int, int> values, Dictionary<int, int> reward)
    {
        Current.values = values.ToDictionary(item => (EAchievement)item.Key, item => item.Value);
        Current.reward = reward.ToDictionary(item => (EAchievement)item.Key, item => item.Value);
        Current.Unwritten.Clear();
    }

    public static int GetAchievement(EAchievement achievement) =>
        Current.values.GetValueOrDefault(achievement);

    /// <summary>
    /// The progress, with the threshold and the keys of the tier to be claimed next.
    /// </summary>
    public static (int Value, int Threshold, int Keys) GetProgess(EAchievement achievement)
    {
        if (!achievements.TryGetValue(achievement, out var row))
            return default;
        var tier = row.values[Math.Min(Claimed(achievement), row.values.Length - 1)];
        return (GetAchievement(achievement), tier.Threshold, tier.Keys);
    }

    public static int GetRewardCount(EAchievement achievement) => GetProgess(achievement).Keys;

    public static bool IsRewardReady(EAchievement achievement) =>
        achievements
            .GetValueOrDefault(achievement)
            ?.values.ElementAtOrDefault(Claimed(achievement))
            ?.Threshold <= GetAchievement(achievement);

    public static int GetSortingOrder(EAchievement achievement) =>
        achievements.GetValueOrDefault(achievement)?.order ?? UnlistedOrder;

    /// <summary>Whether the win that opens a difficulty has been reported.</summary>
    public static bool IsCleared(int difficulty) =>
        difficulty is 0 or 1
        || difficulty is >= 2 and <= 6
            && GetAchievement(EAchievement.ClearBronze + (difficulty - 2)) > 0;

    /// <summary>
    /// Reports progress, until the top tier is reached. What changes with every cast is written
    /// along with the next other report, at the latest when the fight ends; the rest at once.
    /// </summary>
    public static void SetAchievement(EAchievement achievement, int add)
    {
        if (!achievements.ContainsKey(achievement))
            return;
        if (Raise(achievement, ProgressAfter(achievement, add)))
            Current.Unwritten.Add(achievement);
        if (!ChangesOftenInFights(achievement))
            Flush();
    }

    /// <summary>The progress that a report would lead to.</summary>
    public static int ProgressAfter(EAchievement achievement, int add)
    {
        int value = GetAchievement(achievement);
        if (
            !achievements.TryGetValue(achievement, out var row)
            || value >= row.values[^1].Threshold
        )
            return value;
        return row.type == EType.Acc ? value + add : Math.Max(value, add);
    }

    /// <summary>Ends once the server holds at least this progress. It is safe to repeat.</summary>
    public static Task RaiseTo(EAchievement achievement, int progress)
    {
        Raise(achievement, progress);
        return ClientData.IsInitalized
            ? FirebaseDatabase.SetValue(
                $"{FirebaseDatabase.GetUserPath()}/achieves/{(int)achievement}/value",
                GetAchievement(achievement)
            )
            : Task.CompletedTask;
    }

    /// <summary>Sends the progress that has not been written yet, without waiting.</summary>
    public static void Flush()
    {
        var unwritten = Current.Unwritten;
        if (FirebaseAuth.UserId != null)
            foreach (var achievement in unwritten)
                ClientData.UpdateAchieveValue((int)achievement, GetAchievement(achievement));
        unwritten.Clear();
    }

    /// <summary>
    /// Claims the current tier. The keys and the next tier come only from the server.
    /// </summary>
    public static async Task<fb_AchievementRewardResultCode> RewardReceived(
        EAchievement achievement
    )
    {
        var account = Current;
        // The server judges by its own copy, which an earlier write may have failed to reach.
        account.Unwritten.Add(achievement);
        Flush();
        int level = Claimed(achievement);
        var (code, _) = await FirebaseDatabase.SendGetAchievementRewards(
            new(false, (int)achievement, level)
        );
        // A refused tier may have been paid by an earlier claim whose answer was lost.
        account.reward[achievement] =
            code == fb_AchievementRewardResultCode.Succeed
                ? level + 1
                : CountClaimed(
                    await FirebaseDatabase.GetValue(
                        $"{FirebaseDatabase.GetUserPath()}/achieves/{(int)achievement}"
                    )
                );
        return code;
    }

    /// <summary>Claims every tier that has been reached, in one call.</summary>
    public static async Task<fb_AchievementRewardResultCode> AllRewardsReceived()
    {
        var account = Current;
        account.Unwritten.UnionWith(Receivable);
        Flush();
        var (code, _) = await FirebaseDatabase.SendGetAchievementRewards(new(true, -1, 0));
        var stored = await FirebaseDatabase.GetValue($"{FirebaseDatabase.GetUserPath()}/achieves");
        foreach (var achievement in achievements.Keys)
            account.reward[achievement] = CountClaimed(stored[$"{(int)achievement}"]);
        return code;
    }

    internal static int CountClaimed(Snapshot stored) =>
        stored["cleared"].Children.TakeWhile(tier => tier["received"].Flag == true).Count();

    static bool Raise(EAchievement achievement, int progress)
    {
        if (progress <= GetAchievement(achievement))
            return false;
        Current.values[achievement] = progress;
        OnProgressChanged?.Invoke(achievement);
        return true;
    }

    static int Claimed(EAchievement achievement) =>
        Math.Max(0, Current.reward.GetValueOrDefault(achievement));

    static bool ChangesOftenInFights(EAchievement achievement) =>
        achievement
            is >= EAchievement.UseSpellR
                and <= EAchievement.KillEnemy
                or >= EAchievement.OverNMagicPower
                and <= EAchievement.OverNShield;
}
