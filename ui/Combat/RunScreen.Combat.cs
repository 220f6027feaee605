/*
 * Runs one fight: switches to the combat view, waits until it is active, then awaits the outcome,
 * turning null into a cancellation.
 */
namespace MorvellanUI;

partial class RunScreen
{
    public async Task Fight(CombatData data, CancellationToken token)
    {
        ViewManager.Instance!.GoToCombatView();
        await Frames.Until(() => CombatView.Instance is { IsActive: true }, token);
        if (await CombatView.Instance!.StartCombat(data) == null)
            throw new OperationCanceledException();
        if (CombatData.IsGiveup)
            ViewManager.Instance.HideAllPopups();
    }
}
