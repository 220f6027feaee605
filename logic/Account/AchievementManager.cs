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

        /// <summary>Reports add up until the top tier is reached.</summary>
        Acc,

        /// <summary>Reports always add up. No achievement has this type.</summary>
        Infinite,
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
    }

    const int UnlistedOrder = 999;

    /// <summary>In the order in which they are listed.</summary>
    public static readonly IReadOnlyDictionary<EAchievement, SAchievement> achievements =
        new OrderedDictionary<EAchievement, SAchievement>(
            Economy.Achievements.Select(row =>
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

    /// <summary>Every listed achievement by its order.</summary>
    public static readonly IReadOnlyDictionary<int, EAchievement> achievementOrder =
        new OrderedDictionary<int, EAchievement>(
            achievements.Select(row => KeyValuePair.Create(row.Value.order, row.Key))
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

    /// <summary>Reports progress. What changes something is written at once.</summary>
    public static void SetAchievement(EAchievement achievement, int add)
    {
        if (
            achievements.ContainsKey(achievement)
            && Store(achievement, ProgressAfter(achievement, add))
        )
            Write(achievement);
    }

    /// <summary>The progress that a report would lead to.</summary>
    public static int ProgressAfter(EAchievement achievement, int add)
    {
        if (
            !achievements.TryGetValue(achievement, out var row)
            || !Current.values.TryGetValue(achievement, out int value)
        )
            return add;
        if (row.type != EType.Infinite && value >= row.values[^1].Threshold)
            return value;
        return row.type == EType.Max ? Math.Max(value, add) : value + add;
    }

    /// <summary>Ends once the server holds at least this progress. It is safe to repeat.</summary>
    public static Task RaiseTo(EAchievement achievement, int progress)
    {
        Store(achievement, Math.Max(progress, GetAchievement(achievement)));
        return ClientData.IsInitalized
            ? FirebaseDatabase.Write(
                $"{FirebaseDatabase.GetUserPath()}/achieves/{(int)achievement}/value",
                GetAchievement(achievement)
            )
            : Task.CompletedTask;
    }

    /// <summary>
    /// Claims the current tier. Its keys are shown at once, and taken back if the claim fails.
    /// </summary>
    public static async Task<fb_AchievementRewardResultCode> RewardReceived(
        EAchievement achievement
    )
    {
        var account = Current;
        int level = Claimed(achievement),
            keys = GetRewardCount(achievement);
        using var _ = ClientData.SetKeysTotalAmountClientNotByServerValue(
            (int)ClientData.KeysTotalAmountClient + keys
        );
        account.reward[achievement] = level + 1;
        Write(achievement);
        try
        {
            var (code, _) = await FirebaseDatabase.SendGetAchievementRewards(
                new(false, (int)achievement, level)
            );
            // A refused tier may have been paid by an earlier claim whose answer was lost.
            if (code != fb_AchievementRewardResultCode.Succeed)
                account.reward[achievement] = CountClaimed(
                    await FirebaseDatabase.GetValue(
                        $"{FirebaseDatabase.GetUserPath()}/achieves/{(int)achievement}"
                    )
                );
            return code;
        }
        catch (ServerException)
        {
            account.reward[achievement] = level;
            throw;
        }
    }

    /// <summary>Claims every tier that has been reached, in one call.</summary>
    public static async Task<fb_AchievementRewardResultCode> AllRewardsReceived()
    {
        var account = Current;
        foreach (var achievement in Receivable)
            Write(achievement);
        var (code, _) = await FirebaseDatabase.SendGetAchievementRewards(new(true, -1, 0));
        var stored = await FirebaseDatabase.GetValue($"{FirebaseDatabase.GetUserPath()}/achieves");
        foreach (var achievement in achievements.Keys)
            account.reward[achievement] = CountClaimed(stored[$"{(int)achievement}"]);
        return code;
    }

    internal static int CountClaimed(Snapshot stored) =>
        stored["cleared"].Children.TakeWhile(tier => tier["received"].Flag == true).Count();

    static bool Store(EAchievement achievement, int progress)
    {
        if (Current.values.TryGetValue(achievement, out int value) && value == progress)
            return false;
        Current.values[achievement] = progress;
        OnProgressChanged?.Invoke(achievement);
        return true;
    }

    /// <summary>The server judges by its own copy, which an earlier write may have missed.</summary>
    static void Write(EAchievement achievement) =>
        ClientData.UpdateAchieveValue((int)achievement, GetAchievement(achievement));

    static int Claimed(EAchievement achievement) =>
        Math.Max(0, Current.reward.GetValueOrDefault(achievement));
}
