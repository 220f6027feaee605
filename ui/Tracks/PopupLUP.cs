namespace MorvellanUI;

/// <summary>
/// The rewards of the account's levels on the free track and the two level passes.
/// </summary>
[Popup("LUP")]
public sealed partial class PopupLUP : PopupBase
{
    const int MinRows = 6;

    /// <summary>The most levels that the server takes in one call.</summary>
    const int LevelsPerCall = 1000;

    public async Task ReceiveAll()
    {
        using var _ = TopView.Block();
        foreach (var track in LevelRewards.Tracks)
        foreach (int[] levels in ClientData.UnreceivedLevels(track).ToArray().Chunk(LevelsPerCall))
            await ReceiveLevelUpRewards(track, levels);
    }

    public void OnClickPlaypass()
    {
        Hide();
        TopView.OpenShop(CashshopV2.Passes);
    }

    protected override void OnCreate()
    {
        int count = Math.Max(MinRows, ClientData.Level);
        rewards.Levels.Items = [.. Enumerable.Range(2, count).Reverse()];
        Add(new LevelRewardsWatcher(Refresh));
        Watch(typeof(ClientData), nameof(ClientData.OnChangedPet), ShowAccount);
        Refresh();
    }

    void Refresh()
    {
        receiveAll.Interactable = !ClientData.IsReceivedAll;
        ShowAccount();
        rewards.Levels.Refresh();
    }

    void OnClickReward(Node cell, LevelUpRewardType track, int level)
    {
        var state = LevelRewards.StateOf(track, level);
        if (state != RewardState.Ready)
            NoteTooltip.Show(
                cell,
                Terms.Translate($"PopupLUP/#Track_{track}"),
                [
                    .. LevelRewards.Of(track, level).Select(static reward => reward.Line),
                    Terms.Translate($"PopupLUP/#State_{state}"),
                ]
            );
        else if (Visibility == EVisibility.Visible)
            ReceiveLevelUpRewards(track, [level]).Forget();
    }

    async Task ReceiveLevelUpRewards(LevelUpRewardType type, int[] levels)
    {
        int keys = 0;
        // The notice of the keys comes after those of the stats.
        using var silence = new ViewManager.GainNoticeScope();
        ViewManager.ShowResourcePopup[Goods.Key] = HidesOnBack = false;
        try
        {
            if (!await ServerCall.IsAccepted(Send))
                return;
        }
        finally
        {
            HidesOnBack = true;
        }
        if (type == LevelUpRewardType.Base)
            AnnounceStats(levels);
        if (keys > 0)
            ViewManager.Show<PopupNoticeGet>().SetKey(keys);

        async Task<fb_LevelUpRewardResultCode> Send()
        {
            (var code, keys, _) = await FirebaseFunc.SendLevelUpReward(levels, type);
            if (code != 0)
                Log.Warning($"The level rewards of {type} are refused: {code}");
            return code;
        }
    }

    static void AnnounceStats(int[] levels)
    {
        var stats = levels.ToLookup(MorvellanGameUtil.StatOfLevel);
        if (stats[LUPRewardType.Power].Count() is > 0 and var power)
            ViewManager.Show<PopupNoticeGet>().SetStat(true, power);
        if (stats[LUPRewardType.Resist].Count() is > 0 and var resist)
            ViewManager.Show<PopupNoticeGet>().SetStat(false, resist);
        if (stats[LUPRewardType.Health].Count() is > 0 and var health)
            ViewManager.Show<PopupNoticeGet>().SetHealthMax(health * ClientData.HealthPerLevel);
    }
}
