namespace MorvellanLogic;

/// Whoever watches a run between its fights. The rules tell it what the player gains and loses, and leave
/// to it the rewards that hold a choice. Each task ends when the player has closed what was shown.
public interface IRunScreen
{
    static IRunScreen Current { get; set; } = new NoRunScreen();

    /// The whole reward is the screen's now, also what needs no choice.
    Task OfferReward(Reward reward, bool isCombatReward);

    /// told before the player has it
    Task ShowGain(Reward reward, SRewardReason reason);

    Task ShowLoss(Reward penalty, SRewardReason reason);
}
