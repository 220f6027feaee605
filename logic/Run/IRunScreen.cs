namespace MorvellanLogic;

/// <summary>
/// The screen of a run outside fights. It shows gains and losses and handles rewards with a choice.
/// Each task ends when the player closes what was shown.
/// </summary>
public partial interface IRunScreen
{
    static IRunScreen Current { get; set; } = new NoRunScreen();

    /// <summary>Called before the reward is applied.</summary>
    Task ShowGain(Reward reward, SRewardReason reason);

    Task ShowLoss(Reward penalty, SRewardReason reason);

    /// <summary>Marks a relic whose rule has just applied, while the run goes on.</summary>
    void ShowActivated(Relic relic);
}
