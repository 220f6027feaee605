/*
 * Runs the play pass on top of the player's data. Reload copies levels, tokens, prices and
 * ownership into the page and scrolls the track when the pass or level has changed, which it
 * learns from the shown field. The track asks ShowReward for each cell, and StateOf decides there
 * whether a click claims the reward or explains it. OnStart opens the sales of the paid lanes,
 * whose remaining time UpdateTime writes.
 */
using System.Globalization;

namespace MorvellanUI;

/// <summary>The play pass: its levels on three tracks, and the progress towards the next.</summary>
[Popup("PlayPass")]
public sealed partial class PopupPass : PeriodPopup
{
    const float ScrollSeconds = .3f;

    /// <summary>The pass and its completed levels when the list was last scrolled.</summary>
    (int Id, int Level)? shown;

    protected override DateTime PeriodEnd => ClientData.currentPassEnd;

    /// <summary>
    /// One etheric key stands for one missing token: at 30 of 100 tokens the price would be 70.
    /// </summary>
    static int LevelUpPrice => Economy.TokensPerLevel - ClientData.GetPlayPassToken();

    public void OnAllButtonClicked() => Request(ClientData.RequestPlayPassRewardAll).Forget();

    public void OnLevelUpClicked() =>
        RequestForEthericKeys(LevelUpPrice, ClientData.RequestPlayPassLevelUp);

    protected override void UpdateTime()
    {
        base.UpdateTime();
        foreach (var lane in paidLanes)
            lane.Offer.SaleTime = lane.Sale.IsOnSale() ? lane.Sale.TimeLeft : "";
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Not awaited, so the popup starts without waiting for the sales.
        OpenSales().Forget();
    }

    protected override void Reload()
    {
        var (id, completed) = (ClientData.GetPlayPassID(), ClientData.GetPlayPassLevel());
        int tokens = ClientData.GetPlayPassToken();
        level.Set("N", $"{completed + 1}");
        progress.Value = (float)tokens / Economy.TokensPerLevel;
        progressText.Text = $"{tokens} / {Economy.TokensPerLevel}";
        completeNowButton.SetPrice(
            LevelUpPrice,
            Goods.EthericKey,
            isTooDear: ClientData.EthericKeys < LevelUpPrice
        );
        receiveAll.Interactable = ClientData.CanReceivePlayPassReward();
        foreach (var lane in paidLanes)
            lane.Offer.IsOwned = ClientData.IsPlayPassPurchased(lane.Type);
        // A paid pass also opens the free rewards of levels that are not finished.
        openTo.Active = ClientData.GetMaxLevelPlayPassReward(PlayPassRewardType.basic) > completed;
        // The gift and the note share the same place, so they are switched as opposites.
        gift.Active = !openTo.Active;

        // The level in progress needs a row even past the last level of the table: with a table of
        // 30 and 34 completed, there are 35 rows.
        int visibleLevel = Math.Max(ClientData.GetMaxPlayPassLevel(), completed + 1);
        track.Levels.Items = [.. Enumerable.Range(1, visibleLevel)];
        track.Levels.Refresh();
        if (id != shown?.Id)
            ShowPet(PetOfPass());
        // Also true on the first load, when shown is null; the list then jumps instead of gliding.
        if ((id, completed) != shown)
        {
            completeNowButton.BecomeNew();
            // Rows count from 0 and levels from 1, so the index completed is the row of the level
            // in progress.
            track.Levels.ScrollTo(completed, .7f, .5f, shown == null ? 0 : ScrollSeconds);
        }
        // Set last, since both comparisons above need the earlier value.
        shown = (id, completed);
    }

    static PlayPassRewardType TypeOf(int lane) => PlayPassRewardType.basic + lane;

