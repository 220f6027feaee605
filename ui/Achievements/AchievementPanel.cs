using static MorvellanLogic.AchievementManager;

namespace MorvellanUI;

/// <summary>Lists the achievements with their progress, those that can be claimed first.</summary>
[Popup("Achievement")]
public sealed partial class AchievementPanel : PopupBase
{
    public IReadOnlyList<EAchievement> Shown => osa.Shown;

    public Task ReceiveAll() => Claim(AllRewardsReceived);

    public void RefreshItems()
    {
        osa.InvalidateItems();
        empty.Active = osa.Shown.Count == 0;
        receiveAllButton.Interactable = CanReceive;
        progressText.Text = $"{ClearCount}/{TotalCount}";
        percentageText.Text = $"{100 * ClearCount / TotalCount}%";
        progressBar.Value = (float)ClearCount / TotalCount;
    }

    protected override void OnCreate()
    {
        osa.Items = [.. achievementOrder.Values];
        osa.Filter = IsListed;
        osa.Orders =
        [
            static (a, b) => IsRewardReady(b).CompareTo(IsRewardReady(a)),
            static (a, b) => GetSortingOrder(a).CompareTo(GetSortingOrder(b)),
        ];
        filters.Changed += () =>
        {
            RefreshItems();
            osa.ScrollTo(Vec2.Zero);
        };
        Watch(
            typeof(AchievementManager),
            nameof(OnProgressChanged),
            (EAchievement _) => RefreshItems()
        );
        RefreshItems();
    }

    bool IsListed(EAchievement achievement)
    {
        var (value, threshold, _) = GetProgess(achievement);
        return (filterType.Value == 0 || value >= threshold == (filterType.Value == 2))
            && (
                categoryType.Value == 0
                || (int)achievements[achievement].category == categoryType.Value - 1
            );
    }

    /// <summary>The keys need no notice here: every gain of them is announced.</summary>
    async Task Claim(Func<Task<fb_AchievementRewardResultCode>> claim)
    {
        // A reward that was paid before is no failure: its row now shows it as taken.
        await ServerCall.IsAccepted(async () =>
            await claim() is not fb_AchievementRewardResultCode.NothingToReward and var code
                ? code
                : fb_AchievementRewardResultCode.Succeed
        );
        if (!IsDestroyed)
            RefreshItems();
    }
}
