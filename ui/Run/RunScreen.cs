namespace MorvellanUI;

/// <summary>
/// Shows what the rules of a run tell and ask. Each screen adds its members in a part of its own.
/// </summary>
sealed partial class RunScreen : IRunScreen
{
    public Task ShowGain(Reward reward, SRewardReason reason) =>
        WaitUntilClosed(ViewManager.Instance?.GetRewardNotices(reward, reason));

    public Task ShowLoss(Reward penalty, SRewardReason reason) =>
        WaitUntilClosed(ViewManager.Instance?.GetPenaltyNotices(penalty, reason));

    static Task WaitUntilClosed(IEnumerable<PopupBase>? notices)
    {
        var opened = notices?.ToArray() ?? [];
        return Frames.Until(() => !Array.Exists(opened, static notice => notice.Exists()));
    }
}
