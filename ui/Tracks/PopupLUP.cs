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
            if (!await ReceiveLevelUpRewards(track, levels))
                return;
    }

    public void OnClickPlaypass()
    {
        Hide();
        TopView.OpenShopPopupAndScroll(CashshopV2.Passes);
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

    /// <summary>Returns whether the server has paid. Otherwise the player is told why not.</summary>
    async Task<bool> ReceiveLevelUpRewards(LevelUpRewardType track, int[] levels)
    {
        var notices = ViewManager.ShowResourcePopup;
        int keys = 0;
        // The notice of the keys comes after those of the stats.
        (HidesOnBack, notices[Goods.Key]) = (false, false);
        try
        {
            if (!await ServerCall.IsAccepted(Send))
                return false;
            Announce(track == LevelUpRewardType.Base ? levels : [], keys);
            return true;
        }
        finally
        {
            (HidesOnBack, notices[Goods.Key]) = (true, true);
        }

        async Task<fb_LevelUpRewardResultCode> Send()
        {
            (var code, keys, _) = await FirebaseFunc.SendLevelUpReward(levels, track);
            return code;
        }
    }

    static void Announce(int[] levels, int keys)
    {
        var stats = levels.ToLookup(MorvellanGameUtil.StatOfLevel);
        Notice(
            stats[LUPRewardType.Power].Count(),
            static (notice, gain) => notice.SetStat(true, gain)
        );
        Notice(
            stats[LUPRewardType.Resist].Count(),
            static (notice, gain) => notice.SetStat(false, gain)
        );
        Notice(
            stats[LUPRewardType.Health].Count() * ClientData.HealthPerLevel,
            static (notice, gain) => notice.SetHealthMax(gain)
        );
        Notice(keys, static (notice, gain) => notice.SetKey(gain));

        static void Notice(int gain, Action<PopupNoticeGet, int> show)
        {
            if (gain > 0)
                show(ViewManager.Show<PopupNoticeGet>(), gain);
        }
    }
}
