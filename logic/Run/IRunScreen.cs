namespace MorvellanLogic;

/// <summary>
/// Whoever watches a run between its fights. The rules tell it what the player gains and loses, and
/// leave to it the rewards that hold a choice. Each task ends when the player has closed what was
/// shown.
/// </summary>
public interface IRunScreen
{
    static IRunScreen Current { get; set; } = new NoRunScreen();

    /// <summary>The whole reward is the screen's now, also what needs no choice.</summary>
    Task OfferReward(Reward reward, bool isCombatReward);

    /// <summary>told before the player has it</summary>
    Task ShowGain(Reward reward, SRewardReason reason);

    Task ShowLoss(Reward penalty, SRewardReason reason);
}