    /// <summary>
    /// Relies on the free reward of the last level including a pet; First throws if there is none.
    /// </summary>
    static EPet PetOfPass() =>
        Enum.Parse<EPet>(
            ClientData
                .GetPlayPassReward(PlayPassRewardType.basic, Economy.LastPassLevel)
                .Select(goods => Goods.PetOf(goods.Id))
                .OfType<string>()
                .First()
        );

    /// <summary>
    /// The first match wins. If rewards are open up to level 12, an unclaimed 12 is Ready and 13 is
    /// Ahead.
    /// </summary>
    static RewardState StateOf(PlayPassRewardType type, int level) =>
        !ClientData.IsPlayPassPurchased(type) ? RewardState.Locked
        : ClientData.IsPlayPassRewardReceived(type, level) ? RewardState.Taken
        : level <= ClientData.GetMaxLevelPlayPassReward(type) ? RewardState.Ready
        : RewardState.Ahead;

    static List<Goods> RewardsOf(PlayPassRewardType type, int level)
    {
        // Levels beyond the table repeat the reward of its last level, while the received state
        // below is asked for the real level.
        var rewards = ClientData.GetPlayPassReward(
            type,
            Math.Min(level, ClientData.GetMaxPlayPassLevel())
        );
        bool isReceived = ClientData.IsPlayPassRewardReceived(type, level);
        // ConvertAll builds a new list, so swapping a pet for keys leaves the list from ClientData
        // as it was.
        return rewards.ConvertAll(reward =>
            Goods.PetOf(reward.Id) is { } pet && IsPaidInKeys(pet, isReceived)
                ? new(Goods.Key, Economy.Account.KeysForOwnedPet)
                : reward
        );
    }

    /// <summary>The account gains keys in place of a pet that it has already.</summary>
    static bool IsPaidInKeys(string pet, bool isReceived) =>
        isReceived
            ? ClientData.globalUserData.userPlayPassData.isPetPaidInKeys
            : ClientData.pets.Any(owned => $"{owned}" == pet);

    static void ShowReward(RewardCell cell, int lane, int level) =>
        cell.Show(
            StateOf(TypeOf(lane), level),
            [.. RewardsOf(TypeOf(lane), level).Select(RewardLook.Of)]
        );

    /// <summary>The confirmation shows the product's tile, and follows its sale.</summary>
    static void Purchase(SaleOffer sale)
    {
        var tile = new CashshopProductButton(sale.RegularId);
        tile.Reload();
        tile.PurchaseItem();
    }

    void OnClickReward(RewardCell cell, int lane, int level)
    {
        var type = TypeOf(lane);
        if (cell.State == RewardState.Ready)
            Request(() => ClientData.RequestPlayPassReward(type, level)).Forget();
        else
            NoteTooltip.Show(
                cell,
                Terms.Translate($"PopupPass/#Track_{type}"),
                [
                    .. RewardsOf(type, level).Select(RewardTexts.Describe),
                    Terms.Translate($"PopupPass/#State_{cell.State}"),
                ]
            );
    }

    /// <summary>
    /// Adds the nine hours of Korean time itself, so PeriodEnd has to be in UTC: 15:00 becomes
    /// 00:00 of the next day.
    /// </summary>
    void ExplainEnd()
    {
        string date = PeriodEnd
            .AddHours(9)
            .ToString("yyyy-MM-dd HH:mm:ss 'KST'", CultureInfo.InvariantCulture);
        TextParameters.On(Timer).Set("DATE", date);
        NoteTooltip.Show(
            timerButton,
            Terms.Translate("PopupPass/#Title"),
            Terms.Translate("PopupPass/#End", Timer)
        );
    }

    /// <summary>
    /// Opens the sales one after another, and checks the client again before each because the state
    /// can change during an await. The closing UpdateTime shows the new times at once.
    /// </summary>
    async Task OpenSales()
    {
        foreach (var lane in paidLanes)
            if (ClientData.IsInitalized && lane.Sale.CanOpen)
                await lane.Sale.OpenUnderBlocker(UntilHidden);
        UpdateTime();
    }
}
