namespace MorvellanLogic;

/// <summary>
/// Stands in when there is no screen, and takes the first option of every choice.
/// </summary>
public partial class NoRunScreen : IRunScreen
{
    public virtual Task ShowGain(Reward reward, SRewardReason reason) => Task.CompletedTask;

    public virtual Task ShowLoss(Reward penalty, SRewardReason reason) => Task.CompletedTask;

    public virtual void ShowActivated(Relic relic) { }
}
