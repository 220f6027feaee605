namespace MorvellanLogic;

/// <summary>
/// Puts the account, the run and the fight aside. Until the scope is disposed, the rules act on empty
/// ones, into which a copy of the run can be loaded: whatever happens to it has no consequences.
/// </summary>
public sealed class Rehearsal : IDisposable
{
    readonly AccountState account = AccountState.Replace();
    readonly RunState run = RunState.Replace();
    readonly FightState fight = FightState.Replace(new());

    public void Dispose()
    {
        // The copy of the player stops following the run's health.
        FightState.Reset();
        FightState.Replace(fight);
        RunState.Replace(run);
        AccountState.Replace(account);
    }
}
