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
        await ReceiveLevelUpRewards([
            .. from track in LevelRewards.Tracks
            from levels in ClientData.UnreceivedLevels(track).ToArray().Chunk(LevelsPerCall)
            select (track, levels),
        ]);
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
            ReceiveLevelUpRewards((track, [level])).Forget();
    }

    /// <summary>
    /// Claims one after the other until the server refuses, and announces all gains together.
    /// </summary>
    async Task ReceiveLevelUpRewards(params (LevelUpRewardType Track, int[] Levels)[] claims)
    {
        var notices = ViewManager.ShowResourcePopup;
        List<int> statLevels = [];
        int keys = 0;
        // The notice of the keys comes after those of the stats.
        (HidesOnBack, notices[Goods.Key]) = (false, false);
        try
        {
            foreach (var (track, levels) in claims)
            {
                if (!await ServerCall.IsAccepted(() => Send(track, levels)))
                    break;
                if (track == LevelUpRewardType.Base)
                    statLevels.AddRange(levels);
            }
        }
        finally
        {
            (HidesOnBack, notices[Goods.Key]) = (true, true);
        }
        Announce(statLevels, keys);

        async Task<fb_LevelUpRewardResultCode> Send(LevelUpRewardType track, int[] levels)
        {
            var (code, gain, _) = await FirebaseFunc.SendLevelUpReward(levels, track);
            keys += gain;
            return code;
        }
    }

    /// <summary>One notice for each gain, which the queue shows together.</summary>
    static void Announce(List<int> levels, int keys)
    {
        var stats = levels.ToLookup(MorvellanGameUtil.StatOfLevel);
        Stat(LUPRewardType.Power, "Power", static (notice, gain) => notice.SetStat(true, gain));
        Stat(LUPRewardType.Resist, "Resist", static (notice, gain) => notice.SetStat(false, gain));
        Stat(
            LUPRewardType.Health,
            "HealthMax",
            static (notice, gain) => notice.SetHealthMax(gain),
            ClientData.HealthPerLevel
        );
        Notice(AccountGain.Of(new(Goods.Key, keys)), static (notice, gain) => notice.SetKey(gain));

        void Stat(
            LUPRewardType stat,
            string message,
            Action<PopupNoticeGet, int> show,
            int perLevel = 1
        )
        {
            var look = LevelRewards.LookOf(stat, 0);
            string use = $"PopupNotice/#Notice_Get{message}_Message";
            int gain = stats[stat].Count() * perLevel;
            Notice(new(look.Picture, look.NameTerm, use, gain, '+'), show);
        }

        static void Notice(AccountGain gain, Action<PopupNoticeGet, int> show)
        {
            if (gain.Amount == 0)
                return;
            var notice = ViewManager.Show<PopupNoticeGet>();
            show(notice, (int)gain.Amount);
            notice.Gained = [gain];
        }
    }
}
