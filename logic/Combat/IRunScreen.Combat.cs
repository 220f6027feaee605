namespace MorvellanLogic;

partial interface IRunScreen
{
    /// <summary>
    /// Plays a fight until it is decided. Its record stays the current one, for the reward.
    /// </summary>
    Task Fight(CombatData data, CancellationToken token);
}

partial class NoRunScreen
{
    public virtual async Task Fight(CombatData data, CancellationToken token) =>
        await Combat.Start(data).Play();
}
