namespace MorvellanUI;

/// <summary>
/// Shows what the rules of a run tell and ask. Each screen adds its members in a part of its own.
/// </summary>
sealed partial class RunScreen : IRunScreen
{
    public async Task ShowGain(Reward reward, SRewardReason reason)
    {
        // The reward is given while the menu is still open.
        int held = Player.Spells.Length;
        await MenuClosed();
        await WaitUntilClosed(ViewManager.Instance?.GetRewardNotices(reward, reason, held));
    }

    public async Task ShowLoss(Reward penalty, SRewardReason reason)
    {
        await MenuClosed();
        await WaitUntilClosed(ViewManager.Instance?.GetPenaltyNotices(penalty, reason));
    }

    public void ShowActivated(Relic relic) => InventoryView.Instance?.ShowActivated(relic);

    /// <summary>
    /// Await this before opening a popup of the run, which would otherwise lie over the menu.
    /// </summary>
    static Task MenuClosed() => ViewManager.MenuClosed(PlayManager.Stopped);

    static Task WaitUntilClosed(IEnumerable<PopupBase>? notices)
    {
        var opened = notices?.ToArray() ?? [];
        return Frames.Until(() => !Array.Exists(opened, static notice => notice.Exists()));
    }
}
